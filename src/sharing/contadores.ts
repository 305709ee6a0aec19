export interface ContadoresCompartidos {
  /** Boards and people that wait to be accepted. */
  porAceptar: number;
  /** Something waits, or was shared since the person last looked. */
  hayPunto: boolean;
}

/** Nothing waits until the sharing center can receive something. */
const NADA: ContadoresCompartidos = { porAceptar: 0, hayPunto: false };

export const useContadoresCompartidos = (): ContadoresCompartidos => NADA;
