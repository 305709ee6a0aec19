import { normalizarNombre } from '../../src/records/names';

/**
 * Measures how alike texts are to a given one by the letters that they share: 0 for nothing, 1 for
 * the same words. It knows nothing of meaning, so other words for the same thing go unnoticed.
 */
export function similarityTo(text: string): (other: string) => number {
  const wanted = triples(text);
  return (other) => similarityOf(wanted, triples(other));
}

/** The same of two texts whose `triples` are known. */
export function similarityOf(one: ReadonlySet<string>, other: ReadonlySet<string>): number {
  let shared = 0;
  for (const triple of other) if (one.has(triple)) shared += 1;
  return likeness(shared, one.size + other.size);
}

/** The same for many texts that are each compared with all of `others`, in whose order it answers. */
export function similarityToEach(others: readonly string[]): (text: string) => number[] {
  const sizes: number[] = [];
  const having = new Map<string, number[]>();
  others.forEach((other, index) => {
    const found = triples(other);
    sizes.push(found.size);
    for (const triple of found) {
      const indexes = having.get(triple);
      if (indexes) indexes.push(index);
      else having.set(triple, [index]);
    }
  });
  return (text) => {
    const wanted = triples(text);
    const shared = new Uint16Array(others.length);
    for (const triple of wanted) {
      for (const index of having.get(triple) ?? []) shared[index] = (shared[index] ?? 0) + 1;
    }
    return sizes.map((size, index) => likeness(shared[index] ?? 0, wanted.size + size));
  };
}

const likeness = (shared: number, all: number) => (all === 0 ? 0 : (2 * shared) / all);

/** The groups of three letters in each word, whose edges count as letters. */
export function triples(text: string): Set<string> {
  const found = new Set<string>();
  for (const word of normalizarNombre(text).match(/[\p{L}\p{N}]+/gu) ?? []) {
    const padded = `  ${word} `;
    for (let at = 0; at + 3 <= padded.length; at += 1) found.add(padded.slice(at, at + 3));
  }
  return found;
}
