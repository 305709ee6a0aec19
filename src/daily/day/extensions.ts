import { createContext, useContext } from 'react';

/** What the frame of a day shows of what else can be done with it. Whoever does that provides it. */

export interface Cierre {
  /** Opens the review that closes a day. */
  cerrarDia: (date: string) => void;
  /** Asks, and then opens a closed day again. */
  reabrirDia: (date: string) => void;
}

export const CierreContext = createContext<Cierre | null>(null);
export const useCierre = () => useContext(CierreContext);

/** The offer to put a day's note in order, or to take that back. */
export interface SugerenciaOrden {
  date: string;
  estado: 'idle' | 'ordenando' | 'hecho';
  /** The note looks as if it needed it. */
  destacada?: boolean;
  /** It has just been put in order. */
  reciente?: boolean;
}

/** A note written anew, to be accepted or not. Its day shows it in place of the editor. */
export interface Refactor {
  date: string;
  isStreaming: boolean;
  streamedMarkdown: string;
}

export interface Orden {
  sugerencia: SugerenciaOrden | null;
  ordenarNota: (date: string) => void;
  deshacerOrden: () => void;
  descartarOrden: (date: string) => void;
  /** Writes the whole note anew, for the person to look at first. */
  refactorizar: (date: string) => void;
  refactor: Refactor | null;
  aceptarRefactor: () => void;
  descartarRefactor: () => void;
}

export const OrdenContext = createContext<Orden | null>(null);
export const useOrden = () => useContext(OrdenContext);
