import { z } from 'zod';
import type { Meeting, MergedMeeting, RecapEntityLink } from '../../src/records/meeting';
import { parsearBloques } from '../../src/records/richContent';
import { requireAnswerable } from '../answers';
import type { Item } from '../coediting/items';
import { fromEditor, writeAsEditor } from '../coediting/outside';
import { noteSeen, writeAsReader } from '../coediting/seen';
import type { Database } from '../database/database';
import { assignments, join, json, sql } from '../database/sql';
import { referencesIn } from '../documents/references';
import { requireFolder, withFolder } from '../documents/tree';
import { serverFunction } from '../frame';
import {
  flag,
  folderId,
  inWorkspace,
  itemId,
  itemIds,
  itemName,
  offset,
  text,
  upTo,
} from '../input';
import { requireStaying } from '../moving/staying';
import { followTicks } from '../recaps/items/ticked';
import { lightMeeting } from '../recaps/light';
import { mergeMeetings } from '../recaps/merge';
import { tagUnheard } from '../recaps/tagging';
import { isBeingSummarised } from '../recaps/work';
import { rememberNotes } from '../recaps/written';
import { refuse } from '../refusal';
import { allows, can, canWith, roleIn } from '../rights';
import { canOpen, receivedAs } from '../sharing/rights';
import { sharedRecaps } from '../sharing/trees';
import { noteFilesIn, noteGoneFiles } from '../storage/named';
import { assetPathsIn } from '../storage/names';
import { discard } from '../trash/kind';

/** By which whoever changes a text later tells what it grew from. */
const hashes = sql`md5(notes) as notes_hash, md5(transcription) as transcription_hash`;

const full = sql`${lightMeeting}, ${hashes}, transcription, transcription_diarized, speaker_centroids,
  screen_description, summary, notes, user_notes, heard_until`;

const sizeOfTexts = sql`
  octet_length(transcription) + coalesce(octet_length(transcription_diarized), 0)
  + coalesce(octet_length(screen_description), 0) + octet_length(summary) + octet_length(notes)
  + octet_length(user_notes)`;

/** A day without a time zone has to hold what happened on it anywhere. */
const day = /^\d{4}-\d{2}-\d{2}$/;
const moment = z.string().refine((value) => !Number.isNaN(Date.parse(value)), 'no es una fecha');

export const getMeetings = serverFunction({
  name: 'get-meetings',
  method: 'GET',
  input: inWorkspace.extend({
    light: flag.default(false),
    filed: flag.default(false),
    /** Some of them, where the rest is known. */
    ids: itemIds.optional(),
    limit: upTo(10_000).optional(),
    offset,
    date_from: moment.optional(),
    date_to: moment.optional(),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, workspaceId, input }) {
    const { light, filed, ids, date_from: from, date_to: to } = input;
    const { limit = light ? 10_000 : 100 } = input;
    // Whole recaps are long: thousands of them at once would keep everybody waiting.
    const most = light ? limit : Math.min(limit, 500);
    const conditions = [
      sql`meetings.workspace_id = ${workspaceId}`,
      sql`meetings.deleted_at is null`,
      ...(ids ? [sql`meetings.id = any(${ids})`] : []),
      ...(filed ? [sql`folder.id is not null`] : []),
      ...(from
        ? [sql`date >= ${from}::timestamptz - ${day.test(from) ? '14 hours' : '0'}::interval`]
        : []),
      ...(to
        ? [sql`date < ${to}::timestamptz + ${day.test(to) ? '36 hours' : '0'}::interval`]
        : []),
    ];
    const asked = sql`
      from ${withFolder('meetings')} where ${join(conditions, ' and ')}
      order by date desc, meetings.id desc limit ${most} offset ${input.offset}`;
    if (!light) await requireAnswerable(db, sql`select ${sizeOfTexts} as size ${asked}`);
    const meetings = await db.many<Meeting>(sql`select ${light ? lightMeeting : full} ${asked}`);
    const shared = new Set(await sharedRecaps(db, workspaceId));
    return meetings.map((meeting) =>
      shared.has(meeting.id) ? { ...meeting, has_collaborators: true } : meeting,
    );
  },
});

export const getMeeting = serverFunction({
  name: 'get-meeting',
  method: 'GET',
  input: z.object({ id: itemId }),
  right: ({ id }) => canOpen('read', 'meetings', id),
  async run({ db, user, workspaceId, input: { id } }) {
    // Read first: where no summary is being written any more, what follows has the new one.
    const summary_underway = await isBeingSummarised(db, id);
    const meeting = await meetingOf(db, id);
    await noteSeen(db, user.sessionId, { type: 'meeting', id }, meeting.notes ?? '');
    const notes: Item = { type: 'meeting_usernotes', id };
    await noteSeen(db, user.sessionId, notes, meeting.user_notes ?? '');
    return {
      summary_underway,
      ...meeting,
      // People's voices are for those they work with.
      ...(!(await roleIn(db, user.id, workspaceId)) && { speaker_centroids: null }),
      has_collaborators: (await sharedRecaps(db, workspaceId)).includes(id),
      ...(await receivedAs(db, user.id, workspaceId, 'meetings', id)),
    };
  },
});

