const BEGINNING = /^<(think|thinking|thought|reasoning)>/i;
const MAY_BEGIN = /^<?[a-z]{0,9}$/i;

/** An answer without what some models think aloud before it. */
export async function* withoutThoughts(pieces: AsyncIterable<string>): AsyncGenerator<string> {
  let held = '';
  let end = '';
  let hasBegun = false;
  for await (const piece of pieces) {
    if (hasBegun) {
      yield piece;
      continue;
    }
    held = (held + piece).trimStart();
    end ||= BEGINNING.test(held) ? held.slice(0, held.indexOf('>') + 1).replace('<', '</') : '';
    if (end) {
      const at = held.indexOf(end);
      // Its last letters may be the first ones of the mark that ends it.
      held = at < 0 ? held.slice(-end.length) : held.slice(at + end.length).trimStart();
      if (at < 0) continue;
      end = '';
    }
    if (!held || (held.startsWith('<') && MAY_BEGIN.test(held))) continue;
    hasBegun = true;
    yield held;
  }
  if (!hasBegun && !end && held) yield held;
}

/** Some servers send the end of the thoughts without their beginning. */
export function afterThoughts(text: string): string {
  const [, ...rest] = text.split('</think>');
  return rest.length === 1 && !text.includes('<think>') ? (rest[0]?.trimStart() ?? '') : text;
}
