import type { Meeting } from '../../src/records/meeting';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { TEXT } from '../limits';
import { refuse } from '../refusal';
import { discard } from '../trash/kind';
import { recorderOf, withRecorder } from './material';
import { joinRecordings, joinSpeakers } from './timeline';

type Part = Meeting & { created_by: string | null; recorder: string | null };

/** Makes one recap out of several, in the order in which they took place; those go to the trash. */
export async function mergeMeetings(
  db: Database,
  { workspaceId, userId, ids }: { workspaceId: string; userId: string; ids: readonly number[] },
): Promise<{ id: number; offsets: Record<string, number> }> {
  const parts = await db.many<Part>(sql`
    select id, duration_minutes, transcription, transcription_diarized, speaker_centroids,
      screen_description, user_notes, created_by, ${recorderOf} as recorder
    from meetings
    where id = any(${ids}) and workspace_id = ${workspaceId} and deleted_at is null
    order by created_at, id for update`);
  const [first] = parts;
  if (!first || parts.length !== new Set(ids).size || parts.length < 2) {
    return refuse(409, 'Alguno de esos recaps ya no está: recargá para volver a intentar.');
  }

  const order = parts.map((part) => part.id);
  const told = parts.map((part) => (part.created_by === first.created_by ? part : byName(part)));
  const { offsets, ...texts } = joinRecordings(told);
  const { transcription_diarized, speaker_centroids } = joinSpeakers(told, offsets);
  // Nobody could save a change of a longer one.
  const all = [...Object.values(texts), transcription_diarized];
  if (all.some((text) => text && text.length > TEXT)) {
    refuse(413, 'Juntos son demasiado largos para un solo recap.');
  }
  const folder = (await showsMore(db, ids, first.id)) ? sql`null` : sql`parent_document_id`;
  const { id } = await db.one<{ id: number }>(sql`
    insert into meetings (workspace_id, name, date, created_at, parent_document_id, event_id, "order",
      language, origen_chat, created_by, duration_minutes, transcription, transcription_diarized,
      speaker_centroids, screen_description, user_notes)
    select workspace_id, name, date, created_at, ${folder}, event_id, "order", language,
      origen_chat, created_by, (select sum(duration_minutes) from meetings where id = any(${ids})),
      ${texts.transcription}, ${transcription_diarized}, ${speaker_centroids && json(speaker_centroids)},
      ${texts.screen_description}, ${texts.user_notes}
    from meetings where id = ${first.id} returning id`);

  await db.run(sql`
    insert into meeting_entities (meeting_id, entity_id)
    select distinct ${id}::bigint, entity_id from meeting_entities where meeting_id = any(${ids})`);
  await db.run(sql`
    insert into meeting_documents (meeting_id, document_id, removed)
    select ${id}, document_id, bool_and(removed) from meeting_documents
    where meeting_id = any(${ids}) group by document_id`);
  await db.run(sql`
    insert into meeting_fragments (meeting_id, note_date, texto, removed)
    select ${id}, note_date, texto, removed from meeting_fragments where meeting_id = any(${ids})`);
  await db.run(sql`
    insert into own_parts (meeting_id, user_id, content)
    select ${id}, user_id,
      string_agg(content, ${'\n\n'} order by array_position(${order}::bigint[], meeting_id))
    from own_parts where meeting_id = any(${ids}) group by user_id`);
  await db.run(sql`
    insert into named_files (item_type, item_id, path, is_shown, gone_at)
    select 'meeting', ${id}, path,
      coalesce(bool_and(is_shown) filter (where gone_at is null), false),
      case when bool_and(gone_at is not null) then now() end
    from named_files
    where item_type = 'meeting' and item_id = any(${ids}) and (gone_at is null or not is_shown)
    group by path`);
  await shareMerged(db, order, id);
  for (const part of parts) await moveLeftovers(db, part.id, id);
  for (const part of parts) await discard(db, 'meetings', part.id, userId);
  return { id, offsets };
}

