import { z } from 'zod';
import type { ClosureContent } from '../../src/records/dailyNote';
import { sql } from '../database/sql';
import { closeDay, closeDayRequest, reopenDay } from '../days/closing';
import { isAbout, listDecisions } from '../days/decisions';
import { serverFunction } from '../frame';
import { inWorkspace, itemId, offset, upTo } from '../input';
import { refuse } from '../refusal';
import { can } from '../rights';

export const closeDayNote = serverFunction({
  name: 'close-day-note',
  input: inWorkspace.extend({
    /** Null for a day that nothing was written in yet. */
    daily_note_id: itemId.nullish(),
    date: z.iso.date(),
    ...closeDayRequest.shape,
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, user, workspaceId, input, announce }) {
    const day = { id: input.daily_note_id ?? null, date: input.date };
    const { noteId, closureId, taskIds } = await closeDay(db, workspaceId, user.id, day, input);
    announce('daily_notes', 'UPDATE', [noteId]);
    announce('tasks', 'INSERT', taskIds);
    return { closure_id: closureId };
  },
});

export const reopenDayNote = serverFunction({
  name: 'reopen-day-note',
  input: inWorkspace.extend({ daily_note_id: itemId }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, workspaceId, input: { daily_note_id: id }, announce }) {
    const taskIds = await reopenDay(db, workspaceId, id);
    announce('daily_notes', 'UPDATE', [id]);
    announce('tasks', 'DELETE', taskIds);
  },
});

export const getNoteClosureContent = serverFunction({
  name: 'get-note-closure-content',
  method: 'GET',
  input: inWorkspace.extend({ closure_id: itemId }),
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, workspaceId, input: { closure_id: id } }) {
    const closure = await db.maybe<{ content: ClosureContent }>(sql`
      select content from day_closures where id = ${id} and workspace_id = ${workspaceId}`);
    return closure?.content ?? refuse(404, 'Ese cierre ya no está.');
  },
});

export const getDefinitions = serverFunction({
  name: 'get-definitions',
  method: 'GET',
  input: inWorkspace.extend({
    entity_id: itemId.optional(),
    limit: upTo(1000).default(50),
    offset,
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, workspaceId, input: { entity_id: entityId, limit, offset } }) {
    const about = entityId ? sql`and ${isAbout(entityId)}` : sql``;
    const where = sql`definitions.workspace_id = ${workspaceId} ${about}`;
    return { definitions: await listDecisions(db, { where, limit, offset }) };
  },
});
