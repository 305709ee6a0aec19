import type { EntityTypeKey } from '../../src/records/entity';
import type { EntitySuggestions, SugerenciaDeEntidad } from '../../src/records/entitySuggestions';
import { nameFinder } from '../../src/records/lines/names';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { similarityTo } from '../tasks/similarity';
import { knownAtlas } from './known';

interface Asked {
  title: string;
  /** What the item names already. */
  relatedIds: readonly number[];
  excludedTask: number | null;
  /** For each kind. */
  limit: number;
}

type Found = Omit<SugerenciaDeEntidad, 'id'> & { id: number };

const LIKE_IT = 0.5;

/** Entities that an item may be about, by its words, by what it names already, and by items like it. */
export async function suggestEntities(
  db: Database,
  workspaceId: string,
  { title, relatedIds, excludedTask, limit }: Asked,
): Promise<EntitySuggestions> {
  const atlas = await knownAtlas(db, workspaceId);
  const named = nameFinder(atlas.names)(title).flatMap(({ name }) => atlas.of(name) ?? []);
  const found: Found[] = [
    ...named.map(({ id, canonical_name: name, type }) => ({
      id,
      name,
      type,
      reason: 'mention' as const,
    })),
    ...(await related(db, relatedIds)),
    ...(await together(db, workspaceId, relatedIds)),
    ...(title.trim() ? await ofSimilarTasks(db, workspaceId, title, excludedTask) : []),
    ...(await frequent(db, workspaceId)),
  ];
  const known = new Set(relatedIds);
  const suggestions: EntitySuggestions = { person: [], organization: [], project: [], entity: [] };
  for (const suggestion of found) {
    const list = suggestions[kindOf(suggestion.type as EntityTypeKey)];
    if (known.has(suggestion.id) || list.length >= limit) continue;
    known.add(suggestion.id);
    list.push(suggestion);
  }
  return suggestions;
}

const kindOf = (type: EntityTypeKey) => (type === 'category' ? 'entity' : type);

/** What people tied to it. */
const related = (db: Database, ids: readonly number[]) =>
  db.many<Found>(sql`
    select other.id, other.canonical_name as name, other.type, 'graph' as reason,
      one.canonical_name as via
    from entity_relations
    join knowledge_entities one on one.id = any(${ids}::bigint[]) and one.id in (from_entity_id, to_entity_id)
    join knowledge_entities other on other.id = from_entity_id + to_entity_id - one.id
    where other.deleted_at is null and other.confianza = 'confirmada'
    order by entity_relations.id limit 50`);

/** What appears where it appears, at least twice. */
const together = (db: Database, workspaceId: string, ids: readonly number[]) =>
  db.many<Found>(sql`
    select other.id, other.canonical_name as name, other.type, 'cooc' as reason,
      min(one.canonical_name) as via
    from entity_appearances mine
    join entity_appearances theirs using (kind, item_id)
    join knowledge_entities one on one.id = mine.entity_id
    join knowledge_entities other on other.id = theirs.entity_id
    where mine.workspace_id = ${workspaceId} and theirs.workspace_id = ${workspaceId}
      and mine.entity_id = any(${ids}::bigint[]) and theirs.entity_id <> mine.entity_id
      and other.deleted_at is null and other.confianza = 'confirmada'
    group by other.id having count(*) > 1 order by count(*) desc, other.id limit 50`);

async function ofSimilarTasks(
  db: Database,
  workspaceId: string,
  title: string,
  excluded: number | null,
): Promise<Found[]> {
  const tasks = await db.many<{ id: number; title: string }>(sql`
    select id, title from tasks
    where workspace_id = ${workspaceId} and deleted_at is null and id is distinct from ${excluded}
      and exists (select 1 from task_entities where task_id = tasks.id)
    order by id desc limit 2000`);
  const likeness = similarityTo(title);
  const similar = tasks
    .map((task) => ({ id: task.id, likeness: likeness(task.title) }))
    .filter((task) => task.likeness >= LIKE_IT)
    .sort((a, b) => b.likeness - a.likeness)
    .slice(0, 5);
  return db.many<Found>(sql`
    select id, canonical_name as name, type, 'simTask' as reason
    from task_entities join knowledge_entities on id = entity_id
    where task_id = any(${similar.map(({ id }) => id)}::bigint[]) and deleted_at is null
      and confianza = 'confirmada'
    group by id order by min(array_position(${similar.map(({ id }) => id)}::bigint[], task_id)), id`);
}

/** What the last tasks were mostly about. */
const frequent = (db: Database, workspaceId: string) =>
  db.many<Found>(sql`
    select entity.id, canonical_name as name, entity.type, 'prior' as reason
    from task_entities join tasks on tasks.id = task_id
    join knowledge_entities entity on entity.id = entity_id
    where tasks.workspace_id = ${workspaceId} and tasks.created_at > now() - interval '60 days'
      and entity.deleted_at is null and confianza = 'confirmada'
    group by entity.id having count(*) > 2 order by count(*) desc, entity.id limit 20`);
