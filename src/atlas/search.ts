import type { KnowledgeEntity } from '../records/entity';
import { searchBy } from '../records/search';

/** Projects that come from other tools have the tool's own key among their names. */
const TECHNICAL = /^(cu_list|jira_proj|jira_epic)_/;

/** The other names of an entity that people gave it. */
export const spokenAliases = ({ aliases }: Pick<KnowledgeEntity, 'aliases'>): string[] =>
  (aliases ?? []).filter((name) => !TECHNICAL.test(name));

/** Whether each word that is looked for stands somewhere in the names of the entity, in any order. */
export const entityFound = searchBy<Pick<KnowledgeEntity, 'canonical_name' | 'aliases'>>(
  (entity) => [entity.canonical_name, ...spokenAliases(entity)],
);
