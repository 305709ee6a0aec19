import type { KnowledgeEntity } from '../../records/entity';

/** The names of the atlas and their words, in lower case: none of them is a mistake. */
let known = new Set<string>();

export function setEntityWords(entities: readonly KnowledgeEntity[]) {
  known = new Set(
    entities.flatMap(({ canonical_name: name }) => {
      const whole = (name ?? '').trim().toLocaleLowerCase();
      return [whole, ...whole.split(/\s+/).filter((word) => word.length > 1)];
    }),
  );
}

export const isEntityWord = (word: string) => known.has(word.toLocaleLowerCase());
