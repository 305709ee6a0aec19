import type { OAuthAuthorizationDetails, OAuthRedirect } from '@supabase/supabase-js';
import { useEffect, useState } from 'react';
import { trackFunnelEvent } from '../../backend/analytics';
import { backendClient } from '../../backend/client';
import { ensureBackendSession } from '../../backend/session';
import { traducir } from '../../i18n';
import { textoDeError } from '../../ui/textoDeError';

/** What an outside client asks for, and the person's answer to it. */
export function useAuthorization(authorizationId: string | null) {
  const [details, setDetails] = useState<OAuthAuthorizationDetails | null>(null);
  const [error, setError] = useState<string | null>(
    authorizationId ? null : traducir('Falta authorization_id en la URL.'),
  );
  const [busy, setBusy] = useState(false);

  useEffect(() => {
    if (!authorizationId) return;
    let current = true;
    read(authorizationId).then(
      (answer) => {
        if (!current) return;
        if (!('authorization_id' in answer)) return location.assign(answer.redirect_url);
        trackFunnelEvent('oauth_consent_view', { cliente: answer.client.name || '?' });
        setDetails(answer);
      },
      (failure) => current && setError(explain(failure)),
    );
    return () => {
      current = false;
    };
  }, [authorizationId]);

  async function decide(approve: boolean) {
    if (!details) return;
    setBusy(true);
    setError(null);
    try {
      const { redirect_url } = await answer(details.authorization_id, approve);
      trackFunnelEvent(approve ? 'oauth_approved' : 'oauth_denied', {
        cliente: details.client.name || '?',
      });
      // Busy until the browser is gone.
      location.assign(redirect_url);
    } catch (failure) {
      setError(explain(failure));
      setBusy(false);
    }
  }

  return { details, error, busy, decide };
}

const explain = (failure: unknown) =>
  textoDeError(failure, traducir('No se pudo completar. Probá de nuevo.'));

async function read(id: string): Promise<OAuthAuthorizationDetails | OAuthRedirect> {
  await ensureBackendSession();
  const { auth } = await backendClient();
  const { data, error } = await auth.oauth.getAuthorizationDetails(encodeURIComponent(id));
  if (error) throw error;
  return data;
}

async function answer(id: string, approve: boolean): Promise<OAuthRedirect> {
  const { oauth } = (await backendClient()).auth;
  const options = { skipBrowserRedirect: true };
  const { data, error } = approve
    ? await oauth.approveAuthorization(encodeURIComponent(id), options)
    : await oauth.denyAuthorization(encodeURIComponent(id), options);
  if (error) throw error;
  return data;
}
