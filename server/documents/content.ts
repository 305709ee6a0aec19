import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { REFERENCES } from '../limits';
import { refuse } from '../refusal';
import { noteFilesIn, noteGoneFiles } from '../storage/named';
import { assetPathsIn } from '../storage/names';
import { referencesIn } from './references';
import { keepReplaced, keepVersion, type WrittenText } from './versions';
import { noteWriter } from './writers';

/**
 * Stores the text of a document, the one way to do it: the replaced text stays among the versions
 * where it is worth it, and what the new one points to is noted. Answers whether anything changed.
 */
export async function writeContent(
  db: Database,
  documentId: number,
  content: string,
  by: string | null,
  isShared = false,
): Promise<boolean> {
  const isChanged = await writeWords(db, documentId, content, by, isShared);
  if (!isChanged) return false;
  await noteReferences(db, documentId, content, by);
  // Of what is edited together each letter says who wrote it.
  if (by && !isShared) await noteWriter(db, documentId, by);
  return true;
}

/** The same where nothing but words has changed: the text points to what it pointed to. */
export async function writeWords(
  db: Database,
  documentId: number,
  content: string,
  by: string | null,
  isShared = false,
): Promise<boolean> {
  const before = await db.one<WrittenText>(sql`
    select content, content_saved_at as saved_at, content_saved_by as saved_by
    from documents where id = ${documentId} for update`);
  if (before.content === content) return false;

  await keepVersion(db, documentId, before, { content, by, isShared });
  await db.run(sql`
    update documents
    set content = ${content}, content_saved_at = now(), content_saved_by = ${by}, updated_at = now()
    where id = ${documentId}`);
  return true;
}

export async function noteReferences(
  db: Database,
  documentId: number,
  content: string,
  by: string | null,
): Promise<void> {
  const found = referencesIn(content);
  if (found.length > REFERENCES) refuse(413, 'Son demasiadas imágenes y enlaces para un texto.');
  await noteFiles(db, documentId, { content, found }, by);
  await noteGoneFiles(db, { type: 'document', id: documentId }, addressesIn(found));
  const references = json(found);
  await db.run(sql`
    with found as (
      select kind, target from jsonb_to_recordset(${references}) as found (kind text, target text)),
    gone as (
      delete from document_references
      where document_id = ${documentId} and (kind, target) not in (select kind, target from found))
    insert into document_references (document_id, kind, target)
    select ${documentId}, kind, target from found on conflict do nothing`);
}

/** Keeps a text among the versions that a document had on the screen, and may never have been stored. */
export async function keepShownText(
  db: Database,
  documentId: number,
  content: string,
  by: string,
): Promise<void> {
  if (!content.trim()) return;
  await noteFiles(db, documentId, { content, found: referencesIn(content) }, by);
  await keepReplaced(db, documentId, { content, saved_at: new Date().toISOString() });
}

function noteFiles(
  db: Database,
  documentId: number,
  { content, found }: { content: string; found: ReturnType<typeof referencesIn> },
  by: string | null,
): Promise<void> {
  const files = { shown: addressesIn(found), written: assetPathsIn(content) };
  return noteFilesIn(db, { type: 'document', id: documentId }, by, files);
}

const addressesIn = (references: ReturnType<typeof referencesIn>) =>
  references.flatMap(({ kind, target }) => (kind === 'url' ? target : []));
