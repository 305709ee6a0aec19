import { useEffect } from 'react';
import { markVisited, registrarOrigenUnaVez, registrarPlataformaDiaria } from '../../acquisition';

/** Tells the backend where the user came from and on what the product is used. */
export function useAcquisition(token: string | null, userId: string | undefined) {
  useEffect(() => {
    if (userId) markVisited();
  }, [userId]);

  useEffect(() => {
    if (!token || !userId) return;
    registrarPlataformaDiaria(token, userId);
    registrarOrigenUnaVez(token, userId);
  }, [token, userId]);
}
