import { useEffect } from 'react';
import { authoriseRealtime } from '../../client';
import { syncBackendSession } from '../clientSession';

/** Keeps the backend's client library on the application's own token. */
export function useClientToken(token: string | null) {
  useEffect(() => {
    if (!token) return;
    syncBackendSession(token);
    authoriseRealtime(token).catch(() => {});
  }, [token]);
}
