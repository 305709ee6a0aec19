import { type KnownNames, type NamedInText, nameFinder } from '../../src/records/lines/names';
import { namedInTitles } from '../../src/records/lines/titles';
import { normalizarNombre } from '../../src/records/names';
import type { Database } from '../database/database';
import { join, type SqlText, sql } from '../database/sql';
import { isNamedIn } from '../nameSearch';
import type { EntityRow } from './entities';
import { knownAtlas } from './known';
import { allNames } from './names';

/** Where texts speak of one entity. A longer name is somebody or something else: "Marta Gómez" isn't Marta. */
export interface Mentions {
  isIn(text: SqlText): SqlText;
  /** The same for a column beside which its words are stored, which finds them at once. */
  isAmongWords(words: SqlText): SqlText;
  find(text: string): NamedInText[];
  /** From which `findIn` makes the same, where texts are read in another process. */
  names: KnownNames;
}

export function findIn(names: KnownNames): (text: string) => NamedInText[] {
  const find = nameFinder(names);
  return (text) => find(text).filter(({ kind }) => kind === 'people');
}

export async function mentionsOf(
  db: Database,
  workspaceId: string,
  names: readonly string[],
): Promise<Mentions> {
  const own = names.map(normalizarNombre);
  const longer = (await allNames(db, workspaceId)).filter((name) => {
    const key = normalizarNombre(name);
    return !own.includes(key) && own.some((each) => ` ${key} `.includes(` ${each} `));
  });
  const known = { labels: longer, people: [...names], orgs: [], projects: [] };
  const either = (conditions: readonly SqlText[]) => sql`(${join(conditions, ' or ')})`;
  return {
    isIn: (text) => either(names.map((name) => isNamedIn(text, name, longer))),
    isAmongWords: (words) =>
      either(names.map((name) => sql`${words} @@ words_like(${workspaceId}, ${name})`)),
    find: findIn(known),
    names: known,
  };
}

/** Of the many that may name somebody well known, the latest are looked at. */
const LOOKED_AT = 200;

/** The documents whose name or text names an entity. */
export const latestNaming = (mentions: Mentions) => sql`
  select id from (
    select id, name, content from documents
    where deleted_at is null and ${mentions.isAmongWords(sql`words`)}
    order by updated_at desc limit ${LOOKED_AT}
  ) as latest
  where (${mentions.isIn(sql`name`)} or ${mentions.isIn(sql`content`)})`;

/**
 * Everybody and everything that a task belongs to: what it is tagged with, who is in charge, and whom its title
 * names. The last is never stored: who is tagged sees the task and is told of it.
 */
export async function isTaskOf(
  db: Database,
  workspaceId: string,
  { id, canonical_name, aliases }: EntityRow,
): Promise<SqlText> {
  const atlas = await knownAtlas(db, workspaceId, { unconfirmed: true });
  const [first = ''] = canonical_name.trim().split(/\s/);
  const either = [first, ...aliases].map(
    (name) => sql`words @@ words_like(${workspaceId}, ${name})`,
  );
  const titles = await db.many<{ id: number; title: string }>(sql`
    select id, title from tasks
    where workspace_id = ${workspaceId} and deleted_at is null and (${join(either, ' or ')})`);
  const named = namedInTitles(atlas.entities);
  const ids = titles
    .filter(({ title }) => named(title).some((entity) => entity.id === id))
    .map((task) => task.id);
  return sql`(
    tasks.workspace_id = ${workspaceId} and tasks.deleted_at is null
    and (assignee_entity_id = ${id} or tasks.id = any(${ids}::bigint[])
      or tasks.id in (select task_id from task_entities where entity_id = ${id})))`;
}

export interface TaskOfMany {
  id: number;
  title: string;
  day: string;
  about: number[];
}

/** The same for many tasks at once. `day` is that of the given moment. */
export async function tasksWithEntities(
  db: Database,
  workspaceId: string,
  { where, day }: { where: SqlText; day: SqlText },
): Promise<TaskOfMany[]> {
  const tasks = await db.many<TaskOfMany>(sql`
    select id, title, ${day} as day,
      array(select entity_id from task_entities where task_id = tasks.id
        union select assignee_entity_id where assignee_entity_id is not null) as about
    from tasks where workspace_id = ${workspaceId} and deleted_at is null and ${where}
    order by id desc`);
  const { entities } = await knownAtlas(db, workspaceId, { unconfirmed: true });
  const named = namedInTitles(entities);
  return tasks.map((task) => ({
    ...task,
    about: [...new Set([...task.about, ...named(task.title).map(({ id }) => id)])],
  }));
}
