import { z } from 'zod';
import type { WrittenDuringMeeting } from '../../src/records/meeting';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { serverFunction } from '../frame';
import { inWorkspace, itemId } from '../input';
import { can } from '../rights';

/** Documents and pieces of the daily note that were written while a meeting was recorded. */
export const recapDocuments = serverFunction({
  name: 'recap-documentos',
  input: z.discriminatedUnion('accion', [
    inWorkspace.extend({
      accion: z.literal('listar'),
      meeting_id: itemId.optional(),
      document_id: itemId.optional(),
    }),
    inWorkspace.extend({
      accion: z.literal('quitar'),
      meeting_id: itemId,
      document_id: itemId,
    }),
    inWorkspace.extend({
      accion: z.literal('quitar_fragmento'),
      meeting_id: itemId,
      fragmento_id: itemId,
    }),
  ]),
  right: ({ accion, workspace_id }) => can(accion === 'listar' ? 'read' : 'write', workspace_id),
  async run({ db, workspaceId, input }) {
    if (input.accion === 'listar') return list(db, workspaceId, input);
    const ofMeeting = sql`meeting_id in (
      select id from meetings where id = ${input.meeting_id} and workspace_id = ${workspaceId})`;
    await db.run(
      input.accion === 'quitar'
        ? sql`update meeting_documents set removed = true
            where ${ofMeeting} and document_id = ${input.document_id}`
        : sql`update meeting_fragments set removed = true
            where ${ofMeeting} and id = ${input.fragmento_id}`,
    );
  },
});

async function list(
  db: Database,
  workspaceId: string,
  {
    meeting_id: meeting,
    document_id: document,
  }: { meeting_id?: number | undefined; document_id?: number | undefined },
): Promise<WrittenDuringMeeting> {
  const links = sql`
    meeting_documents join meetings on meetings.id = meeting_id join documents on documents.id = document_id
    where not removed and meetings.workspace_id = ${workspaceId}
      and meetings.deleted_at is null and documents.deleted_at is null`;
  return {
    documentos: meeting
      ? await db.many(sql`
          select documents.id, documents.name from ${links} and meeting_id = ${meeting}
          order by documents.id`)
      : [],
    fragmentos: meeting
      ? await db.many(sql`
          select meeting_fragments.id, note_date, texto
          from meeting_fragments join meetings on meetings.id = meeting_id
          where not removed and workspace_id = ${workspaceId} and meeting_id = ${meeting}
          order by note_date, meeting_fragments.id`)
      : [],
    recaps: document
      ? await db.many(sql`
          select meetings.id, meetings.name, date, meetings.created_at
          from ${links} and document_id = ${document}
          order by date desc`)
      : [],
  };
}
