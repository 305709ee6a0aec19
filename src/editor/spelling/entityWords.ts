import type { KnowledgeEntity } from '../../records/entity';

/** The names of the atlas and their words, in lower case: none of them is a mistake. */
let known = new Set<string>();
const followers = new Set<() => void>();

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
  for (const follow of followers) follow();
}

/** Calls back when other names are known. Returns the function that stops. */
export function onEntityWords(follow: () => void): () => void {
  followers.add(follow);
  return () => void followers.delete(follow);
}

export const isEntityWord = (word: string) => known.has(word.toLocaleLowerCase());
