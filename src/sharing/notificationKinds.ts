/** Events of a person's channel that have a card of their own in the application. */
export const EVENTOS_CON_TARJETA: ReadonlySet<string> = new Set([
  'task-created',
  'doc-shared',
  'recap-shared',
  'mail-clip-received',
  'link-invite',
  'board-shared',
]);

/** What the system shows by itself where push messages arrive. */
export const AVISOS_POR_SISTEMA: ReadonlySet<string> = new Set([
  'reminder',
  'calendar_event',
  'digest',
  'integracion_caida',
  'recap_ready',
]);

export function permisoDeAvisosConcedido(): boolean {
  try {
    return Notification.permission === 'granted';
  } catch {
    return false;
  }
}
