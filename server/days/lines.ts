import { z } from 'zod';
import { claveSinAcentos, normalizarNombre } from '../../src/records/names';
import type { ProvisionalLine } from '../../src/records/provisional';
import { knownAtlas } from '../atlas/known';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { text } from '../input';
import { resembling } from '../tasks/sameThing';

const names = z.array(text).max(100).optional();
export const lineNames = z.object({
  doers: names,
  relatedPersons: names,
  relatedOrganizations: names,
  relatedProjects: names,
  relatedLabels: names,
});
type LineNames = z.infer<typeof lineNames>;

export const givenLine = z.object({
  text: text.pipe(z.string().trim().min(1).max(5000)),
  due_date: z.iso.date().nullish(),
  names: lineNames.default({}),
  done: z.boolean().optional(),
});
type GivenLine = z.infer<typeof givenLine>;

interface Stored {
  id: number;
  text: string;
  text_key: string;
  names: LineNames;
  due_date: string | null;
  own_names: boolean;
  own_due_date: boolean;
  done: boolean;
  ticked: boolean;
}

/** With fewer letters in common, a line that is gone and one that is new are two. */
const SAME_LINE = 0.6;
/** So many pairs are compared in a moment. Where there are more, it is another note and no rewritten one. */
const MOST_PAIRS = 20_000;

/**
 * Makes the lines of a day match its note, and answers how many changed. A closed day stays as it is. `hash` is that
 * of the stored text that they were read from. A page reads what it shows, which may lack what others wrote: then
 * the note itself is read once more.
 */
export async function syncLines(
  db: Database,
  workspaceId: string,
  date: string,
  lines: readonly GivenLine[],
  hash: string | null = null,
): Promise<number> {
  const note = await db.maybe<{ closed: boolean }>(sql`
    update daily_notes set lines_hash = ${hash}
    where workspace_id = ${workspaceId} and date = ${date}
    returning closed_at is not null as closed`);
  if (note?.closed) return 0;

  const stored = await db.many<Stored>(sql`
    select id, text, text_key, names, due_date, own_names, own_due_date, done, ticked
    from note_lines
    where workspace_id = ${workspaceId} and date = ${date} order by id for update`);
  const wanted = new Map(lines.map((line) => [claveSinAcentos(line.text), line]));
  const gone = stored.filter(({ text_key }) => !wanted.has(text_key));
  const known = new Map(stored.map((line) => [line.text_key, line]));
  const fresh = [...wanted.keys()].filter((key) => !known.has(key));
  const isRewritten = gone.length * fresh.length <= MOST_PAIRS;
  let changed = 0;
  for (const [key, line] of wanted) {
    const before = known.get(key) ?? (isRewritten ? takeRewritten(gone, line.text) : undefined);
    if (before) changed += await update(db, before, key, line);
    else changed += await insert(db, workspaceId, date, key, line);
  }
  changed += await db.run(sql`delete from note_lines where id = any(${gone.map(({ id }) => id)})`);
  return changed;
}

/** A line that was written on stays what it is: done, put off, tied to somebody. */
function takeRewritten(gone: Stored[], text: string): Stored | undefined {
  const before = resembling(gone, text, { textOf: (line) => line.text, least: SAME_LINE });
  // Somebody may have been in the middle of a word.
  const goesOn = (line: Stored) => claveSinAcentos(text).startsWith(line.text_key);
  const same = before.find(({ row, telling }) => telling === 'same' || goesOn(row))?.row;
  return same && gone.splice(gone.indexOf(same), 1)[0];
}

function update(db: Database, before: Stored, key: string, line: GivenLine): Promise<number> {
  const names = before.own_names ? before.names : line.names;
  const dueDate = before.own_due_date ? before.due_date : (line.due_date ?? null);
  const { done: ticked = false } = line;
  const done = before.ticked === ticked ? before.done : ticked;
  return db.run(sql`
    update note_lines
    set text = ${line.text}, text_key = ${key}, names = ${json(names)}, due_date = ${dueDate},
      done = ${done}, ticked = ${ticked}
    where id = ${before.id} and (text, names, due_date, done, ticked) is distinct from
      (${line.text}, ${json(names)}, ${dueDate}::date, ${done}, ${ticked})`);
}

function insert(
  db: Database,
  workspaceId: string,
  date: string,
  key: string,
  { text, names, due_date = null, done = false }: GivenLine,
): Promise<number> {
  return db.run(sql`
    insert into note_lines (workspace_id, date, text, text_key, names, due_date, done, ticked)
    values (${workspaceId}, ${date}, ${text}, ${key}, ${json(names)}, ${due_date}, ${done}, ${done})
    on conflict do nothing`);
}

/** A line whose words changed is still the same one. Where its day has those words already, the two become one. */
export async function rewordLine(
  db: Database,
  id: number,
  text: string,
  names: LineNames,
): Promise<void> {
  const key = claveSinAcentos(text);
  const same = await db.maybe<{ id: number }>(sql`
    select other.id from note_lines other join note_lines line using (workspace_id, date)
    where line.id = ${id} and other.id <> ${id} and other.text_key = ${key}`);
  if (same) await joinLines(db, same.id, id);
  await db.run(sql`
    update note_lines set text = ${text}, text_key = ${key}, names = ${json(names)}
    where id = ${id}`);
}

