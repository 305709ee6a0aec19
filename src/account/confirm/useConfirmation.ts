import { useEffect, useState } from 'react';
import { useNavigate } from 'react-router';
import { trackFunnelEvent } from '../../backend/analytics';
import { useAuth } from '../../backend/session';
import { desktopSessionUrl, isDesktopHandoff } from '../../backend/signIn/desktopApp';
import { tomarRedireccionPostLogin } from '../../platform/postAuthRedirect';
import { leaveForDesktopApp } from '../desktopHandOver';
import { conDestino, secondFactorStep, WORKSPACE } from '../destination';
import { avisarAlta } from '../pendingSignup';

/** Where a confirmed person goes on: the desktop app, a page of this site, or the sign-in. */
export type Ending =
  | { kind: 'app'; url: string }
  | { kind: 'destino'; destino: string }
  | { kind: 'ingreso'; destino: string | null };

/** Confirms an address and leads the person on; the page shows `ending` meanwhile. */
export function useConfirmation() {
  const { confirmEmail, handleOAuthCallback, setError } = useAuth();
  const navigate = useNavigate();
  const [ending, setEnding] = useState<Ending | null>(null);

  useEffect(() => {
    if (!ending || ending.kind === 'app') return;
    const signedIn = ending.kind === 'destino';
    const timer = setTimeout(
      () => navigate(ending.destino ?? '/login', { replace: signedIn }),
      signedIn ? 1_500 : 2_000,
    );
    return () => clearTimeout(timer);
  }, [ending, navigate]);

  async function confirm(email: string, code: string, fromLink: boolean): Promise<boolean> {
    avisarAlta('confirmando', email);
    const { success, sesion } = await confirmEmail(email, code);
    avisarAlta(success ? 'confirmado' : 'fallo', email);
    if (!success) return false;
    trackFunnelEvent('email_confirmed', { desde_link: fromLink });

    if (sesion && isDesktopHandoff(location.search)) {
      const url = desktopSessionUrl(sesion);
      setEnding({ kind: 'app', url });
      leaveForDesktopApp(url);
      return true;
    }

    const destino = tomarRedireccionPostLogin();
    if (sesion) {
      const result = await handleOAuthCallback(sesion.access_token, sesion.refresh_token);
      if (result.mfaRequired && result.ticket) {
        const { to, options } = secondFactorStep(result.ticket, destino);
        navigate(to, options);
        return true;
      }
      if (result.success) {
        setEnding({ kind: 'destino', destino: destino ?? WORKSPACE });
        return true;
      }
      setError(null);
    }

    setEnding({ kind: 'ingreso', destino });
    return true;
  }

  return { ending, confirm };
}

/** The sign-in page with the way back that a sign-up in this browser had asked for. */
export const ingresoConDestino = () => conDestino('/login', tomarRedireccionPostLogin());
