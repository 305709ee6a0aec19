import { z } from 'zod';
import { json, sql } from '../database/sql';
import { readNote, readNotes, writeIndex, writeText } from '../days/notes';
import { keepReminders } from '../days/reminders';
import { withLines } from '../documents/withLines';
import { serverFunction } from '../frame';
import { inWorkspace, text } from '../input';
import { refuse } from '../refusal';
import { can } from '../rights';
import { takeInBrought } from '../storage/named';

const ofDay = inWorkspace.extend({ date: z.iso.date() });

/** Without data for a day that nobody wrote anything in. */
export const getDailyNote = serverFunction({
  name: 'get-daily-note',
  method: 'GET',
  input: ofDay,
  right: ({ workspace_id }) => can('read', workspace_id),
  run: async ({ db, workspaceId, input: { date } }) =>
    (await readNote(db, workspaceId, date)) ?? undefined,
});

export const getDailyNotes = serverFunction({
  name: 'get-daily-notes',
  input: inWorkspace.extend({ dates: z.array(z.iso.date()).max(100) }),
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  run: ({ db, workspaceId, input: { dates } }) => readNotes(db, workspaceId, dates),
});

/** The text, or what it is about: what isn't sent stays. */
export const writeDailyNote = serverFunction({
  name: 'write-daily-note',
  input: ofDay.extend({
    content: text.optional(),
    /**
     * The `content_hash` of the text that was changed. Where the note has another one by now, it is refused, and
     * so is a text that grew from none where there is one.
     */
    base_hash: z.string().nullish(),
    intelligence_index: z.unknown().optional(),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, user, workspaceId, input, announce }) {
    const { date, content, base_hash: base = null, intelligence_index: index } = input;
    if (content === undefined && index === undefined) refuse(400, 'Falta qué guardar en la nota.');
    const before = content?.includes('editor-assets/') && (await readNote(db, workspaceId, date));
    const changes = [
      content !== undefined && (await writeText(db, workspaceId, date, content, base)),
      index !== undefined && (await writeIndex(db, workspaceId, date, index)),
    ];
    if (content !== undefined && changes[0]) {
      await keepReminders(db, { workspaceId, date, content, userId: user.id });
      const change = { before: before ? before.content : null, now: content };
      await takeInBrought(db, { userId: user.id, workspaceId }, change);
    }
    const note = await db.one<{ id: number; content_hash: string }>(sql`
      select id, date, content_hash from daily_notes
      where workspace_id = ${workspaceId} and date = ${date}`);
    if (changes.includes(true)) announce('daily_notes', 'UPDATE', [note.id]);
    return note;
  },
});

/** Puts lines of Markdown under what a day's note says by then, whoever writes in it meanwhile. */
export const addToDailyNote = serverFunction({
  name: 'add-to-daily-note',
  token: 'atajo',
  input: ofDay.extend({ markdown: text.pipe(z.string().trim().min(1)) }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, user, outside, workspaceId, input: { date, markdown }, announce }) {
    await db.run(sql`
      insert into daily_notes (workspace_id, date) values (${workspaceId}, ${date})
      on conflict do nothing`);
    const note = await db.one<{ id: number; content: string | null }>(sql`
      select id, content from daily_notes
      where workspace_id = ${workspaceId} and date = ${date} for update`);
    const content = withLines(note.content, markdown, { via: outside?.via });
    await writeText(db, workspaceId, date, content);
    await keepReminders(db, { workspaceId, date, content, userId: user.id });
    announce('daily_notes', 'UPDATE', [note.id]);
    return { id: note.id, date };
  },
});

/** Belongs to one state of the text: an answer that comes late says nothing about a newer one. */
export const saveDailyNoteSummary = serverFunction({
  name: 'save-daily-note-summary',
  input: ofDay.extend({ content_hash: z.string(), analysis_summary: z.unknown() }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, workspaceId, input, announce }) {
    const { date, content_hash: hash, analysis_summary: summary } = input;
    const note = await db.maybe<{ id: number }>(sql`
      update daily_notes set analysis_summary = ${json(summary)}
      where workspace_id = ${workspaceId} and date = ${date} and content_hash = ${hash}
      returning id`);
    if (!note) return refuse(409, 'La nota cambió mientras se la analizaba.');
    announce('daily_notes', 'UPDATE', [note.id]);
  },
});