const fields = z.object({
  name: itemName.optional(),
  date: moment.optional(),
  parent_document_id: folderId.optional(),
  event_id: z.union([z.string(), z.number().transform(String)]).nullish(),
  order: z.number().optional(),
  duration_minutes: z.number().int().nonnegative().nullish(),
  language: z.string().max(20).nullish(),
  transcription: text.optional(),
  transcription_diarized: text.nullish(),
  speaker_centroids: z.array(z.record(z.string(), z.unknown())).nullish(),
  summary: text.optional(),
  notes: text.optional(),
  user_notes: text.optional(),
  /** Of a recording: the second up to which the transcript has the words. */
  heard_until: z.number().optional(),
});

export const createMeeting = serverFunction({
  name: 'create-meeting',
  input: fields.extend({ workspace_id: z.string() }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, user, workspaceId, input: { workspace_id: _, ...given }, announce }) {
    await requireFolder(db, workspaceId, given.parent_document_id);
    const { id } = await db.one<{ id: number }>(sql`
      insert into meetings (workspace_id, created_by) values (${workspaceId}, ${user.id}) returning id`);
    await noteFiles(db, id, given, user.id);
    await write(db, id, given);
    // Without words yet it is a recording that begins.
    if (!given.transcription) await rememberNotes(db, id);
    announce('meetings', 'INSERT', [id]);
    return meetingOf(db, id);
  },
});

export const updateMeeting = serverFunction({
  name: 'update-meeting',
  method: 'PUT',
  input: fields.extend({
    id: itemId,
    from_editor: fromEditor,
    /** The hashes of the texts that were changed. Where the recap has another one by now, it is refused. */
    base: z.object({ notes: z.string(), transcription: z.string() }).partial().optional(),
  }),
  right: ({ id }) => canOpen('write', 'meetings', id),
  async run({ db, user, outside, workspaceId, input, announce }) {
    const { id, from_editor, base, ...given } = input;
    if (base) await requireUnchanged(db, id, base);
    else await writeAsReader(db, user.sessionId);
    await writeAsEditor(db, from_editor);
    if (given.parent_document_id !== undefined || given.order !== undefined) {
      await can('write', workspaceId)({ db, userId: user.id });
      await requireFolder(db, workspaceId, given.parent_document_id);
      await requireStaying(db, 'meetings', id, workspaceId);
    }
    // Guests didn't get the voices, so what they send can't be all of them.
    if (given.speaker_centroids !== undefined)
      await can('read', workspaceId)({ db, userId: user.id });
    await noteFiles(db, id, given, user.id);
    const ticked = await followSummary(db, { workspaceId, userId: user.id }, id, given.notes);
    if (ticked.length > 0) announce('tasks', 'UPDATE', ticked);
    await write(db, id, given);
    // A page shows what there is and decides itself.
    if (given.notes !== undefined && !outside) {
      await db.run(sql`update meetings set summary_hidden_since = null where id = ${id}`);
    }
    await noteRemovedFiles(db, id, given);
    const { name, parent_document_id: folder, order, transcription } = given;
    // A running recording sends its name along each time.
    const isPlaced =
      transcription === undefined && [name, folder, order].some((value) => value !== undefined);
    announce('meetings', isPlaced ? 'PLACE' : 'UPDATE', [id]);
    return db.one<Meeting>(
      sql`select ${lightMeeting}, ${hashes} from ${withFolder('meetings')} where meetings.id = ${id}`,
    );
  },
});

export const updateMeetingOrder = serverFunction({
  name: 'update-meeting-order',
  method: 'PATCH',
  input: z.object({ meeting_id: itemId, order: z.number() }),
  right: ({ meeting_id }) => canWith('write', 'meetings', meeting_id),
  async run({ db, input: { meeting_id: id, order }, announce }) {
    await db.run(sql`update meetings set "order" = ${order} where id = ${id}`);
    announce('meetings', 'UPDATE', [id]);
    return { id, order };
  },
});

export const deleteMeeting = serverFunction({
  name: 'delete-meeting',
  method: 'DELETE',
  input: z.object({ id: itemId }),
  right: ({ id }) => canWith('write', 'meetings', id),
  async run({ db, user, input: { id }, announce }) {
    if (await discard(db, 'meetings', id, user.id)) announce('meetings', 'DELETE', [id]);
  },
});

export const mergeRecaps = serverFunction({
  name: 'merge-recaps',
  input: inWorkspace.extend({ meeting_ids: z.array(itemId).min(2).max(50) }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, user, workspaceId, input: { meeting_ids: ids }, announce }) {
    const merged = await mergeMeetings(db, { workspaceId, userId: user.id, ids });
    announce('meetings', 'INSERT', [merged.id]);
    announce('meetings', 'DELETE', ids);
    const meeting = await db.one<Meeting>(
      sql`select ${lightMeeting} from ${withFolder('meetings')} where meetings.id = ${merged.id}`,
    );
    // The page that asked for it starts the new summary.
    return {
      ...meeting,
      offsets: merged.offsets,
      resumen_en_servidor: false,
    } satisfies MergedMeeting;
  },
});

