/*
 * Files documents and other items under the entities of a workspace, takes them off again, and
 * reads those links from either side. One pair of functions handles documents alone, while the
 * other accepts several kinds and looks up in filings how each is announced. Both pairs go through
 * fileUnder and takeOff. Reading needs the read right in the workspace and changing needs the
 * write right, except that events are judged by the event itself.
 */
import { z } from 'zod';
import { CONCEPTOS_ASOCIABLES } from '../../src/records/atlas';
import type { Document } from '../../src/records/document';
import { fileUnder, filings, guestOf, takeOff } from '../atlas/filing';
import { readEntities } from '../atlas/list';
import { canWithEvent } from '../calendar/rights';
import { sql } from '../database/sql';
import { lightDocument } from '../documents/list';
import { withFolder } from '../documents/tree';
import { serverFunction } from '../frame';
import { inWorkspace, itemId } from '../input';
import { can } from '../rights';

const documentAndEntity = inWorkspace.extend({ document_id: itemId, knowledge_entity_id: itemId });

export const getDocumentEntities = serverFunction({
  name: 'get-document-entities',
  method: 'GET',
  input: inWorkspace.extend({ document_id: itemId }),
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, user, workspaceId, input }) {
    // Deleted entities and those of other workspaces are left out here, so readEntities receives
    // only ids that may be shown, in order of name_key.
    const ids = await db.ids(sql`
      select id from document_entities join knowledge_entities on id = entity_id
      where document_id = ${input.document_id} and workspace_id = ${workspaceId}
        and deleted_at is null
      order by name_key`);
    return readEntities(db, user.id, ids);
  },
});

export const getDocumentsByEntity = serverFunction({
  name: 'get-documents-by-entity',
  method: 'GET',
  input: inWorkspace.extend({ entity_id: itemId }),
  right: ({ workspace_id }) => can('read', workspace_id),
  // Testing with in, instead of joining, keeps a document to one row even if it had several links
  // to the entity. The workspace condition applies to the documents, so an entity_id from
  // elsewhere brings in none of another workspace.
  run: ({ db, workspaceId, input }) =>
    db.many<Document>(sql`
      select ${lightDocument} from ${withFolder('documents')}
      where documents.workspace_id = ${workspaceId} and documents.deleted_at is null
        and documents.id in (
          select document_id from document_entities where entity_id = ${input.entity_id})
      order by documents.updated_at desc`),
});

export const associateDocumentEntity = serverFunction({
  name: 'associate-document-entity',
  input: documentAndEntity,
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, workspaceId, input, announce }) {
    const { document_id: id, knowledge_entity_id: entityId } = input;
    // The result is not looked at, so the document is announced even if it was already filed
    // there.
    await fileUnder(db, { workspaceId, kind: 'documento', itemId: id, entityId });
    announce('documents', 'UPDATE', [id]);
  },
});

export const dissociateDocumentEntity = serverFunction({
  name: 'dissociate-document-entity',
  method: 'DELETE',
  input: documentAndEntity,
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, workspaceId, input, announce }) {
    const { document_id: id, knowledge_entity_id: entityId } = input;
    await takeOff(db, { workspaceId, kind: 'documento', itemId: id, entityId });
    announce('documents', 'UPDATE', [id]);
  },
});

const itemAndEntity = inWorkspace.extend({
  tipo: z.enum(CONCEPTOS_ASOCIABLES),
  id: itemId,
  entity_id: itemId,
});

/** The same for anything that can be dropped on an entity. What comes from another one leaves that. */
export const associateItemEntity = serverFunction({
  name: 'associate-item-entity',
  input: itemAndEntity.extend({ desde: itemId.nullish() }),
  // An event is checked by its own id, the other kinds by the workspace named in the input.
  right: ({ workspace_id, tipo, id }) =>
    tipo === 'evento' ? canWithEvent('write', id) : can('write', workspace_id),
  async run({ db, workspaceId, input, announce }) {
    const { tipo: kind, id: itemId, entity_id: entityId, desde } = input;
    const item = { workspaceId, kind, itemId };
    const es_nuevo = await fileUnder(db, { ...item, entityId });
    // A missing desde means a plain addition. With entity_id 7 and desde 7 nothing is taken off,
    // since that would undo the filing just made; with desde 5 the item leaves 5 after joining 7.
    const isMove = desde != null && desde !== entityId;
    const salio = isMove && (await takeOff(db, { ...item, entityId: desde }));
    const filing = filings[kind];
    // Kinds without announcedAs are filed silently.
    if ('announcedAs' in filing) announce(filing.announcedAs, 'UPDATE', [itemId]);
    // Looked up only when a document is newly filed; other kinds and repeated filings answer null.
    const la_ve = kind === 'documento' && es_nuevo ? await guestOf(db, entityId) : null;
    return { es_nuevo, salio, la_ve };
  },
});

export const dissociateItemEntity = serverFunction({
  name: 'dissociate-item-entity',
  method: 'DELETE',
  input: itemAndEntity,
  right: ({ workspace_id, tipo, id }) =>
    tipo === 'evento' ? canWithEvent('write', id) : can('write', workspace_id),
  async run({ db, workspaceId, input: { tipo: kind, id, entity_id: entityId }, announce }) {
    await takeOff(db, { workspaceId, kind, itemId: id, entityId });
    const filing = filings[kind];
    if ('announcedAs' in filing) announce(filing.announcedAs, 'UPDATE', [id]);
  },
});
