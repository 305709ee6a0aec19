import { useEffect } from 'react';
import { sessionGeneration, storedAccessToken } from '../tokens';
import { restoreSession } from './restore';
import type { SessionState } from './useSession';

const AGAIN_MS = 5_000;

/**
 * A page that opened while the server was away shows nobody signed in, but the session is still stored:
 * it goes on as soon as the server answers.
 */
export function useSessionLeft({ token, initializing, adoptToken }: SessionState) {
  useEffect(() => {
    if (initializing || token || !storedAccessToken()) return;
    const generation = sessionGeneration();
    const again = setInterval(async () => {
      const restored = await restoreSession();
      if (generation !== sessionGeneration()) clearInterval(again);
      else if (restored?.token) adoptToken(restored.token);
    }, AGAIN_MS);
    return () => clearInterval(again);
  }, [token, initializing, adoptToken]);
}
