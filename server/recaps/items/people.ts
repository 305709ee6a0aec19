import type { SpeakerConfusion } from '../../../src/records/actionItem';
import { plegar } from '../../../src/records/search';
import { readEntityRow } from '../../atlas/entities';
import { allNames } from '../../atlas/names';
import { renamer } from '../../atlas/rewriting';
import type { Database } from '../../database/database';
import { assignments, column, join, json, sql } from '../../database/sql';
import { refuse } from '../../refusal';
import { similarityTo } from '../../tasks/similarity';
import type { RecapMaterial } from '../material';

const TEXTS = [
  'transcription',
  'transcription_diarized',
  'summary',
  'notes',
  'user_notes',
] as const;
type Texts = Record<(typeof TEXTS)[number], string | null>;

/** Above this two names may be one that was heard in two ways. */
const ALIKE = 0.6;

/** People who speak in a recap and whose names are nearly the same. */
export function confusionsIn({ sentences, atlas }: Pick<RecapMaterial, 'sentences' | 'atlas'>) {
  const lines = new Map<number, { id: number; name: string; n: number }>();
  for (const { speaker } of sentences) {
    const person = speaker && atlas.of(speaker);
    if (!person) continue;
    const { id, canonical_name: name } = person;
    lines.set(id, { id, name, n: (lines.get(id)?.n ?? 0) + 1 });
  }
  const people = [...lines.values()];
  return people.flatMap((a, index) =>
    people
      .slice(index + 1)
      .filter((b) => areAlike(a.name, b.name))
      .map((b): SpeakerConfusion => ({ a, b })),
  );
}

/** "Tomás" and "Tomás Quiroga", "Tomás Quiroga" and "Tomas Kiroga", but not "Ana Paz" and "Ana Ruiz". */
export function areAlike(one: string, other: string): boolean {
  const [a, b] = [one, other].map((name) => plegar(name).split(' '));
  if (!a || !b) return false;
  if (a.length === 1 || b.length === 1) return a[0] === b[0];
  return similarityTo(one)(other) >= ALIKE;
}

/** Writes one person for another in all that a recap holds. Answers the tasks that changed hands. */
export async function replacePerson(
  db: Database,
  workspaceId: string,
  meetingId: number,
  fromId: number,
  toId: number,
): Promise<number[]> {
  if (fromId === toId) return refuse(400, 'Son la misma etiqueta.');
  const from = await readEntityRow(db, workspaceId, fromId);
  const to = await readEntityRow(db, workspaceId, toId);
  const known = await allNames(db, workspaceId);
  const names = [from.canonical_name, ...from.aliases].map((name) =>
    renamer(name, to.canonical_name, known),
  );
  const replaced = (text: string | null) =>
    text && names.reduce((now, name) => name.text(now), text);

  const { speaker_confusions: confusions, ...texts } = await db.one<
    Texts & { speaker_confusions: SpeakerConfusion[] }
  >(sql`
    select ${join(TEXTS.map(column), ', ')}, speaker_confusions from meetings
    where id = ${meetingId} for update`);
  const left = confusions.filter(({ a, b }) => a.id !== fromId && b.id !== fromId);
  await db.run(sql`
    update meetings set ${assignments({
      ...Object.fromEntries(TEXTS.map((name) => [name, replaced(texts[name])])),
      speaker_confusions: json(left),
      updated_at: sql`now()`,
    })} where id = ${meetingId}`);

  const items = await db.many<{ id: number; title: string }>(
    sql`select id, title from action_items where meeting_id = ${meetingId}`,
  );
  for (const { id, title } of items) {
    await db.run(sql`update action_items set title = ${replaced(title)} where id = ${id}`);
  }
  const tasks = await db.ids(sql`
    select id from tasks where source_meeting_id = ${meetingId}
    union select task_id from action_items where meeting_id = ${meetingId} and task_id is not null`);
  const links = [
    [sql`meeting_entities`, sql`meeting_id`, [meetingId]],
    [sql`action_item_entities`, sql`item_id`, items.map(({ id }) => id)],
    [sql`task_entities`, sql`task_id`, tasks],
    [
      sql`definition_entities`,
      sql`definition_id`,
      await db.ids(sql`select id from definitions where meeting_id = ${meetingId}`),
    ],
  ] as const;
  for (const [table, owner, ids] of links) {
    await db.run(sql`
      insert into ${table} (${owner}, entity_id)
      select ${owner}, ${toId}::bigint from ${table}
      where entity_id = ${fromId} and ${owner} = any(${ids}::bigint[]) on conflict do nothing`);
    await db.run(sql`
      delete from ${table} where entity_id = ${fromId} and ${owner} = any(${ids}::bigint[])`);
  }
  await db.run(sql`
    update tasks set assignee_entity_id = ${toId}
    where id = any(${tasks}::bigint[]) and assignee_entity_id = ${fromId}`);
  return tasks;
}
