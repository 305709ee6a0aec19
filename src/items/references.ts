import { traducir } from '../i18n';
import type { Canvas, CanvasRef } from '../records/canvas';
import type { Document, DocumentFile } from '../records/document';
import type { Meeting } from '../records/meeting';
import type { DraggedConcept } from '../ui/drag';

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
      concept: { tipo: 'archivo', id, titulo: name },
      data: { 'application/qv-file': { fileId: String(id ?? ''), url, name, mime } },
      canvas: { refType: 'file', id: id ? String(id) : url, title: name, url, mime },
    };
  }
  const { tipo, ref, label } = KINDS[type];
  const title = record.name || label();
  return {
    concept: { tipo, id, titulo: title },
    data: { [`application/qv-${ref}ref`]: { [`${ref}Id`]: String(id), title } },
    canvas: { refType: type, id, title },
  };
}

const KINDS = {
  document: { tipo: 'documento', ref: 'doc', label: () => traducir('Documento') },
  canvas: { tipo: 'canvas', ref: 'canvas', label: () => 'Canvas' },
  recap: { tipo: 'recap', ref: 'recap', label: () => 'Recap' },
};
