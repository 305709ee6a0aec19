import { rowIdOf } from '../backend/events';
import { sendWindowEvent } from '../backend/windowEvents';
import { fechaCorta, traducir } from '../i18n';
import { isoDay } from '../records/days';
import { esProvisoria, type ScreenTask } from '../records/task';

type Destino = { kind: 'recap'; id: number | string } | { kind: 'daily'; date: string };

/** Where a task came from. */
export type TaskSource = {
  tipo: string;
  etiqueta: string;
  /** A day, or the name of a meeting. */
  detalle: string | null;
  destino: Destino | null;
};

const ETIQUETAS_DE_ORIGEN: Record<string, string> = {
  whatsapp: 'WhatsApp',
  telegram: 'Telegram',
  clickup: 'ClickUp',
  jira: 'Jira',
  mcp: traducir('Asistente (MCP)'),
  board: traducir('Tablero compartido'),
};

export function origenDeTarea(task: ScreenTask): TaskSource {
  const { source_type: tipo = '', source_meeting_id, source_id, source_meeting_name } = task;
  // What lies in another workspace can't be opened from here.
  const isReachable = !task.sharedViaPerson;
  if (esProvisoria(task)) return diario(task.ghostDate, true);
  if (tipo === 'recap' || tipo === 'recap_hito' || (!tipo && source_meeting_id)) {
    const id = source_meeting_id ?? source_id;
    return {
      tipo: 'recap',
      etiqueta: traducir('Recap'),
      detalle: source_meeting_name ?? null,
      destino: id && isReachable ? { kind: 'recap', id: rowIdOf(id) } : null,
    };
  }
  const created = task.created_at ? isoDay(new Date(task.created_at)) : null;
  if (tipo === 'daily_note') return diario(task.source_date?.slice(0, 10), isReachable, created);
  const etiqueta = Object.hasOwn(ETIQUETAS_DE_ORIGEN, tipo) ? ETIQUETAS_DE_ORIGEN[tipo] : null;
  return {
    tipo: etiqueta ? tipo : 'manual',
    etiqueta: etiqueta ?? traducir('Manual'),
    detalle: created,
    destino: null,
  };
}

const diario = (
  date: string | null | undefined,
  isReachable: boolean,
  detalle: string | null = null,
): TaskSource => ({
  tipo: 'daily_note',
  etiqueta: traducir('Diario'),
  detalle: date || detalle,
  destino: date && isReachable ? { kind: 'daily', date } : null,
});

export function abrirOrigen(destino: Destino | null | undefined): void {
  if (destino?.kind === 'recap') sendWindowEvent('qv:chat-open-recap', { id: destino.id });
  if (destino?.kind === 'daily') sendWindowEvent('qv:open-daily', { date: destino.date });
}

/** What a button says that leads there. */
export function textoDeOrigen({ etiqueta, detalle, destino }: TaskSource): string {
  const where = destino?.kind === 'daily' ? fechaCorta(destino.date) : detalle;
  return `${traducir('Ir al origen')}: ${[etiqueta, where].filter(Boolean).join(' · ')}`;
}
