/*
 * Declares the endpoints that list, read, make, change, extend, delete and place documents, and
 * those that tell what documents point to and are filed under. Each states an input schema and a
 * right, and its run works with the database handle and workspace it is given. Writing endpoints
 * check parents and hashes before they write and announce afterwards, while jobs and news that
 * must not outlive a rollback wait in afterCommit. A single document is read through documentOf,
 * whose content_hash a client can send back as base_hash, to be compared by requireUnchanged.
 */
import { z } from 'zod';
import type { Document } from '../../src/records/document';
import { fromEditor, writeAsEditor } from '../coediting/outside';
import { noteSeen, writeAsReader } from '../coediting/seen';
import type { Database } from '../database/database';
import { assignments, sql } from '../database/sql';
import { keepShownText, noteReferences, writeContent } from '../documents/content';
import { contentsOf } from '../documents/contents';
import { lightDocument, listDocuments } from '../documents/list';
import { tellingWriters } from '../documents/tellingWriters';
import { requireFolder, requireNewParent, withFolder } from '../documents/tree';
import { keepCurrentText, versionsOf } from '../documents/versions';
import { withLines } from '../documents/withLines';
import { serverFunction, topLevel } from '../frame';
import {
  documentText,
  flag,
  folderId,
  inWorkspace,
  itemId,
  itemIds,
  itemName,
  offset,
  upTo,
} from '../input';
import { refuse } from '../refusal';
import { allows, can, canWith, roleIn } from '../rights';
import { announcePlaced, place } from '../sharing/places';
import { canMakeIn, canOpen, receivedAs, wayTo } from '../sharing/rights';
import { thingOf } from '../sharing/things';
import { sharedOut } from '../sharing/trees';
import { isStoredHere } from '../storage/names';
import { putInTrash } from '../trash/documents';

/**
 * The user's id goes along with the workspace because the list also holds documents that others
 * shared with this person, at the place the receiver gave them. A search, a folder or a set of ids
 * narrows it, and without a limit it ends at 500 rows.
 */
export const getDocuments = serverFunction({
  name: 'get-documents-with-associations',
  method: 'GET',
  input: inWorkspace.extend({
    limit: upTo(10_000).default(500),
    offset,
    search: z.string().optional(),
    within: itemId.optional(),
    ids: itemIds.optional(),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, workspaceId, user, input }) => listDocuments(db, workspaceId, user.id, input),
});

export const getDocument = serverFunction({
  name: 'get-document',
  method: 'GET',
  input: z.object({
    id: itemId,
    /** Earlier texts, which may be many times longer than the present one. */
    backups: flag.default(true),
  }),
  right: ({ id }) => canOpen('read', 'documents', id),
  async run({ db, user, workspaceId, input: { id, backups } }) {
    const document = await documentOf(db, id);
    // Remembers which text this session was given. An update from the same session refers to it
    // through writeAsReader, so this has to be the text that goes out below.
    await noteSeen(db, user.sessionId, { type: 'document', id }, document.content ?? '');
    // Later spreads win over earlier ones, so what holds for this receiver replaces what the row
    // says. A document that is not shared adds nothing, and with backups off the key is absent and
    // not empty.
    return {
      ...document,
      ...(await sharedOut(db, workspaceId)).get(id),
      ...(await receivedAs(db, user.id, workspaceId, 'documents', id)),
      ...(backups && { backups: await versionsFor(db, user.id, workspaceId, id) }),
    };
  },
});

/** For those who may bring one back. Guests look no further back than to the moment when they came. */
async function versionsFor(db: Database, userId: string, workspaceId: string, id: number) {
  // Someone who may only read gets an empty object and not a refusal, since the document itself is
  // still theirs to open.
  if (!(await allows(canOpen('write', 'documents', id), { db, userId }))) return {};
  if (await roleIn(db, userId, workspaceId)) return versionsOf(db, id);
  // For a guest the list begins when the way to this document opened: a text that was replaced
  // before that stays hidden, though members of the workspace see it.
  return versionsOf(db, id, (await wayTo(db, userId, 'documents', id)).since);
}

export const createDocument = serverFunction({
  name: 'create-document',
  input: inWorkspace.extend({
    name: itemName.default(''),
    content: documentText.default(''),
    parent_document_id: folderId.optional(),
  }),
  right: ({ workspace_id, parent_document_id }) => canMakeIn(workspace_id, parent_document_id),
  async run({ db, user, workspaceId, input, announce }) {
    const { name, content, parent_document_id: parent = null } = input;
    // Has to come before the insert, which takes the parent as it is. This is what keeps a
    // document out of a folder of another workspace.
    await requireFolder(db, workspaceId, parent);
    // The new document goes last among its siblings: with orders 0 and 1000 it gets 2000, and in
    // an empty folder max is null, so it gets 0. The gaps leave room to put something between two
    // rows. "is not distinct from" makes a null parent match the top level, where "=" would match
    // nothing. An aggregate without grouping yields one row even when there are no siblings, so
    // there is always something to insert.
    const { id } = await db.one<{ id: number }>(sql`
      insert into documents
        (workspace_id, name, content, parent_document_id, "order", created_by, content_saved_by)
      select ${workspaceId}, ${name}, ${content}, ${parent}, coalesce(max("order") + 1000, 0),
        ${user.id}, ${user.id}
      from documents
      where workspace_id = ${workspaceId} and parent_document_id is not distinct from ${parent}
      returning id`);
    if (content) await noteReferences(db, id, content, user.id);
    announce('documents', 'INSERT', [id]);
    return {
      ...(await documentOf(db, id)),
      ...(await receivedAs(db, user.id, workspaceId, 'documents', id)),
    };
  },
});

