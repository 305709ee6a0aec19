import { callWithOptionalAuth } from './settledCalls';
import {
  decodeJwtPayload,
  msUntilExpiry,
  sessionGeneration,
  storedAccessToken,
  storedRefreshToken,
  storeTokens,
} from './tokens';
import { sendWindowEvent } from './windowEvents';

const CROSS_TAB_LOCK = 'qv-auth-refresh';
const REQUEST_LIMIT_MS = 60_000;

/** What a refresh came to. Readers take `jwt` before `token`. */
export type TokenRefreshReply = {
  success: boolean;
  jwt?: string;
  token?: string;
  refresh_token?: string;
  user?: { id: string; email?: string };
  error?: string;
  /** Absent when no answer came, or none was asked for. */
  status?: number;
};

let pending: { generation: number; reply: Promise<TokenRefreshReply> } | null = null;
let renewedAt = Number.NEGATIVE_INFINITY;

/** A clock that runs ahead makes every new token look expired; the schedule paces itself by this. */
export const msSinceRenewal = () => performance.now() - renewedAt;

/** The tab has got a renewed token, by its own doing or another tab's. */
export function noteRenewal() {
  renewedAt = performance.now();
}

/**
 * Asks for a new pair of tokens and stores it. All callers of a tab share one request, and tabs
 * take turns, so that no refresh token is spent twice.
 * @param fallback sent when no refresh token is stored
 */
export function requestTokenRefresh(fallback?: string | null): Promise<TokenRefreshReply> {
  const generation = sessionGeneration();
  const known = storedRefreshToken() ?? fallback;
  if (!known) return Promise.resolve({ success: false, error: 'No refresh token available' });
  if (pending?.generation === generation) return pending.reply;

  const reply = inTurn(known, () => refreshUnlessRotated(known, generation)).finally(() => {
    if (pending?.reply === reply) pending = null;
  });
  pending = { generation, reply };
  return reply;
}

let pendingAccess: Promise<string | null> | null = null;

/** For calls that met an expired token: the new one, or null. Never rejects. */
export async function refreshAccessToken(token: string): Promise<string | null> {
  const renewed = renewedSince(token) ?? (await sharedRenewal(token));
  // Another tab may have signed in as somebody else: no call of this user goes on in their name.
  return ownerOf(renewed) === ownerOf(token) ? renewed : null;
}

/** For whoever holds on to a token longer than it lasts: what the same person has by now. */
export function presentToken(token: string | null): string | null {
  const renewed = token && renewedSince(token);
  return renewed && ownerOf(renewed) === ownerOf(token) ? renewed : token;
}

/** The answer to a call can come after another call, or another tab, has renewed the token. */
function renewedSince(token: string): string | null {
  const stored = storedAccessToken();
  return stored !== token && msUntilExpiry(stored) > 0 ? stored : null;
}

function sharedRenewal(token: string): Promise<string | null> {
  pendingAccess ??= renewAndAnnounce(token).finally(() => {
    pendingAccess = null;
  });
  return pendingAccess;
}

const ownerOf = (token: string | null) => decodeJwtPayload(token)?.sub;

let isUnanswered = false;

/** Why the last call got no new token: the server was away. */
export const isRefreshUnanswered = () => isUnanswered;

async function renewAndAnnounce(token: string): Promise<string | null> {
  isUnanswered = true;
  try {
    const reply = await requestTokenRefresh(token);
    isUnanswered = !reply.success && (reply.status === undefined || reply.status >= 500);
    const renewed = reply.success ? newAccessToken(reply) : null;
    if (renewed) sendWindowEvent('qv:token-renovado', renewed);
    else if (reply.status === 401 && !storedAccessToken()) sendWindowEvent('qv:sesion-terminada');
    return renewed;
  } catch (error) {
    console.error('Token refresh failed', error);
    return null;
  }
}

export const newAccessToken = (reply: TokenRefreshReply) => reply.jwt || reply.token || null;

async function refreshUnlessRotated(known: string, generation: number): Promise<TokenRefreshReply> {
  const rotated = pairStoredInsteadOf(known);
  if (rotated) return rotated;

  const stored = storedRefreshToken();
  const sent = stored ?? known;
  const reply = await callWithOptionalAuth<TokenRefreshReply>(
    ['/auth-refresh', 'POST', { refresh_token: sent }],
    AbortSignal.timeout(REQUEST_LIMIT_MS),
  );

  // Signed out, or in as somebody else, while the request was under way.
  if (generation !== sessionGeneration()) return SESSION_CHANGED;
  if (storedRefreshToken() !== stored) return pairStoredInsteadOf(sent) ?? SESSION_CHANGED;

  const renewed = reply.success ? newAccessToken(reply) : null;
  if (!renewed) return { ...reply, success: false };
  // Stored before the next tab's turn comes, so that it finds the new pair.
  storeTokens(renewed, reply.refresh_token);
  noteRenewal();
  return reply;
}

const SESSION_CHANGED: TokenRefreshReply = { success: false, error: 'The session has changed' };

/** The pair that another tab has stored in the meantime. */
function pairStoredInsteadOf(refreshToken: string): TokenRefreshReply | null {
  const refresh = storedRefreshToken();
  const access = storedAccessToken();
  if (!refresh || !access || refresh === refreshToken) return null;
  noteRenewal();
  return { success: true, jwt: access, refresh_token: refresh };
}

async function inTurn(
  known: string,
  refresh: () => Promise<TokenRefreshReply>,
): Promise<TokenRefreshReply> {
  // Browsers offer the lock on secure addresses only.
  const locks = typeof navigator === 'undefined' ? undefined : navigator.locks;
  if (!locks) return refresh();

  return new Promise((answer, fail) => {
    const take = async (lock: Lock | null): Promise<boolean> => {
      if (!lock) return false;
      await refresh().then(answer, fail);
      // The next tab may get the lock sooner than it can read what was stored.
      await new Promise((resolve) => setTimeout(resolve, 300));
      return true;
    };
    const afterOthers = async (lock: Lock | null) => {
      await otherTabsPair(known);
      return take(lock);
    };
    locks
      .request(CROSS_TAB_LOCK, { ifAvailable: true }, take)
      .then((isDone) => isDone || locks.request(CROSS_TAB_LOCK, afterOthers))
      .catch(fail);
  });
}

/** What the tab before has stored can arrive here a moment later than the lock. */
async function otherTabsPair(known: string) {
  for (let wait = 0; wait < 500 && storedRefreshToken() === known; wait += 20) {
    await new Promise((resolve) => setTimeout(resolve, 20));
  }
}
