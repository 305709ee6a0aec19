import { useEffect } from 'react';
import { enviarTerminosPendientes } from '../../terms';

/** Records an acceptance of the terms that was given before there was a session. */
export function usePendingTerms(token: string | null, initializing: boolean) {
  useEffect(() => {
    if (token && !initializing) enviarTerminosPendientes();
  }, [token, initializing]);
}
