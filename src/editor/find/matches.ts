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

/** What reads as one phrase is one, also where a part of it is bold or a link. None spans a chip or two lines. */
export function matchesIn(doc: Node, query: string): Match[] {
  const found: Match[] = [];
  doc.descendants((line, position) => {
    if (!line.isTextblock) return;
    const text = line.children.map((part) => part.text ?? '\0'.repeat(part.nodeSize)).join('');
    for (const at of occurrences(text, query)) {
      const from = position + 1 + at;
      found.push({ from, to: from + query.length });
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
