import { useSyncExternalStore } from 'react';
import { onWindowEvent } from '../../../backend/windowEvents';
import {
  askHost,
  type DesktopUpdateDetail,
  type DesktopUpdateState,
} from '../../../platform/desktopBridge';

type Fase = 'disponible' | 'bajando' | 'lista';

/** What the desktop host has told about a newer version of itself. */
export interface EstadoDeActualizacion {
  fase: Fase | null;
  version: string | null;
  /** How much of it is downloaded. */
  pct: number;
  /** Where it can be downloaded by hand. */
  url: string | null;
  /** Why it won't install by itself. */
  motivo: string | null;
  barraOculta: boolean;
}

const NOTHING: EstadoDeActualizacion = {
  fase: null,
  version: null,
  pct: 0,
  url: null,
  motivo: null,
  barraOculta: false,
};

const PHASES: Record<DesktopUpdateState['event'], Fase> = {
  'update-available': 'disponible',
  'update-downloading': 'bajando',
  'update-ready': 'lista',
};

type Listener = (estado: EstadoDeActualizacion) => void;

let estado = NOTHING;
let isListening = false;
const listeners = new Set<Listener>();

export const estadoDeActualizacion = () => estado;

export function useEstadoDeActualizacion(): EstadoDeActualizacion {
  return useSyncExternalStore(suscribirActualizacion, estadoDeActualizacion);
}

/** Tells the state at once, and again whenever it changes. Returns the function that stops. */
export function suscribirActualizacion(listener: Listener): () => void {
  listenToHost();
  listeners.add(listener);
  listener(estado);
  return () => listeners.delete(listener);
}

/** The user's menu goes on telling about the update. */
export function ocultarBarraDeActualizacion(): void {
  change({ ...estado, barraOculta: true });
}

function listenToHost() {
  if (isListening) return;
  isListening = true;
  onWindowEvent('qv-update-available', (detail) => apply('disponible', detail));
  onWindowEvent('qv-update-downloading', (detail) => apply('bajando', detail));
  onWindowEvent('qv-update-ready', (detail) => apply('lista', detail));
  // When it doesn't answer, its next event will tell.
  void askHost((host) => host.getUpdateState?.()).then((told) => {
    const fase = told && PHASES[told.event];
    if (fase) apply(fase, told.payload);
  });
}

function apply(fase: Fase, detail: DesktopUpdateDetail | null = {}) {
  const isSame =
    estado.fase !== null && detail?.version !== undefined && detail.version === estado.version;
  // What is ready isn't taken back by a notice that comes late, nor does progress go backwards.
  if (isSame && estado.fase === 'lista' && fase !== 'lista') return;
  const pct = Number(detail?.pct) || 0;
  const isFurther = isSame && estado.fase === 'bajando' && fase === 'bajando';
  change({
    ...NOTHING,
    ...detail,
    fase,
    pct: isFurther ? Math.max(pct, estado.pct) : pct,
  });
}

function change(next: EstadoDeActualizacion) {
  estado = next;
  for (const listener of [...listeners]) {
    try {
      listener(estado);
    } catch (error) {
      console.warn('[actualización] un oyente falló', error);
    }
  }
}
