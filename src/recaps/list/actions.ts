import type { Meeting } from '../../records/meeting';
import type { Ancla } from '../../ui/kit';
import type { RecapDay } from './groups';

/** What a row does. It seldom changes, so that rows are drawn again only when they must. */
export interface RecapRowActions {
  abrir: (recap: Meeting) => void;
  /** In or out of the recaps that are chosen together. */
  marcar: (recap: Meeting) => void;
  menu: (recap: Meeting, ancla: Ancla) => void;
}

export interface RecapListActions {
  limpiarFaceta: () => void;
  limpiarMarcados: () => void;
  /** Both are missing where the person may do that with none of them. */
  eliminarMarcados?: (() => void) | undefined;
  fundir?: ((ids: number[]) => void) | undefined;
  abrirDia?: (day: RecapDay) => void;
  irAlCalendario: (date: string) => void;
}
