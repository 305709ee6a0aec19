import { useState } from 'react';
import { traducir } from '../i18n';
import { textoDeError } from '../ui/textoDeError';

interface Opciones {
  /** What the row says once it is done. */
  rotulo?: string;
  /** What is said of a failure that has no words of its own. */
  fallo?: string;
}

/** The one action that runs in a list, and what was done there. */
export function useAccionEnCurso(setError: (message: string) => void) {
  const [ocupado, setOcupado] = useState<string | null>(null);
  const [hecho, setHecho] = useState<Readonly<Record<string, string>>>({});

  async function correr(clave: string, accion: () => Promise<unknown>, opciones: Opciones = {}) {
    const { rotulo, fallo = traducir('No se pudo.') } = opciones;
    setOcupado(clave);
    setError('');
    try {
      await accion();
      if (rotulo) setHecho((done) => ({ ...done, [clave]: rotulo }));
    } catch (error) {
      setError(textoDeError(error, fallo));
    }
    setOcupado(null);
  }
  return { ocupado, hecho, correr };
}
