import { useEffect, useEffectEvent, useRef, useState } from 'react';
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
import { destinoDeConector, secondFactorStep, WORKSPACE } from './destination';
import { type AltaPendiente, olvidarAltaPendiente, tomarAltaPendiente } from './pendingSignup';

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

  const signIn = useEffectEvent(async ({ email, password, destino }: AltaPendiente) => {
    const result = await login(email, password, true);
    if (!result.success && !result.mfaRequired) {
      setError(null);
      return null;
    }
    return () => {
      olvidarAltaPendiente();
      // Taken in any case, or the next person to sign up here would be led there.
      const stored = tomarRedireccionPostLogin();
      const target = destino ?? stored ?? WORKSPACE;
      if (!result.ticket) return navigate(target, { replace: true });
      const { to, options } = secondFactorStep(result.ticket, target);
      navigate(to, options);
    };
  });

  useEffect(() => {
    if (!alta) return;
    const running = waitForConfirmation({
      alta,
      courtesyMs: hasDesktopOAuth() ? 5_000 : 1_500,
      isConfirmed: async (userId) => (await estadoDelAlta(userId)).confirmado,
      signIn: (confirmed) => signIn(confirmed),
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
