import type { Seccion } from '../types';
import { eventosDeNavegacion } from './events';
import {
  claveDeItem,
  type EstadoDeNavegacion,
  escribirNavegacion,
  hayEstadoDeNavegacion,
  type ItemDeNavegacion,
  leerNavegacion,
  mismaNavegacion,
} from './state';

/** An item opened this soon after its section belongs to the same step. */
export const ONE_STEP_MS = 1_500;
const ITEM_ARRIVES_WITHIN_MS = 25_000;
const SECTION_ARRIVES_WITHIN_MS = 4_000;

/** While the screen is on its way to a state, the address already tells it and stays. */
export interface GuardiaDeLlegada {
  seccion: Seccion;
  item: ItemDeNavegacion | null;
  llego: boolean;
  hasta: number;
}

export function guardiaDeLlegada({ seccion, item }: EstadoDeNavegacion): GuardiaDeLlegada {
  const within = item ? ITEM_ARRIVES_WITHIN_MS : SECTION_ARRIVES_WITHIN_MS;
  return { seccion, item, llego: false, hasta: Date.now() + within };
}

/** An entry for the browser's history. */
export interface Escritura {
  query: string;
  /** Takes the place of the current entry. */
  replace: boolean;
}

/** Keeps the address and the screen in step, whichever of them moves. Begins with the page's query. */
export function seguirDireccion(inicial: string) {
  let guardia = hayEstadoDeNavegacion(inicial) ? guardiaDeLlegada(leerNavegacion(inicial)) : null;
  let soloSeccion: { seccion: Seccion; t: number } | null = null;
  /** When the person came into this workspace, until they have gone on in it. */
  let otroEspacio: number | null = null;
  /** The query as it was last read or written here. */
  let conocida = inicial;

  const enCamino = () => (guardia && Date.now() < guardia.hasta ? guardia : null);

  /** What the state means for a screen on its way: wait, arrived, or gone elsewhere. */
  function llegada(estado: EstadoDeNavegacion): 'espera' | 'llega' | 'libre' {
    const camino = enCamino();
    if (!camino) return 'libre';
    if (estado.seccion !== camino.seccion) {
      if (!camino.llego) return 'espera';
      guardia = null;
      return 'libre';
    }
    camino.llego = true;
    const opened = !camino.item || claveDeItem(camino.item) === claveDeItem(estado.item);
    return opened ? 'llega' : 'espera';
  }

  return {
    llegando: () => enCamino() !== null,

    /** Must be told of every change of the query that the screen makes besides `escribir`. */
    conocer(query: string) {
      conocida = query;
    },

    /** The screen shows another state: the entries that follow from it. */
    escribir(estado: EstadoDeNavegacion, actual: string, recapPendiente = false): Escritura[] {
      const direccion = leerNavegacion(actual);
      if (mismaNavegacion(estado, direccion)) {
        guardia = null;
        return [];
      }
      const paso = llegada(estado);
      const query = escribirNavegacion(estado, actual);
      if (paso === 'espera' || query === actual) return [];

      const { seccion, item } = estado;
      const t = Date.now();
      const justNow = (then: number) => t - then < ONE_STEP_MS;
      const completes =
        (otroEspacio !== null && justNow(otroEspacio)) ||
        (item !== null &&
          direccion.item === null &&
          direccion.seccion === seccion &&
          soloSeccion?.seccion === seccion &&
          justNow(soloSeccion.t));
      otroEspacio = null;
      const replace = paso === 'llega' || completes;
      const antes = replace ? null : entradaIntermedia(estado, direccion, recapPendiente);
      soloSeccion = item || paso === 'llega' ? null : { seccion, t };
      conocida = query;
      return [
        ...(antes ? [{ query: escribirNavegacion(antes, actual), replace: false }] : []),
        { query, replace },
      ];
    },

    /** The person has gone to another workspace: a step of its own, though the address be the same. */
    empezar(estado: EstadoDeNavegacion, actual: string): Escritura {
      guardia = null;
      otroEspacio = Date.now();
      soloSeccion = { seccion: estado.seccion, t: otroEspacio };
      conocida = escribirNavegacion(estado, actual);
      return { query: conocida, replace: false };
    },

    /** The address has changed: the events that lead the screen there. */
    leer(actual: string, estado: EstadoDeNavegacion) {
      if (actual === conocida) return [];
      conocida = actual;
      const destino = leerNavegacion(actual);
      if (mismaNavegacion(destino, estado)) return [];
      // Within a section there is only the item to wait for, which may be gone: who moves on, moves on.
      const llego = destino.seccion === estado.seccion;
      guardia = { ...guardiaDeLlegada(destino), llego };
      return eventosDeNavegacion(destino, estado);
    },
  };
}

/** Coming back to a recap that was left open, Back first leads to the list of recaps. */
export function entradaIntermedia(
  { seccion, item }: EstadoDeNavegacion,
  direccion: EstadoDeNavegacion,
  recapPendiente: boolean,
): EstadoDeNavegacion | null {
  if (recapPendiente || item?.tipo !== 'recap' || direccion.seccion === seccion) return null;
  return { seccion, sub: null, item: null };
}
