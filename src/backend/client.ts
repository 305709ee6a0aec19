import type { SupabaseClient } from '@supabase/supabase-js';
import { afterWhatComesFirst } from '../platform/firstScreen';
import { removeKey } from '../platform/storage';
import { whenReachable } from '../ui/whenReachable';
import { BACKEND_URL, BUILT_IN_ANON_KEY } from './config';
import { storedAccessToken } from './tokens';

export const CLIENT_SESSION_KEY = 'qv_session';

let client: Promise<SupabaseClient> | null = null;

/**
 * The one client for realtime channels and for the sign-in steps that only the backend's own
 * library performs. The library is loaded when first asked for.
 */
export function backendClient(): Promise<SupabaseClient> {
  client ??= createBackendClient().catch((error) => {
    client = null;
    throw error;
  });
  return client;
}

async function createBackendClient(): Promise<SupabaseClient> {
  await afterWhatComesFirst();
  const { createClient } = await whenReachable(() => import('@supabase/supabase-js'));
  return createClient(BACKEND_URL, BUILT_IN_ANON_KEY, {
    auth: {
      storageKey: CLIENT_SESSION_KEY,
      persistSession: true,
      // The application renews the tokens, and reads sign-in addresses, by itself.
      autoRefreshToken: false,
      detectSessionInUrl: false,
      flowType: 'pkce',
      lock: serialLock,
    },
    realtime: { vsn: '1.0.0', accessToken: async () => storedAccessToken() },
  });
}

/** Hands a renewed token to the open channels. A client that loads later finds the stored one. */
export async function authoriseRealtime(token: string) {
  await (await client)?.realtime.setAuth(token);
}

/** Drops the client's own session on this device; the server is not told. */
export async function signOutClient() {
  removeKey(CLIENT_SESSION_KEY);
  await (await client)?.auth.signOut({ scope: 'local' });
}

let tail: Promise<unknown> = Promise.resolve();

/** Runs the client's session operations one after the other. A failed one holds up none. */
export function serialLock<Result>(
  _name: string,
  _acquireTimeout: number,
  operation: () => Promise<Result>,
): Promise<Result> {
  const result = tail.then(operation);
  tail = result.catch(() => {});
  return result;
}
