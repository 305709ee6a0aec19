import { moveWebClipToWorkspace } from '../../backend/calls/clips';
import type { Token } from '../../backend/calls/request';
import { ubicar } from '../../backend/calls/sharing';
import { notifyDataChanged } from '../../backend/dataChanged';
import { eventBus, type RowId } from '../../backend/events';
import { sendWindowEvent } from '../../backend/windowEvents';
import { type ClaseDeTarjeta, type NotificacionDeUsuario, ubicableDe } from './tarjetas';

/** Puts what a card is about into a workspace of the user. */
export async function ubicarTarjeta(
  card: NotificacionDeUsuario,
  workspaceId: string,
  token: Token,
): Promise<void> {
  const id = ubicableDe(card);
  if (id === undefined) return;
  if (card.kind === 'mailclip') await moveWebClipToWorkspace(id, workspaceId, token);
  else await ubicar(RECURSOS[card.kind] ?? 'document', id, workspaceId, token);
  refrescar(card.kind, workspaceId);
  eventBus.emit('notifications:changed', {});
}

const RECURSOS: Partial<Record<ClaseDeTarjeta, 'board' | 'meeting'>> = {
  board: 'board',
  recap: 'meeting',
};

/** Has the lists read anew that something of this kind shows in. */
export function refrescar(kind: ClaseDeTarjeta, workspaceId?: string): void {
  if (kind === 'task' || kind === 'board') eventBus.emit('tasks:updated', {});
  if (kind === 'doc') {
    eventBus.emit('workspace:documents:changed', {});
    // What lies in it comes along.
    notifyDataChanged(['meeting', 'canvas', 'clip'], workspaceId);
  }
  if (kind === 'recap') notifyDataChanged('meeting', workspaceId);
  if (kind === 'mailclip') notifyDataChanged('clip', workspaceId);
}

/** Goes to what a card is about, where it tells of something to go to. */
export function destinoDe({
  kind,
  url,
  placedIn,
  ...card
}: NotificacionDeUsuario): (() => void) | undefined {
  // A board is accepted first.
  if (kind === 'board') return undefined;
  const { document_id: documento, meeting_id: recap } = card;
  const abrir = (evento: string, id: RowId) => () =>
    // What hasn't been put into any workspace yet opens wherever the person is.
    sendWindowEvent('qv:abrir-en-workspace', { ws: placedIn?.id ?? null, evento, detail: { id } });
  if (kind === 'doc' && documento) return abrir('qv:chat-open-document', documento);
  if (kind === 'recap' && recap) return abrir('qv:chat-open-recap', recap);
  if (kind !== 'task') return url ? () => sendWindowEvent('qv:abrir-enlace', { url }) : undefined;
  const { taskId: id = null, workspaceId: ws = null } = card;
  return () =>
    sendWindowEvent('qv:abrir-en-workspace', { ws, evento: 'qv:chat-open-task', detail: { id } });
}
