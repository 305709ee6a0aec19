import { createSignal } from '../../platform/signal';
import type { KnowledgeEntity } from '../../records/entity';

/** The names of the atlas and their words, in lower case: none of them is a mistake. */
let known = new Set<string>();
const changed = createSignal();

let told: readonly KnowledgeEntity[] | null = null;

export function setEntityWords(entities: readonly KnowledgeEntity[]) {
  if (entities === told) return;
  told = entities;
  known = new Set(
    entities.flatMap(({ canonical_name: name }) => {
      const whole = (name ?? '').trim().toLocaleLowerCase();
      return [whole, ...whole.split(/\s+/).filter((word) => word.length > 1)];
    }),
  );
  changed.tell();
}

/** Calls back when other names are known. Returns the function that stops. */
export const onEntityWords = changed.listen;

export const isEntityWord = (word: string) => known.has(word.toLocaleLowerCase());
