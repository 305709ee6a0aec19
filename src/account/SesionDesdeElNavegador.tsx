import { useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { type TokenPair, useAuth } from '../backend/session';
import {
  type DesktopAuthCallback,
  hasDesktopOAuth,
  parseDesktopAuthCallback,
} from '../backend/signIn/desktopApp';
import { storedAccessToken } from '../backend/tokens';
import { useWindowEvents } from '../backend/useWindowEvents';
import { traducir } from '../i18n';
import { tomarRedireccionPostLogin } from '../platform/postAuthRedirect';
import { exchangeCode, redeemMailedHash } from './clientSignIn';
import { secondFactorStep, tomarDestinoDeProveedor, WORKSPACE } from './destination';
import { hayIngresoEmpezado, olvidarIngresoEmpezado } from './signInStart';

const ENTRY_PAGES = ['/login', '/signup', '/confirm-email'];

/** In the desktop app: completes a sign-in that the system's browser sends back by a link. */
export function SesionDesdeElNavegador() {
  const { handleOAuthCallback, setError } = useAuth();
  const navigate = useNavigate();
  const { pathname } = useLocation();
  const busy = useRef(false);

  async function receive(link: string) {
    const callback = parseDesktopAuthCallback(link);
    if (!callback || busy.current || !hasDesktopOAuth()) return;
    if (storedAccessToken() && !ENTRY_PAGES.some((page) => pathname.startsWith(page))) return;
    // A code is worth nothing but here; tokens and hashes could be somebody else's.
    if (!('code' in callback) && !hayIngresoEmpezado()) return;

    busy.current = true;
    try {
      const pair = await tokensOf(callback);
      if (!pair) throw new Error('Sin sesión');
      const result = await handleOAuthCallback(pair.access_token, pair.refresh_token);
      const destino = tomarDestinoDeProveedor() ?? tomarRedireccionPostLogin();
      if (result.mfaRequired && result.ticket) {
        const { to, options } = secondFactorStep(result.ticket, destino);
        navigate(to, options);
      } else if (result.success) {
        olvidarIngresoEmpezado();
        navigate(destino ?? WORKSPACE, { replace: true });
      }
    } catch (error) {
      console.error('[sesion-desde-el-navegador]', error);
      setError(traducir('No se pudo completar el ingreso. Probá de nuevo.'));
    } finally {
      busy.current = false;
    }
  }

  useWindowEvents({ 'qv-deep-link': (link) => void receive(link) });
  return null;
}

async function tokensOf(callback: DesktopAuthCallback): Promise<TokenPair | null> {
  if ('code' in callback) return exchangeCode(callback.code);
  if ('token_hash' in callback) return redeemMailedHash(callback);
  return callback;
}
