import { useEffect } from 'react';
import { noteRenewal } from '../refresh';
import { ACCESS_TOKEN_KEY } from '../tokens';
import { onWindowEvent } from '../windowEvents';
import type { SessionState } from './useSession';

/**
 * Takes the tokens that other tabs, or calls of this page, have renewed. A sign-out in another tab
 * is not followed: this one stays signed in until the server refuses its refresh.
 */
export function useRotatedTokens({ adoptToken }: SessionState) {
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
    return () => {
      window.removeEventListener('storage', followOtherTab);
      stopListening();
    };
  }, [adoptToken]);
}
