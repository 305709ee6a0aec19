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
    const end = held.search(/\s*`{0,3}\s*$/);
    if (end > 0) yield held.slice(0, end);
    held = held.slice(end);
  }
  const rest = held
    .replace(/^\s*```\w*\n/, '')
    .replace(/\s*```\s*$/, '')
    .trimEnd();
  if (rest) yield rest;
}
