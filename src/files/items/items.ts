import type { TipoDeItem } from '../../items/folder';
import type { Artifact } from '../../records/artifact';
import type { Canvas } from '../../records/canvas';
import { clipDisplayTitle, type WebClip } from '../../records/clip';
import type { Document, DocumentFile } from '../../records/document';
import type { Meeting } from '../../records/meeting';

/** A change of it is being saved. */
type Saving = { guardando?: boolean };

/** A stored file, or one that is on its way to the storage. */
export type StoredFile = DocumentFile & Saving & { subiendo?: boolean };

interface Records extends Record<TipoDeItem, object> {
  document: Document & Saving;
  canvas: Canvas & Saving;
  recap: Meeting;
  artifact: Artifact & Saving;
  clip: WebClip & Saving;
  file: StoredFile;
}

/** Anything that the workspace holds. Each kind is numbered apart. */
export type FilesItem<Type extends TipoDeItem = TipoDeItem> = {
  [Each in Type]: { type: Each; record: Records[Each] };
}[Type];

export const keyOf = ({ type, record }: FilesItem): string => `${type}:${record.id}`;

/** Empty where it has none. */
export function nameOf({ type, record }: FilesItem): string {
  if (type === 'file') return record.file_name;
  return (type === 'clip' ? clipDisplayTitle(record) : record.name) ?? '';
}

/** The document that it lies in. */
export const folderOf = ({ type, record }: FilesItem): number | null =>
  (type === 'file' || type === 'artifact' ? record.document_id : record.parent_document_id) ?? null;
