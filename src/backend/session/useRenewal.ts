import { useEffect } from 'react';
import { onPageReturn } from '../../platform/pageReturn';
import { msSinceRenewal, newAccessToken, requestTokenRefresh } from '../refresh';
import { msUntilExpiry } from '../tokens';
import { onWindowEvent } from '../windowEvents';
import { RENEW_BELOW_MS } from './restore';
import type { SessionState } from './useSession';

const AHEAD_MS = 300_000;
const FOCUS_PAUSE_MS = 2_000;
const LONGEST_TIMER_MS = 2 ** 31 - 1;

/**
 * With a clock that runs ahead even a new token looks expired. Renewals then follow each other at
 * this distance and not without end.
 */
const SMALLEST_PAUSE_MS = 60_000;

/** Renews the token five minutes before it runs out, or when the user comes back to the page. */
export function useRenewal({ token, adoptToken, forget }: SessionState) {
  useEffect(() => {
    if (!token) return;
    let renewing = false;

    async function renew(expiring: string) {
      const reply = await requestTokenRefresh(expiring).catch(() => null);
      const renewed = reply?.success ? newAccessToken(reply) : null;
      if (renewed) adoptToken(renewed);
      else if (reply?.status === 401) forget();
    }

    const timer = setTimeout(() => renew(token), msUntilRenewal(token));

    function renewOnReturn() {
      if (!token || renewing) return;
      if (msUntilExpiry(token) >= RENEW_BELOW_MS || pauseLeft() > 0) return;
      renewing = true;
      clearTimeout(timer);
      renew(token);
      setTimeout(() => {
        renewing = false;
      }, FOCUS_PAUSE_MS);
    }

    const stops = [
      onPageReturn(renewOnReturn),
      onWindowEvent('qv:sesion-rechazada', () => void renew(token)),
    ];
    return () => {
      clearTimeout(timer);
      for (const stop of stops) stop();
    };
  }, [token, adoptToken, forget]);
}

const pauseLeft = () => SMALLEST_PAUSE_MS - msSinceRenewal();

function msUntilRenewal(token: string): number {
  const due = Math.max(0, msUntilExpiry(token) - AHEAD_MS, pauseLeft());
  return Math.min(due, LONGEST_TIMER_MS);
}
