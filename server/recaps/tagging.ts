import { normalizarNombre } from '../../src/records/names';
import { entityFinder, type KnownAtlas, knownAtlas } from '../atlas/known';
import { inferEntities } from '../atlas/unconfirmed';
import { isSeenBy } from '../calendar/rights';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { requireStaying } from '../moving/staying';
import { newNamesIn } from './gather';
import type { RecapMaterial } from './material';

/**
 * Tags a recap with who speaks in it, with everybody and everything of the atlas that it or its event names, and with
 * what the event is about. It remembers the names that the atlas doesn't have. What somebody took off or dismissed stays off.
 */
export async function tagRecap(db: Database, recap: RecapMaterial): Promise<void> {
  const { id, sentences, atlas, workspace_id: workspaceId } = recap;
  await requireStaying(db, 'meetings', id, workspaceId);
  const speakers = new Set(sentences.flatMap(({ speaker }) => speaker ?? []));
  const heard = [
    ...sentences.flatMap(({ entities }) => entities),
    ...[...speakers].flatMap((name) => atlas.of(name) ?? []),
  ];
  await fileUnder(db, recap, [
    ...(await namedAround(db, recap, atlas)),
    ...heard.map((entity) => entity.id),
  ]);

  const names = newNamesIn(sentences, atlas);
  await db.run(sql`delete from meeting_names where meeting_id = ${id}`);
  await db.run(sql`
    insert into meeting_names (meeting_id, type, name, name_key)
    select ${id}::bigint, * from unnest(
      ${names.map(({ type }) => type)}::text[],
      ${names.map(({ name }) => name)}::text[],
      ${names.map(({ name }) => normalizarNombre(name))}::text[])
    on conflict do nothing`);
  await inferEntities(db, workspaceId);
}

/** Where nobody was heard there is no summary to tag a recap with, and yet its name or its event may say whom it was with. */
export async function tagUnheard(db: Database, id: number): Promise<void> {
  const recap = await db.maybe<Named>(sql`
    select id, workspace_id, name from meetings where id = ${id} and transcription = ''`);
  if (!recap) return;
  const atlas = await knownAtlas(db, recap.workspace_id);
  await fileUnder(db, recap, await namedAround(db, recap, atlas));
}

type Named = Pick<RecapMaterial, 'id' | 'workspace_id' | 'name'>;

/** Whom and what the name of a recap and its event are about. */
async function namedAround(db: Database, { id, name }: Named, atlas: KnownAtlas) {
  const event = await eventOf(db, id);
  const named = entityFinder(atlas, { inAnyCase: true })(name ?? '', event?.title ?? '');
  return [...named.map((entity) => entity.id), ...(event?.about ?? [])];
}

/** Files a recap under entities, but for those that somebody took off or dismissed. */
export const fileUnder = (
  db: Database,
  { id, workspace_id: workspaceId }: Pick<RecapMaterial, 'id' | 'workspace_id'>,
  entityIds: readonly number[],
) =>
  db.run(sql`
    insert into meeting_entities (meeting_id, entity_id)
    select ${id}::bigint, entity.id from knowledge_entities entity
    where entity.id = any(${entityIds}::bigint[]) and deleted_at is null
      and not exists (
        select 1 from dismissed_entity_names dismissed
        where dismissed.workspace_id = ${workspaceId} and dismissed.name_key = entity.name_key)
    on conflict do nothing`);

/** The event that a recap was recorded from, as far as whoever recorded it sees it. */
const eventOf = (db: Database, id: number) =>
  db.maybe<{ title: string; about: number[] }>(sql`
    select title, array(select entity_id from event_entities where event_id = event.id) as about
    from calendar_events event
    join (select event_id, workspace_id, created_by from meetings where id = ${id}) as recap
      on event.id::text = recap.event_id and event.workspace_id = recap.workspace_id
    where ${isSeenBy(sql`recap.created_by`)}`);
