import { newAccessToken, requestTokenRefresh } from '../refresh';
import {
  forgetSession,
  msUntilExpiry,
  sessionGeneration,
  storedAccessToken,
  storedUser,
  storedUserText,
  storeUser,
} from '../tokens';
import type { AuthUser } from './types';

export type Session = { token: string | null; user: AuthUser | null };

export const SIGNED_OUT: Session = { token: null, user: null };

/** With less time left than this, a stored token is renewed before it is used. */
export const RENEW_BELOW_MS = 600_000;

/** What the page can start with; `initializing` when the server has to be asked first. */
export function sessionAtStart(): Session & { initializing: boolean } {
  const stored = storedSession();
  if (!stored) return { ...SIGNED_OUT, initializing: false };
  if (msUntilExpiry(stored.token) > RENEW_BELOW_MS) return { ...stored, initializing: false };
  return { ...SIGNED_OUT, initializing: true };
}

/**
 * Renews the stored session. Without an answer it goes on with the old token while that lasts.
 * Null when a sign-in has taken its place in the meantime.
 */
export async function restoreSession(): Promise<Session | null> {
  const stored = storedSession();
  if (!stored) return SIGNED_OUT;

  const generation = sessionGeneration();
  const reply = await requestTokenRefresh(stored.token).catch(() => null);
  if (generation !== sessionGeneration()) return null;

  if (reply?.success) {
    if (reply.user) storeUser(reply.user);
    return { token: newAccessToken(reply), user: storedUser<AuthUser>() ?? stored.user };
  }
  if (msUntilExpiry(stored.token) > 0) return stored;
  if (reply?.status === 401) forgetSession();
  return SIGNED_OUT;
}

function storedSession(): { token: string; user: AuthUser } | null {
  const token = storedAccessToken();
  const text = storedUserText();
  if (!token || !text || text === 'undefined') return null;
  const user = storedUser<AuthUser>();
  if (!user) console.error('Error initializing auth:', 'the stored user is not readable');
  return user && { token, user };
}
