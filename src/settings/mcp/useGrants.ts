/*
 * Lists the OAuth grants of the signed-in person and revokes them through Supabase. Reading and
 * revoking both pass through `asPerson`, which first makes sure of the session and turns failures
 * into exceptions. The list lives in the query cache under one key, and `disconnect` takes each
 * client out of it once its grant is revoked.
 */
import type { AuthOAuthServerApi, OAuthGrant } from '@supabase/supabase-js';
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { backendClient } from '../../backend/client';
import { showInReading } from '../../backend/lists';
import { ensureBackendSession, useAuth } from '../../backend/session';
import { traducir } from '../../i18n';

/**
 * Reading and changing the list must use this same key, or a revoked program would stay on screen.
 */
const KEY = ['oauth grants'];

/** The programs that the person let in, and how each is shown out. */
export function useGrants() {
  const { getToken } = useAuth();
  const client = useQueryClient();
  // The client id being revoked at the moment, or null.
  const [leaving, setLeaving] = useState<string | null>(null);
  // With a stale time of zero the list is fetched again whenever the hook mounts, as programs may
  // have been connected elsewhere meanwhile.
  const list = useQuery({
    queryKey: KEY,
    staleTime: 0,
    queryFn: () => asPerson(getToken(), (oauth) => oauth.listGrants()),
  });

  /** One after the other: what failed and what comes after it stays connected. */
  async function disconnect(clientIds: readonly string[]) {
    // There is no catch, so a failure reaches the caller.
    try {
      // With a, b and c, if b fails, a is gone, and b and c remain in the list.
      for (const clientId of clientIds) {
        setLeaving(clientId);
        await asPerson(getToken(), (oauth) => oauth.revokeGrant({ clientId }));
        // Runs only after the server has agreed. The default covers a list that hasn't been read
        // yet.
        await showInReading<OAuthGrant[]>(client, KEY, (grants = []) =>
          grants.filter((grant) => grant.client.id !== clientId),
        );
      }
    } finally {
      setLeaving(null);
    }
  }
  // `grants` is empty while loading and after a failed first read as well; the query's own fields
  // tell these from having none.
  return { ...list, grants: list.data ?? [], leaving, disconnect };
}

/**
 * Unwraps Supabase's pair of data and error: the data is returned, an error is thrown, as
 * `useQuery` and `disconnect` expect.
 */
async function asPerson<Data>(
  token: string | null,
  call: (oauth: AuthOAuthServerApi) => Promise<{ data: Data; error: Error | null }>,
): Promise<NonNullable<Data>> {
  const isHere = (await ensureBackendSession(token)).ok;
  // Without a session the call isn't made, and the empty pair lets the next test handle that case.
  const { data, error } = isHere
    ? await call((await backendClient()).auth.oauth)
    : { data: null, error: null };
  // Supabase may still report a missing session after the check above; both cases get the same
  // advice to reload.
  if (!isHere || /auth session missing/i.test(error?.message ?? '')) {
    throw new Error(
      traducir('Tu sesión no llegó hasta acá. Recargá la app y volvé a abrir esta pestaña.'),
    );
  }
  if (error) throw error;
  return data as NonNullable<Data>;
}
