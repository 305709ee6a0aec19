import { isEntityWord } from './entityWords';
import type { Line } from './lines';
import type { Mala } from './messages';
import { placesOf } from './words';

/** A wrong word in a block, and what to write in its place. */
export interface Falta {
  id: string;
  mal: string;
  bien: string | null;
}

/** What is known of one document, as long as the page lives. */
export interface SpellingMemory {
  /** The text of each block when it was last checked. */
  revisados: Map<string, string>;
  fallas: Map<string, { texto: string; palabras: Mala[] }>;
  /** Words that the person doesn't want to hear of. */
  descartadas: Set<string>;
}

const memories = new Map<string, SpellingMemory>();

export function memoryOf(documentId: number | string): SpellingMemory {
  const known = memories.get(String(documentId));
  if (known) return known;
  const memory = { revisados: new Map(), fallas: new Map(), descartadas: new Set<string>() };
  memories.set(String(documentId), memory);
  return memory;
}

/** The wrong words of the blocks that still say what was checked, without those that have become names since. */
export const faltasIn = (lines: readonly Line[], memory: SpellingMemory): Falta[] =>
  lines.flatMap(({ id, text }) => {
    const failed = memory.fallas.get(id);
    if (failed?.texto !== text) return [];
    return failed.palabras
      .filter(
        ({ palabra }) =>
          !memory.descartadas.has(palabra) &&
          !isEntityWord(palabra) &&
          placesOf(palabra, text).length > 0,
      )
      .map(({ palabra, bien }) => ({ id, mal: palabra, bien }));
  });

export interface Place {
  from: number;
  to: number;
}

/** Where those words stand in the document. */
export function placesIn<Word extends { id: string; mal: string }>(
  lines: readonly Line[],
  words: readonly Word[],
): (Place & { word: Word })[] {
  const byId = new Map(lines.map((line) => [line.id, line]));
  return words.flatMap((word) => {
    const line = byId.get(word.id);
    if (!line) return [];
    return placesOf(word.mal, line.text).map((at) => {
      const from = line.start + at;
      return { word, from, to: from + word.mal.length };
    });
  });
}
