import { uploadWorkspaceFile } from '../../../backend/assets';
import { saveWebClip } from '../../../backend/calls/clips';
import { createDocumentRequest, updateDocumentRequest } from '../../../backend/calls/documents';
import type { RowId } from '../../../backend/events';
import { newUuid } from '../../../platform/uuid';
import { bloquesDeMarkdown } from '../../../records/markdown';
import { conIds } from '../../../records/richContent';
import { archivoDe, type Captura } from './captura';
import type { DestinoDeCaptura } from './destinos';

interface Pedido {
  captura: Captura;
  workspaceId: string;
  titulo: string;
  /** What is written in the picture. */
  texto: string;
  token: string | null;
}

/** Keeps a screenshot, always the whole picture, and answers the id of what holds it. */
export const GUARDAR: Record<DestinoDeCaptura, (pedido: Pedido) => Promise<RowId>> = {
  async archivo(pedido) {
    return (await upload(pedido)).id;
  },

  async documento(pedido) {
    const { workspaceId, titulo, texto, token, captura } = pedido;
    const created = await createDocumentRequest(workspaceId, titulo, '[]', token);
    if (!created?.id) throw new Error(NOT_SAVED);
    const { file_url: url } = await upload(pedido, created.id);
    const written = conIds(bloquesDeMarkdown(texto), newUuid);
    const content = JSON.stringify([imageBlock(url, captura.nombre), ...written]);
    const saved = await updateDocumentRequest(workspaceId, created.id, { content }, token);
    if (!saved) throw new Error(NOT_SAVED);
    return created.id;
  },

  async clip(pedido) {
    const { workspaceId, titulo, texto, token } = pedido;
    const { file_url } = await upload(pedido);
    const clip = {
      source: 'captura',
      title: titulo,
      content_md: texto || null,
      clip_mode: 'article',
      ...(file_url && { image_url: file_url }),
    } as const;
    const saved = await saveWebClip(workspaceId, clip, token);
    if (!saved?.id) throw new Error(NOT_SAVED);
    return saved.id;
  },
};

/** For the log: the person reads the ordinary sentence. */
const NOT_SAVED = 'NOT_SAVED';

async function upload({ captura, workspaceId, token }: Pedido, documentId?: number) {
  const file = await uploadWorkspaceFile(workspaceId, archivoDe(captura), token, documentId);
  if (!file?.id) throw new Error(NOT_SAVED);
  return file;
}

const imageBlock = (url: string, caption: string) => ({
  id: newUuid(),
  type: 'image',
  props: { url, caption, textAlignment: 'left', previewWidth: 512 },
  children: [],
});
