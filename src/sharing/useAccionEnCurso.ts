import { useState } from 'react';
import { traducir } from '../i18n';
import { textoDeError } from '../ui/textoDeError';

/** The one action that runs in a list, and what was done there. */
export function useAccionEnCurso(setError: (message: string) => void) {
  const [ocupado, setOcupado] = useState<string | null>(null);
  const [hecho, setHecho] = useState<Readonly<Record<string, string>>>({});

  async function correr(clave: string, accion: () => Promise<unknown>, rotulo?: string) {
    setOcupado(clave);
    setError('');
    try {
      await accion();
      if (rotulo) setHecho((done) => ({ ...done, [clave]: rotulo }));
    } catch (error) {
      setError(textoDeError(error, traducir('No se pudo.')));
    }
    setOcupado(null);
  }
  return { ocupado, hecho, correr };
}