/**
 * The order of steps matters. The hash is compared first and locks the row, then the present text
 * is kept and the writers are looked up, and only then is the text replaced. Done later, the
 * versions would receive the new text in place of the old one.
 */
export const updateDocument = serverFunction({
  name: 'update-document',
  method: 'PUT',
  input: z.object({
    id: itemId,
    name: itemName.optional(),
    content: documentText.optional(),
    parent_document_id: folderId.optional(),
    order: z.number().optional(),
    from_editor: fromEditor,
    /** The `content_hash` of the text that was changed. Where the document has another one by now, it is refused. */
    base_hash: z.string().optional(),
    /**
     * Another text takes the place of this one, which stays among the versions: as it is stored, or as its
     * editors show it, with what colleagues typed a moment ago.
     */
    keep_version: z.union([z.boolean(), documentText]).default(false),
    /** The text of that moment is back: whoever wrote since then hears of it. */
    back_to: z.iso.datetime({ offset: true }).optional(),
  }),
  right: ({ id }) => canOpen('write', 'documents', id),
  async run({ db, services, user, workspaceId, input, announce, afterCommit }) {
    // Whatever is not taken out by name here stays in fields and is written as a column below. A
    // new input that is no column has to be added to this list.
    const { id, content, from_editor, keep_version, back_to, base_hash: base, ...fields } = input;
    if (base !== undefined) await requireUnchanged(db, id, base);
    await writeAsEditor(db, from_editor);
    await writeAsReader(db, user.sessionId);
    // Asked by type and not by truth, because an empty string is also a text that an editor may
    // show.
    if (typeof keep_version === 'string') await keepShownText(db, id, keep_version, user.id);
    else if (keep_version) await keepCurrentText(db, id);
    const { parent_document_id: parent, order, name } = fields;
    // The right above lets in receivers of an edit share, who may change text and name. Moving
    // touches the tree of the workspace, so it needs the right to write there; the call itself
    // refuses by throwing.
    if (parent !== undefined || order !== undefined) {
      await can('write', workspaceId)({ db, userId: user.id });
    }
    // Undefined means that no parent was sent, null that the document goes to the top level. Both
    // a loop and a folder from elsewhere are refused here, before anything is written.
    if (parent !== undefined) await requireNewParent(db, workspaceId, id, parent);
    if (back_to) {
      const back = { id, workspaceId, since: back_to };
      // Finds out within the transaction whom to tell, but runs the job after the commit, so
      // nobody hears of a text whose return was rolled back.
      const tell = await tellingWriters(db, services, user, back);
      afterCommit(() => services.background.run('earlier-version', tell));
    }
    const isShared = from_editor.includes('document');
    // False when no content was sent and also when the text is the same as before, so that saving
    // twice announces once.
    const rewritten =
      content !== undefined && (await writeContent(db, id, content, user.id, isShared));
    // Null counts as given, since it moves the document to the top level. With nothing given the
    // update is skipped, as it would have no column to set.
    const given = Object.values(fields).some((value) => value !== undefined);
    if (given) {
      // A document that only moves keeps its place in the order of last changes.
      const changed = name === undefined ? {} : { updated_at: sql`now()` };
      await db.run(
        sql`update documents set ${assignments({ ...fields, ...changed })} where id = ${id}`,
      );
    }
    // One announcement even when text and place change together: PLACE then stands for both.
    // Keeping a version alone announces nothing.
    if (rewritten || given) announce('documents', given ? 'PLACE' : 'UPDATE', [id]);
    // The answer leaves out the text, which the caller has just sent.
    return db.one<Document>(
      sql`select ${lightDocument} from ${withFolder('documents')} where documents.id = ${id}`,
    );
  },
});

/** Puts lines of Markdown under what a document says by then, whoever writes in it meanwhile. */
export const addToDocument = serverFunction({
  name: 'add-to-document',
  input: z.object({ id: itemId, markdown: documentText.pipe(z.string().trim().min(1)) }),
  right: ({ id }) => canOpen('write', 'documents', id),
  async run({ db, services, user, input: { id, markdown }, announce }) {
    // The lock holds until the transaction ends. Without it two additions at once would start from
    // the same text, and the second would wipe out the lines of the first.
    const { content } = await db.one<Pick<Document, 'content'>>(
      sql`select content from documents where id = ${id} for update`,
    );
    // The lines are trimmed and not empty by now, because the input refuses Markdown that is
    // nothing but blanks.
    const written = withLines(content, markdown, { isOwn: isStoredHere(services.settings) });
    await writeContent(db, id, written, user.id);
    announce('documents', 'UPDATE', [id]);
    return documentOf(db, id);
  },
});

