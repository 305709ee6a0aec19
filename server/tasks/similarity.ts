import { normalizarNombre } from '../../src/records/names';

/**
 * Measures how alike texts are to a given one by the letters that they share: 0 for nothing, 1 for
 * the same words. It knows nothing of meaning, so other words for the same thing go unnoticed.
 */
export function similarityTo(text: string): (other: string) => number {
  const wanted = triples(text);
  return (other) => {
    const found = triples(other);
    if (wanted.size + found.size === 0) return 0;
    let shared = 0;
    for (const triple of found) if (wanted.has(triple)) shared += 1;
    return (2 * shared) / (wanted.size + found.size);
  };
}

/** The groups of three letters in each word, whose edges count as letters. */
function triples(text: string): Set<string> {
  const found = new Set<string>();
  for (const word of normalizarNombre(text).match(/[\p{L}\p{N}]+/gu) ?? []) {
    const padded = `  ${word} `;
    for (let at = 0; at + 3 <= padded.length; at += 1) found.add(padded.slice(at, at + 3));
  }
  return found;
}
