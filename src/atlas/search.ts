import type { KnowledgeEntity } from '../records/entity';
import { normalizarNombre } from '../records/names';

/** Projects that come from other tools have the tool's own key among their names. */
const TECHNICAL = /^(cu_list|jira_proj|jira_epic)_/;

/** The other names of an entity that people gave it. */
export const spokenAliases = ({ aliases }: Pick<KnowledgeEntity, 'aliases'>): string[] =>
  (aliases ?? []).filter((name) => !TECHNICAL.test(name));

/** Whether each word that is looked for stands somewhere in the names of the entity, in any order. */
export function matchesEntitySearch(
  entity: Pick<KnowledgeEntity, 'canonical_name' | 'aliases'>,
  query: string,
): boolean {
  const names = [entity.canonical_name, ...spokenAliases(entity)];
  const text = names.map(normalizarNombre).join(' | ');
  return normalizarNombre(query)
    .split(' ')
    .every((word) => text.includes(word));
}
