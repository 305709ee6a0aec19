/** A streamed text without the block of code that some models wrap it in. */
export async function* unfenced(pieces: AsyncIterable<string>): AsyncGenerator<string> {
  let held = '';
  let hasBegun = false;
  for await (const piece of pieces) {
    held += piece;
    if (!hasBegun) {
      const start = held.trimStart();
      const mayBeFence = '```'.startsWith(start.slice(0, 3));
      if (mayBeFence && !start.includes('\n')) continue;
      held = start.replace(/^```\w*\n/, '');
      hasBegun = true;
    }
    // The end may turn out to be that of the block.
    const end = withoutEnd(held).length;
    if (end > 0) yield held.slice(0, end);
    held = held.slice(end);
  }
  const rest = held.replace(/^\s*```\w*\n/, '').trimEnd();
  const text = rest.endsWith('```') ? withoutEnd(rest) : rest;
  if (text) yield text;
}

/** Without the blanks at its end, and what there is of a mark among them. Some models write thousands of blanks. */
function withoutEnd(text: string): string {
  const words = text.trimEnd();
  let end = words.length;
  while (end > words.length - 3 && words[end - 1] === '`') end -= 1;
  return words.slice(0, end).trimEnd();
}
