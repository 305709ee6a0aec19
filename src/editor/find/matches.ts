import type { Node } from 'prosemirror-model';

/** A part of the text that reads as what is looked for. */
export interface Match {
  from: number;
  to: number;
}

/** Where a text holds another, whatever the case. Each hit counts, also one that overlaps the last. */
export function occurrences(text: string, query: string): number[] {
  const [inside, wanted] = [lower(text), lower(query)];
  const found: number[] = [];
  if (!wanted) return found;
  for (let at = inside.indexOf(wanted); at >= 0; at = inside.indexOf(wanted, at + 1))
    found.push(at);
  return found;
}

/** In lower case, with every character where it was: a few grow longer, and stay as they are. */
function lower(text: string): string {
  const lowered = text.toLowerCase();
  if (lowered.length === text.length) return lowered;
  return Array.from(text, (letter) =>
    letter.toLowerCase().length === letter.length ? letter.toLowerCase() : letter,
  ).join('');
}

/** None spans two formats, a chip or two blocks. */
export function matchesIn(doc: Node, query: string): Match[] {
  const found: Match[] = [];
  doc.descendants((node, position) => {
    for (const at of node.isText ? occurrences(node.text ?? '', query) : []) {
      found.push({ from: position + at, to: position + at + query.length });
    }
  });
  return found;
}

/** Those that can all be replaced, the first ones before others. */
export function withoutOverlaps(matches: readonly Match[]): Match[] {
  let end = 0;
  return matches.filter(({ from, to }) => {
    if (from < end) return false;
    end = to;
    return true;
  });
}