/** Done or discarded is only what both were. */
async function joinLines(db: Database, from: number, into: number): Promise<void> {
  await db.run(sql`
    update note_lines line
    set done = line.done and other.done, ticked = line.ticked and other.ticked,
      dismissed = line.dismissed and other.dismissed, rang = line.rang or other.rang,
      due_date = case when line.own_due_date then line.due_date
        when other.own_due_date then other.due_date
        else coalesce(line.due_date, other.due_date) end,
      own_due_date = line.own_due_date or other.own_due_date,
      task_id = coalesce(line.task_id, other.task_id)
    from note_lines other where line.id = ${into} and other.id = ${from}`);
  await db.run(sql`
    insert into event_tasks (event_id, line_id)
    select event_id, ${into}::bigint from event_tasks where line_id = ${from}
    on conflict do nothing`);
  await db.run(sql`delete from note_lines where id = ${from}`);
}

/** The tasks that lines of a closed day became; of equal lines the last one's. */
export async function tieLines(
  db: Database,
  workspaceId: string,
  date: string,
  became: readonly { text: string; task_id: number }[],
): Promise<void> {
  const lines = became.map((line) => ({ ...line, text_key: claveSinAcentos(line.text) }));
  const tied = new Map(lines.map((line) => [line.text_key, line]));
  await db.run(sql`
    insert into note_lines (workspace_id, date, text, text_key, task_id)
    select ${workspaceId}, ${date}, text, text_key, task_id
    from jsonb_to_recordset(${json([...tied.values()])}) as tied (text text, text_key text, task_id bigint)
    on conflict (workspace_id, date, text_key) do update set task_id = excluded.task_id`);
}

/** The provisional tasks of a workspace: lines of open days that nobody discarded. */
export async function provisionalLines(
  db: Database,
  workspaceId: string,
  userId: string,
): Promise<ProvisionalLine[]> {
  const lines = await db.many<Omit<ProvisionalLine, 'related_entities'> & { names: LineNames }>(sql`
    select note_lines.id, text, note_lines.date, due_date, done, names
    from note_lines left join daily_notes using (workspace_id, date)
    where workspace_id = ${workspaceId} and not dismissed and task_id is null and closed_at is null
    order by note_lines.date desc, note_lines.id`);
  const ids = await idsByName(db, workspaceId, lines.flatMap(allNames));
  const people = await withFirstNames(db, workspaceId, lines, ids);
  const own = await db.ids(sql`
    select id from knowledge_entities
    where workspace_id = ${workspaceId} and deleted_at is null and self_of = ${userId}`);
  const inCharge = (names: LineNames) => {
    const [doer] = names.doers ?? [];
    if (!doer) return {};
    const isPerson = names.relatedPersons?.some((name) => isSameName(name, doer));
    const id = (isPerson && people.get(normalizarNombre(doer))) || null;
    return { assignee_entity_id: id, owner: id && own.includes(id) ? 'yo' : 'otro' } as const;
  };
  return lines.map(({ names, ...line }) => ({
    ...line,
    ...inCharge(names),
    names,
    related_entities: {
      people: named(names.relatedPersons, people),
      organizations: named(names.relatedOrganizations, ids),
      projects: named(names.relatedProjects, ids),
      entities: named(names.relatedLabels, ids),
    },
  }));
}

/** People are known by their first names, too, as in the panel beside the note. */
async function withFirstNames(
  db: Database,
  workspaceId: string,
  lines: readonly { names: LineNames }[],
  ids: ReadonlyMap<string, number>,
): Promise<ReadonlyMap<string, number>> {
  const unknown = lines
    .flatMap(({ names }) => names.relatedPersons ?? [])
    .map(normalizarNombre)
    .filter((key) => !ids.has(key));
  if (unknown.length === 0) return ids;
  const { personCalled } = await knownAtlas(db, workspaceId);
  const called = unknown.flatMap((key): [string, number][] => {
    const id = personCalled(key)?.id;
    return id === undefined ? [] : [[key, id]];
  });
  return new Map([...ids, ...called]);
}

const isSameName = (one: string, other: string) =>
  normalizarNombre(one) === normalizarNombre(other);

const allNames = ({ names }: { names: LineNames }): string[] =>
  Object.values(names).flatMap((list) => list ?? []);

const named = (list: readonly string[] = [], ids: ReadonlyMap<string, number>) =>
  list.map((name) => {
    const id = ids.get(normalizarNombre(name));
    return id === undefined ? name : { id, name };
  });

async function idsByName(
  db: Database,
  workspaceId: string,
  names: readonly string[],
): Promise<Map<string, number>> {
  const keys = [...new Set(names.map(normalizarNombre))];
  const found = await db.many<{ id: number; name_key: string; alias_keys: string[] }>(sql`
    select id, name_key, alias_keys from knowledge_entities
    where workspace_id = ${workspaceId} and deleted_at is null
      and (name_key = any(${keys}) or alias_keys && ${keys}::text[])`);
  return new Map([
    ...found.flatMap(({ id, alias_keys }) => alias_keys.map((key): [string, number] => [key, id])),
    ...found.map(({ id, name_key }): [string, number] => [name_key, id]),
  ]);
}
