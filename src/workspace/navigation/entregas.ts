import type { Seccion } from '../types';

/** An event for a section waits here until the section is there to hear it. The newest counts. */
export function crearEntregas() {
  const present = new Set<Seccion>();
  const waiting = new Map<Seccion, () => void>();
  return {
    entregar(seccion: Seccion, send: () => void) {
      if (present.has(seccion)) send();
      else waiting.set(seccion, send);
    },
    /** Sends again, once the section is there, what it hears by itself if it is there already. */
    repetir(seccion: Seccion, send: () => void) {
      if (!present.has(seccion)) waiting.set(seccion, send);
    },
    /** Does what the section would do by itself if it were there to hear. */
    siFalta(seccion: Seccion, run: () => void) {
      if (!present.has(seccion)) run();
    },
    /** For a section's frame, once what is inside listens. Returns what to call when it leaves. */
    llega(seccion: Seccion): () => void {
      const send = waiting.get(seccion);
      waiting.delete(seccion);
      present.add(seccion);
      send?.();
      return () => {
        present.delete(seccion);
      };
    },
  };
}
