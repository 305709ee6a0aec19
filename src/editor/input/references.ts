import { isRecord } from '../../records/isRecord';
import type { Bloque } from '../../records/richContent';
import type { RichEditor } from '../schema';
import { REFERENCES, type ReferenceKind } from '../schema/references';
import { lookUpReference } from '../schema/refRegistry';

/** What the application's lists put into a drag, each as JSON under a type of its own. */
export interface RefDragPayload {
  'application/qv-docref': { docId: string; title: string };
  'application/qv-canvasref': { canvasId: string; title: string };
  'application/qv-recapref': { recapId: string; title: string };
  'application/qv-file': { fileId: string; url: string; name: string; mime: string };
}

type DragType = keyof RefDragPayload;

/** In the order in which they count, with the name that a failure is logged under. */
const DROPPED: Record<DragType, { log: string; block: (data: Record<string, unknown>) => Bloque }> =
  {
    'application/qv-file': { log: '[fileDrop]', block: fileBlock },
    'application/qv-docref': { log: '[docDrop]', block: (data) => reference('doc', data) },
    'application/qv-canvasref': { log: '[canvasDrop]', block: (data) => reference('canvas', data) },
    'application/qv-recapref': { log: '[recapDrop]', block: (data) => reference('recap', data) },
  };

export const REF_DRAG_TYPES = Object.keys(DROPPED) as DragType[];

/** The block for a dragged reference: null for any other drag, and for one that can't be read. */
export function droppedReference(transfer: DataTransfer): Bloque | null {
  const type = REF_DRAG_TYPES.find((candidate) => transfer.types.includes(candidate));
  if (!type) return null;
  const { log, block } = DROPPED[type];
  try {
    const data: unknown = JSON.parse(transfer.getData(type));
    if (!isRecord(data)) throw new Error('no object');
    return block(data);
  } catch (error) {
    console.error(log, error);
    return null;
  }
}

const text = (value: unknown) => String(value ?? '');

function fileBlock({ fileId, url, name, mime }: Record<string, unknown>): Bloque {
  const file = { fileId: text(fileId), url: text(url), name: text(name), mime: text(mime) };
  return isImageUpload(file.mime, file.name) ? imageBlock(file) : chipLine(file);
}

export const imageBlock = ({ url, name }: { url: string; name: string }): Bloque => ({
  type: 'image',
  props: { url, caption: '', name: name || 'Imagen', showPreview: true },
});

export const chipLine = (file: RefDragPayload['application/qv-file']): Bloque => ({
  type: 'paragraph',
  content: [{ type: 'fileref', props: { ...file, name: file.name || 'Archivo' } }],
});

function reference(kind: ReferenceKind, data: Record<string, unknown>): Bloque {
  const { idProp, label } = REFERENCES[kind];
  return {
    type: 'paragraph',
    content: [chip(kind, text(data[idProp]), text(data.title) || label())],
  };
}

const chip = (kind: ReferenceKind, id: string, title: string) => ({
  type: `${kind}ref` as const,
  props: { [REFERENCES[kind].idProp]: id, title },
});

type InlineContent = Parameters<RichEditor['insertInlineContent']>[0];

/** The item of this workspace whose address somebody copied, such as from the browser's address bar. */
export function referenceInAddress(copied: string): InlineContent | null {
  const address = URL.canParse(copied.trim()) ? new URL(copied.trim()) : null;
  if (address?.origin !== location.origin || address.pathname !== '/workspace') return null;
  for (const kind of ['recap', 'doc', 'canvas'] as const) {
    const id = address.searchParams.get(kind) ?? '';
    const { name } = lookUpReference(kind, id);
    if (name) return [chip(kind, id, name), ' '] as InlineContent;
  }
  return null;
}

const IMAGE_NAME = /\.(?:png|jpe?g|gif|webp|svg|avif|bmp|ico|tiff?)$/i;

export const isImageUpload = (type: string, name: string): boolean =>
  /^image\//i.test(type) || IMAGE_NAME.test(name);
