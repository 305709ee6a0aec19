import type { RowId } from '../../backend/events';
import type { ClaseDeCosa } from './things';

/**
 * Asks from outside of the page to open something: a widget, a link that opens the phone app, a quick
 * action of the home screen, a tapped notice.
 */
export type IntencionDeNavegacion =
  /** From a link, what records or writes waits for a tap: any page can hold a link. */
  | { action: AccionRapida; desdeEnlace?: true }
  | { snooze: string; texto?: string }
  | {
      tab: Pestana;
      ws?: string | null;
      date?: string;
      filtro?: Filtro;
      open?: { kind: ClaseAbierta; id: string };
    }
  | { digest: { id: string; ws: string | null } }
  | { reconectar: string; ws: string | null }
  | { entidad: string; ws: string | null };

export const ACCIONES_RAPIDAS = ['photo-doc', 'recap', 'new-task', 'dictado'] as const;
export type AccionRapida = (typeof ACCIONES_RAPIDAS)[number];
export type Pestana = 'daily' | 'tasks' | 'docs' | 'momentum' | 'calendar';
export type Filtro = 'recap' | 'canvas' | 'file' | 'clip';
export type ClaseAbierta = Exclude<ClaseDeCosa, 'entidad' | 'workstream'>;

type Oyente = (intent: IntencionDeNavegacion) => void;
const oyentes = new Set<Oyente>();
let pendiente: IntencionDeNavegacion | null = null;

/** Whoever hears it takes it; until then the last one stays. */
export function publicarIntencion(intent: IntencionDeNavegacion | null): void {
  if (!intent) return;
  pendiente = intent;
  for (const oyente of [...oyentes]) {
    try {
      oyente(intent);
    } catch (error) {
      console.error('[intents]', error);
    }
  }
}

export function suscribirIntenciones(oyente: Oyente): () => void {
  oyentes.add(oyente);
  return () => void oyentes.delete(oyente);
}

/** The last one published, once. */
export function tomarIntencionPendiente(): IntencionDeNavegacion | null {
  const intent = pendiente;
  pendiente = null;
  return intent;
}

export const accionRapida = (text: string | null | undefined): AccionRapida | undefined =>
  ACCIONES_RAPIDAS.find((action) => action === text?.toLowerCase());

const POSTPONE = 'posponer:';

/** Takes the text of a home-screen quick action; answers whether it is one. */
export function ejecutarAccionRapida(text: string | null | undefined): boolean {
  const action = ACCIONES_RAPIDAS.find((known) => known === text);
  const id = text?.startsWith(POSTPONE) ? text.slice(POSTPONE.length) : '';
  if (action) publicarIntencion({ action });
  else if (id) publicarIntencion({ snooze: id });
  return Boolean(action || id);
}

/** Whether something that is to be opened isn't in a list that is there. */
export const faltaEnLista = (
  id: RowId | null | undefined,
  list: readonly { id: RowId }[],
): boolean =>
  Boolean(id) && list.length > 0 && !list.some((entry) => String(entry.id) === String(id));
