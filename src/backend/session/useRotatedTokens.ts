import { useEffect } from 'react';
import { noteRenewal } from '../refresh';
import { ACCESS_TOKEN_KEY } from '../tokens';
import { onWindowEvent } from '../windowEvents';
import type { SessionState } from './useSession';

/**
 * Takes the tokens that other tabs, or calls of this page, have renewed. A sign-out in another tab
 * is not followed at once: this one stays signed in until the server refuses it.
 */
export function useRotatedTokens({ adoptToken, forget }: SessionState) {
  useEffect(() => {
    const followOtherTab = ({ key, newValue }: StorageEvent) => {
      if (key !== ACCESS_TOKEN_KEY || !newValue) return;
      noteRenewal();
      adoptToken(newValue);
    };
    window.addEventListener('storage', followOtherTab);
    const stopListening = onWindowEvent('qv:token-renovado', (token) => {
      if (token) adoptToken(token);
    });
    const stopHearingEnd = onWindowEvent('qv:sesion-terminada', forget);
    return () => {
      window.removeEventListener('storage', followOtherTab);
      stopListening();
      stopHearingEnd();
    };
  }, [adoptToken, forget]);
}