export const deleteDocument = serverFunction({
  name: 'delete-document',
  method: 'DELETE',
  input: z.object({ id: itemId }),
  // Asks for more than canOpen does: a receiver with an edit share may change the text but is
  // refused here.
  right: ({ id }) => canWith('write', 'documents', id),
  async run({ db, user, input: { id }, announce }) {
    // Several ids may come back, since what lies under a document goes with it. Things of other
    // tables that were filed there are announced below as changed and not as deleted.
    const gone = await putInTrash(db, id, user.id);
    announce('documents', 'DELETE', gone);
    for (const [table, rows] of await contentsOf(db, gone)) announce(table, 'UPDATE', rows);
  },
});

export const getDocumentReferences = serverFunction({
  name: 'get-document-references',
  input: inWorkspace,
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  async run({ db, workspaceId }) {
    // Distinct makes a target appear once however many documents point to it. The join leaves out
    // documents in the trash, whose references stay stored.
    const rows = await db.many<{ kind: string; targets: string[] }>(sql`
      select kind, json_agg(distinct target) as targets
      from document_references join documents on documents.id = document_id
      where workspace_id = ${workspaceId} and deleted_at is null
      group by kind`);
    // A kind without rows has no key here, hence the empty lists below. The answer carries them
    // beside its success flag and not under data.
    const targets = Object.fromEntries(rows.map((row) => [row.kind, row.targets]));
    return topLevel({
      docIds: targets.document ?? [],
      canvasIds: targets.canvas ?? [],
      recapIds: targets.recap ?? [],
      fileIds: targets.file ?? [],
      urls: targets.url ?? [],
    });
  },
});

/**
 * A piece of SQL to stand after "from", with its conditions included, so a caller can add grouping
 * or order but no second "where". Entities that were deleted do not count, although their filing
 * is still there.
 */
const entitiesOf = (documentId: number) => sql`
  document_entities join knowledge_entities entity on entity.id = entity_id
  where document_id = ${documentId} and entity.deleted_at is null`;

/** The people, projects… that a document is filed under. */
export const getAssociatedInstances = serverFunction({
  name: 'get-associated-instances',
  method: 'GET',
  input: z.object({ document_id: itemId }),
  right: ({ document_id }) => canOpen('read', 'documents', document_id),
  run: ({ db, input }) =>
    db.many(sql`
      select entity.id, canonical_name, type from ${entitiesOf(input.document_id)}
      order by canonical_name`),
});

/** Of which kinds those are. */
export const getAssociatedClasses = serverFunction({
  name: 'get-associated-classes',
  method: 'GET',
  input: z.object({ document_id: itemId }),
  right: ({ document_id }) => canOpen('read', 'documents', document_id),
  run: ({ db, input }) =>
    db.many(sql`
      select type, count(*) as count from ${entitiesOf(input.document_id)}
      group by type order by type`),
});

export const placeSharedDocument = serverFunction({
  name: 'manage-document-collaborators',
  input: inWorkspace.extend({
    action: z.literal('set_placement'),
    document_id: itemId,
    parent_document_id: folderId.default(null),
    order: z.number().default(0),
  }),
  // Only the right to read the receiver's own workspace is asked here, as the owner's tree stays
  // as it is. Whether the document reached this person at all is settled by place, which answers
  // 404 if it did not.
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, services, user, workspaceId, input, afterCommit }) {
    const thing = await thingOf(db, 'document', `${input.document_id}`);
    await place(db, user.id, thing, { ...input, workspaceId });
    // The news goes out once the place is stored, so whoever reloads on hearing it finds the new
    // one.
    afterCommit(() => announcePlaced(services, thing, workspaceId));
  },
});

/**
 * Compares hashes made by the same md5 in the database as the content_hash that documentOf hands
 * out. The row stays locked until the transaction ends, so nobody can write between this check and
 * the save that follows it.
 */
async function requireUnchanged(db: Database, id: number, base: string): Promise<void> {
  const now = await db.one<{ hash: string }>(
    sql`select md5(content) as hash from documents where id = ${id} for update`,
  );
  if (now.hash !== base) refuse(409, 'Alguien más escribió en este documento.', 'text_changed');
}

/**
 * Adds to the light columns of the lists the full text and its hash. Both come from one statement,
 * so the hash belongs to exactly this text.
 */
function documentOf(db: Database, id: number): Promise<Document> {
  return db.one(sql`
    select ${lightDocument}, documents.content, md5(documents.content) as content_hash from ${withFolder('documents')}
    where documents.id = ${id}`);
}
