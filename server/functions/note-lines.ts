import { z } from 'zod';
import { conRenglonMarcado } from '../../src/records/lines/tick';
import { MOST_LINES } from '../../src/records/provisional';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { lineStates } from '../days/lineStates';
import { givenLine, lineNames, provisionalLines, syncLines } from '../days/lines';
import { readNote, writeText } from '../days/notes';
import { readChangedNotes } from '../days/readLines';
import { serverFunction, type WorkspaceCall } from '../frame';
import { inWorkspace, itemId } from '../input';
import { refuse } from '../refusal';
import { can } from '../rights';
import { day } from '../tasks/changes';

/** The lines of open days that become tasks when the day is closed. */
export const getProvisionalTasks = serverFunction({
  name: 'get-provisional-tasks',
  method: 'GET',
  input: inWorkspace,
  right: ({ workspace_id }) => can('read', workspace_id),
  run: async ({ db, user, workspaceId }) => ({
    lines: await provisionalLines(db, workspaceId, user.id),
  }),
});

/** What the classifier found in a day's note, whole: a line that isn't sent is gone. */
export const syncNoteLines = serverFunction({
  name: 'sync-note-lines',
  input: inWorkspace.extend({ date: z.iso.date(), lines: z.array(givenLine).max(MOST_LINES) }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run(call) {
    const { db, workspaceId, input } = call;
    const changed = await syncLines(db, workspaceId, input.date, input.lines);
    if (changed > 0) await announceDay(call, input.date);
    return { changed };
  },
});

/** Reads the notes that changed since their lines were last looked for. */
export const refreshNoteLines = serverFunction({
  name: 'refresh-note-lines',
  input: inWorkspace,
  right: ({ workspace_id }) => can('write', workspace_id),
  transaction: false,
  async run(call) {
    const { changed, days } = await readChangedNotes(call.db, call.workspaceId);
    for (const date of days) await announceDay(call, date);
    return { changed };
  },
});

export const getLineStates = serverFunction({
  name: 'get-line-states',
  input: inWorkspace.extend({ dates: z.array(z.iso.date()).max(100) }),
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  run: async ({ db, workspaceId, input: { dates } }) => ({
    days: await lineStates(db, workspaceId, dates),
  }),
});

const ofLine = inWorkspace.extend({ date: z.iso.date(), segment_id: itemId });

/** Something done to one provisional line. */
export const resolveNoteSegment = serverFunction({
  name: 'resolve-note-segment',
  input: z.discriminatedUnion('action', [
    ofLine.extend({ action: z.enum(['done', 'undone', 'dismiss', 'rang']) }),
    ofLine.extend({ action: z.literal('update'), payload: lineNames }),
    ofLine.extend({ action: z.literal('set_day'), due_date: day }),
  ]),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run(call) {
    const { db, workspaceId, input } = call;
    const changed = await db.run(sql`
      update note_lines set ${changeOf(input)}
      where id = ${input.segment_id} and workspace_id = ${workspaceId} and date = ${input.date}
        and task_id is null`);
    if (!changed) refuse(404, 'Ese renglón ya no está en la nota.');
    if (input.action === 'done' || input.action === 'undone') {
      await tickInNote(db, workspaceId, input, input.action === 'done');
    }
    await announceDay(call, input.date);
  },
});

type Resolution =
  | { action: 'done' | 'undone' | 'dismiss' | 'rang' }
  | { action: 'update'; payload: z.infer<typeof lineNames> }
  | { action: 'set_day'; due_date: string | null };

function changeOf(input: Resolution) {
  switch (input.action) {
    case 'done':
      return sql`done = true`;
    case 'undone':
      return sql`done = false`;
    case 'dismiss':
      return sql`dismissed = true`;
    case 'rang':
      return sql`rang = true`;
    case 'update':
      return sql`names = ${json(input.payload)}, own_names = true`;
    case 'set_day':
      return sql`due_date = ${input.due_date}, own_due_date = true`;
  }
}

/** The box in the note says the same as the task. */
async function tickInNote(
  db: Database,
  workspaceId: string,
  { date, segment_id }: { date: string; segment_id: number },
  isDone: boolean,
): Promise<void> {
  const { text } = await db.one<{ text: string }>(
    sql`select text from note_lines where id = ${segment_id}`,
  );
  const note = await readNote(db, workspaceId, date);
  if (!note || note.closed_at) return;
  const content = conRenglonMarcado(note.content ?? '', text, isDone);
  if (content === null) return;
  await writeText(db, workspaceId, date, content);
  await db.run(sql`update note_lines set ticked = ${isDone} where id = ${segment_id}`);
}

/** Whoever has the day's note open reads its lines again, too. */
async function announceDay(
  { db, workspaceId, announce }: Pick<WorkspaceCall<unknown>, 'db' | 'workspaceId' | 'announce'>,
  date: string,
): Promise<void> {
  const notes = await db.ids(
    sql`select id from daily_notes where workspace_id = ${workspaceId} and date = ${date}`,
  );
  announce('daily_notes', 'UPDATE', notes);
}