export const getMeetingEntities = serverFunction({
  name: 'get-meeting-entities',
  input: inWorkspace.extend({ meeting_ids: itemIds.optional() }),
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  run: async ({ db, workspaceId, input: { meeting_ids: ids } }) => ({
    items: await db.many<RecapEntityLink>(sql`
      select meeting_id, entity.id, entity.type, entity.canonical_name as name
      from meeting_entities
      join meetings on meetings.id = meeting_id
      join knowledge_entities entity on entity.id = entity_id
      where meetings.workspace_id = ${workspaceId} and meetings.deleted_at is null
        and entity.deleted_at is null and confianza = 'confirmada'
        ${ids ? sql`and meetings.id = any(${ids})` : sql``}
      order by meeting_id, entity.id`),
  }),
});

export const untagRecapEntity = serverFunction({
  name: 'untag-recap-entity',
  input: inWorkspace.extend({ entity_id: itemId }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, workspaceId, input: { entity_id: entity }, announce }) {
    const untagged = await db.ids(sql`
      delete from meeting_entities using meetings
      where meetings.id = meeting_id and workspace_id = ${workspaceId} and entity_id = ${entity}
      returning meeting_id as id`);
    // The next summary would find the name again.
    await db.run(sql`
      insert into dismissed_entity_names (workspace_id, type, name_key)
      select workspace_id, type, name_key from knowledge_entities
      where id = ${entity} and workspace_id = ${workspaceId} on conflict do nothing`);
    announce('meetings', 'UPDATE', untagged);
  },
});

/** The texts that show pictures. */
type WithFiles = Partial<Pick<Meeting, 'notes' | 'user_notes' | 'summary'>>;

const textsOf = ({ notes, user_notes, summary }: WithFiles) =>
  [notes, user_notes, summary].flatMap((text) => text || []);

/** Blocks say what they show. In any other text each address counts. */
const filesIn = (given: WithFiles) =>
  textsOf(given).flatMap((text) =>
    parsearBloques(text)
      ? referencesIn(text).flatMap(({ kind, target }) => (kind === 'url' ? target : []))
      : assetPathsIn(text),
  );

function noteFiles(db: Database, id: number, given: WithFiles, userId: string): Promise<void> {
  const files = { shown: filesIn(given), written: textsOf(given).flatMap(assetPathsIn) };
  return noteFilesIn(db, { type: 'meeting', id }, userId, files);
}

async function noteRemovedFiles(db: Database, id: number, given: WithFiles): Promise<void> {
  const { notes, user_notes, summary } = given;
  if ([notes, user_notes, summary].every((text) => text === undefined)) return;
  const now = await db.one<WithFiles>(
    sql`select notes, user_notes, summary from meetings where id = ${id}`,
  );
  await noteGoneFiles(db, { type: 'meeting', id }, filesIn(now));
}

/** A box that is ticked in the summary is a task that is done, where the writer may change tasks. */
async function followSummary(
  db: Database,
  acting: { workspaceId: string; userId: string },
  id: number,
  after: string | undefined,
): Promise<number[]> {
  if (!after) return [];
  const { notes: before } = await db.one<{ notes: string }>(
    sql`select coalesce(notes, '') as notes from meetings where id = ${id}`,
  );
  const mayChange = canWith('write', 'meetings', id);
  if (before === after || !(await allows(mayChange, { db, userId: acting.userId }))) return [];
  return followTicks(db, acting, id, { before, after });
}

type Texts = 'notes' | 'transcription';

/** What somebody else wrote since isn't written over: the answer has it, to be united with the new text. */
async function requireUnchanged(
  db: Database,
  id: number,
  base: Partial<Record<Texts, string | undefined>>,
): Promise<void> {
  const now = await db.one<Record<Texts | `${Texts}_hash`, string>>(
    sql`select notes, transcription, ${hashes} from meetings where id = ${id} for update`,
  );
  const isSame = (text: Texts) => base[text] === undefined || base[text] === now[`${text}_hash`];
  if (isSame('notes') && isSame('transcription')) return;
  refuse(409, 'Alguien más escribió en este recap.', 'text_changed', { texts: now });
}

async function write(
  db: Database,
  id: number,
  { speaker_centroids: speakers, ...given }: z.infer<typeof fields>,
): Promise<void> {
  const changes = assignments({
    ...given,
    speaker_centroids: speakers && json(speakers),
    updated_at: sql`now()`,
  });
  await db.run(sql`update meetings set ${changes} where id = ${id}`);
  if (given.name !== undefined || given.event_id) await tagUnheard(db, id);
}

function meetingOf(db: Database, id: number): Promise<Meeting> {
  return db.one(sql`select ${full} from ${withFolder('meetings')} where meetings.id = ${id}`);
}
