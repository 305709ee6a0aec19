import { useEffect, useRef, useState } from 'react';
import { traducir } from '../i18n';
import { textoDeError } from './textoDeError';

/**
 * Runs what a dialog confirms: once at a time, and with the words of a failure. `open` is the
 * dialog's own flag; what was begun in an earlier opening says nothing in the next one.
 */
export function useConfirmacion(onConfirm: () => unknown, open: boolean, isLoading = false) {
  const [isRunning, setRunning] = useState(false);
  const [error, setError] = useState('');
  const opening = useRef(0);

  useEffect(() => {
    if (!open) return;
    return () => {
      opening.current += 1;
      setRunning(false);
      setError('');
    };
  }, [open]);

  const ocupado = isLoading || isRunning;
  const ejecutar = async () => {
    if (ocupado) return;
    const began = opening.current;
    setError('');
    setRunning(true);
    try {
      await onConfirm();
    } catch (failure) {
      console.error('[confirmacion]', failure);
      if (began === opening.current) {
        setError(textoDeError(failure, traducir('No se pudo completar. Probá de nuevo.')));
      }
    }
    if (began === opening.current) setRunning(false);
  };
  return { ocupado, error, ejecutar };
}
