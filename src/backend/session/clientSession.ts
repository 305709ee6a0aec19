import { readJson, writeJson } from '../../platform/storage';
import { isRecord } from '../../records/isRecord';
import { backendClient, CLIENT_SESSION_KEY } from '../client';
import { msUntilExpiry, storedAccessToken, storedRefreshToken } from '../tokens';

/**
 * Stands in for the refresh token in the client library's own session, so that the library can
 * never spend the real one.
 */
export const MANAGED_REFRESH_PLACEHOLDER = 'lhcwfvpdkk-hee-kjjfhlibcmi';

/** Keeps the client library's stored session, when it has one, on the application's token. */
export function syncBackendSession(token: string | null) {
  const record = storedClientSession();
  if (!record || !token) return;
  const { access_token, refresh_token } = record;
  if (access_token === token && refresh_token === MANAGED_REFRESH_PLACEHOLDER) return;

  const expiresAt = Math.floor((Date.now() + msUntilExpiry(token)) / 1000);
  writeJson(CLIENT_SESSION_KEY, {
    ...record,
    access_token: token,
    refresh_token: MANAGED_REFRESH_PLACEHOLDER,
    expires_at: expiresAt,
    expires_in: Math.max(0, expiresAt - Math.floor(Date.now() / 1000)),
  });
}

export type ClientSessionResult =
  | { ok: true }
  | { ok: false; motivo: 'sin-sesion' | 'vencida' }
  | { ok: false; motivo: 'error'; error: unknown };

/** For screens that use the client library's own session calls: gives it the user's session. */
export async function ensureBackendSession(given?: string | null): Promise<ClientSessionResult> {
  const token = given || storedAccessToken();
  if (!token || !storedRefreshToken()) return { ok: false, motivo: 'sin-sesion' };
  if (msUntilExpiry(token) === 0) return { ok: false, motivo: 'vencida' };
  if (storedClientSession()?.access_token === token) return { ok: true };

  try {
    const client = await backendClient();
    const { error } = await client.auth.setSession({
      access_token: token,
      refresh_token: MANAGED_REFRESH_PLACEHOLDER,
    });
    return error ? { ok: false, motivo: 'error', error } : { ok: true };
  } catch (error) {
    return { ok: false, motivo: 'error', error };
  }
}

function storedClientSession(): Record<string, unknown> | null {
  const record = readJson(CLIENT_SESSION_KEY);
  return isRecord(record) ? record : null;
}
