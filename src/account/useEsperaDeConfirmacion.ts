import { useEffect, useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { useAuth } from '../backend/session';
import { hasDesktopOAuth } from '../backend/signIn/desktopApp';
import { estadoDelAlta } from '../backend/signIn/requests';
import { traducir } from '../i18n';
import { tomarRedireccionPostLogin } from '../platform/postAuthRedirect';
import {
  type ConfirmationWait,
  type EstadoDeEspera,
  waitForConfirmation,
} from './confirmationWait';
import { destinoDeConector, secondFactorStep } from './destination';
import { olvidarAltaPendiente, tomarAltaPendiente } from './pendingSignup';

export type EsperaDeConfirmacion = NonNullable<ReturnType<typeof useEsperaDeConfirmacion>>;

/**
 * The tab that signed up waits for the confirmation and then signs in with the password it still
 * remembers. Null when there is nothing to wait for.
 */
export function useEsperaDeConfirmacion(email: string | null) {
  const { login, setError } = useAuth();
  const navigate = useNavigate();
  const [alta] = useState(() => (email ? tomarAltaPendiente(email) : null));
  const [estado, setEstado] = useState<EstadoDeEspera>('esperando');
  const [aviso, setAviso] = useState<string | null>(null);
  const wait = useRef<ConfirmationWait | null>(null);

  const latest = useRef({ login, setError, navigate });
  latest.current = { login, setError, navigate };

  useEffect(() => {
    if (!alta) return;
    const running = waitForConfirmation({
      alta,
      courtesyMs: hasDesktopOAuth() ? 5_000 : 1_500,
      isConfirmed: async (userId) => (await estadoDelAlta(userId)).confirmado,
      async signIn({ email, password, destino }) {
        const result = await latest.current.login(email, password, true);
        if (!result.success && !result.mfaRequired) {
          latest.current.setError(null);
          return null;
        }
        return () => {
          olvidarAltaPendiente();
          const target = destino ?? tomarRedireccionPostLogin() ?? '/workspace';
          if (!result.ticket) return latest.current.navigate(target, { replace: true });
          const { to, options } = secondFactorStep(result.ticket, target);
          latest.current.navigate(to, options);
        };
      },
      onChange(next, refusedByHand) {
        setEstado(next);
        setAviso(
          refusedByHand
            ? traducir('Todavía no figura confirmado. Tocá el link del mail y volvé acá.')
            : null,
        );
      },
    });
    wait.current = running;
    return running.leave;
  }, [alta]);

  if (!alta) return null;
  return {
    estado,
    aviso,
    vaAAutorizar: destinoDeConector(alta.destino),
    entrarYa: () => wait.current?.entrarYa(),
    detener() {
      wait.current?.leave();
      olvidarAltaPendiente();
    },
  };
}