/** "Yo" is whoever recorded the first part: who recorded another one goes by their name. */
function byName(part: Part): Part {
  const { recorder, transcription = '', transcription_diarized, speaker_centroids } = part;
  if (!recorder) return part;
  return {
    ...part,
    transcription: withRecorder(transcription, recorder),
    transcription_diarized: withRecorder(transcription_diarized ?? '', recorder),
    speaker_centroids:
      speaker_centroids?.map(({ yo, ...voice }) =>
        yo ? { ...voice, inferredName: recorder } : voice,
      ) ?? null,
  };
}

/** Whether the folder of one of them is open to people who were never given the others. */
async function showsMore(db: Database, ids: readonly number[], first: number): Promise<boolean> {
  const { isOpen } = await db.one<{ isOpen: boolean }>(sql`
    with recursive above as (
      select id as part, parent_document_id as folder from meetings where id = any(${ids})
      union
      select part, parent_document_id from above join documents on documents.id = folder)
    select exists (
      select from above mine
      where part = ${first} and exists (
        select from unnest(${ids}::bigint[]) other
        where not exists (select from above where part = other and folder = mine.folder)) and (
          exists (select from item_access where include_tree and document_id = mine.folder)
          or exists (
            select from publications
            where kind = 'document' and item_id = mine.folder and include_tree and is_public))
    ) as "isOpen"`);
  return isOpen;
}

/** Whoever had all of the parts has the whole, and nobody else: it would show them parts that they were never given. */
async function shareMerged(db: Database, parts: readonly number[], id: number): Promise<void> {
  await db.run(sql`
    insert into shares (meeting_id, user_id, team_id, permission, shared_by, created_at)
    select ${id}, user_id, team_id, case when bool_or(permission = 'view') then 'view' else 'edit' end,
      (array_agg(shared_by order by created_at desc))[1], max(created_at)
    from shares where meeting_id = any(${parts}) and exists (
      select from item_access access
      where access.meeting_id = shares.meeting_id and access.shared_by = shares.shared_by
        and (access.user_id = shares.user_id or access.team_id = shares.team_id))
    group by user_id, team_id having count(*) = ${parts.length}`);
  await db.run(sql`
    insert into share_places (user_id, meeting_id, workspace_id, parent_document_id, "order")
    select distinct on (user_id) user_id, ${id}::bigint, workspace_id, parent_document_id, "order"
    from share_places where meeting_id = any(${parts})
    order by user_id, array_position(${parts}::bigint[], meeting_id)`);
  // Under the link of the first: people have that one.
  await db.run(sql`
    update publications set item_id = ${id}
    where kind = 'meeting' and item_id = ${parts[0]} and ${parts.length} = (
      select count(*) from publications
      where kind = 'meeting' and item_id = any(${parts}) and is_public)`);
}

/** What a recap left behind goes with its words. Of two that say the same, one stays. */
async function moveLeftovers(db: Database, from: number, to: number): Promise<void> {
  await db.run(sql`
    update action_items item set meeting_id = ${to}
    where meeting_id = ${from} and not exists (
      select 1 from action_items other
      where other.meeting_id = ${to} and other.title_key = item.title_key)`);
  await db.run(sql`
    update recap_findings item set meeting_id = ${to}
    where meeting_id = ${from} and not exists (
      select 1 from recap_findings other
      where other.meeting_id = ${to} and other.kind = item.kind and other.title_key = item.title_key)`);
  await db.run(sql`update tasks set source_meeting_id = ${to} where source_meeting_id = ${from}`);
  await db.run(sql`update definitions set meeting_id = ${to} where meeting_id = ${from}`);
  await db.run(sql`
    insert into meeting_names (meeting_id, type, name, name_key)
    select ${to}, type, name, name_key from meeting_names where meeting_id = ${from}
    on conflict do nothing`);
}
