import { traducir } from '../i18n';
import type { Canvas, CanvasRef } from '../records/canvas';
import type { Document, DocumentFile } from '../records/document';
import type { Meeting } from '../records/meeting';
import type { DraggedConcept } from '../ui/drag';
import type { TipoDeItem } from './folder';

/** The names under which items are dragged, filed and found. */
export const CONCEPT_KIND_OF: Record<TipoDeItem, string> = {
  document: 'documento',
  recap: 'recap',
  canvas: 'canvas',
  clip: 'clip',
  file: 'archivo',
  artifact: 'artefacto',
};

/** The same by every name that a reference can have. */
export const ITEM_KIND_BY_REF: Readonly<Record<string, string>> = {
  ...CONCEPT_KIND_OF,
  doc: CONCEPT_KIND_OF.document,
  meeting: CONCEPT_KIND_OF.recap,
};

/** What texts and boards can point to. */
export type Referable =
  | { type: 'document'; record: Document }
  | { type: 'recap'; record: Meeting }
  | { type: 'canvas'; record: Canvas }
  | { type: 'file'; record: DocumentFile };

interface Reference {
  /** How the rest of the application knows it. */
  concept: Pick<DraggedConcept, 'tipo' | 'id' | 'titulo'>;
  /** What texts read of a drag, by its type. */
  data: Record<string, object>;
  canvas: CanvasRef;
}

/** An item as something that others can point to. */
export function referenceTo({ type, record }: Referable): Reference {
  const { id } = record;
  if (type === 'file') {
    const { file_name, file_url: url = '', mime_type: mime = '' } = record;
    const name = file_name || 'Archivo';
    return {
      concept: { tipo: CONCEPT_KIND_OF.file, id, titulo: name },
      data: { 'application/qv-file': { fileId: String(id ?? ''), url, name, mime } },
      canvas: { refType: 'file', id: id ? String(id) : url, title: name, url, mime },
    };
  }
  const { ref, label } = KINDS[type];
  const title = record.name || label();
  return {
    concept: { tipo: CONCEPT_KIND_OF[type], id, titulo: title },
    data: { [`application/qv-${ref}ref`]: { [`${ref}Id`]: String(id), title } },
    canvas: { refType: type, id, title },
  };
}

const KINDS = {
  document: { ref: 'doc', label: () => traducir('Documento') },
  canvas: { ref: 'canvas', label: () => 'Canvas' },
  recap: { ref: 'recap', label: () => 'Recap' },
};
