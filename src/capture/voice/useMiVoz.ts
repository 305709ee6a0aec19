import { useEffect, useState, useSyncExternalStore } from 'react';
import { createMiVoz } from './createMiVoz';
import { ENROLLMENT_SENTENCES } from './sentences';

interface MiVozOptions {
  getToken: () => Promise<string | null> | string | null;
}

/** The person's own voice: what is known of it, and how it is enrolled. */
export function useMiVoz({ getToken }: MiVozOptions) {
  const [miVoz] = useState(() => createMiVoz(getToken));
  const state = useSyncExternalStore(miVoz.subscribe, miVoz.getState);
  useEffect(() => miVoz.open(), [miVoz]);
  const { empezar, alternar, cancelar, borrar, volver, recargar, setIdioma } = miVoz;
  const [huella = null] = [...state.huellas].sort((a, b) =>
    (b.updated_at ?? '').localeCompare(a.updated_at ?? ''),
  );
  return {
    ...state,
    huella,
    vector: huella?.embedding ?? null,
    frases: ENROLLMENT_SENTENCES[state.idioma],
    empezar,
    alternar,
    cancelar,
    borrar,
    volver,
    recargar,
    setIdioma,
  };
}
