import { onPageReturn } from '../platform/pageReturn';
import {
  type AltaPendiente,
  altaVencida,
  escucharAlta,
  interpretarAvisoDeAlta,
  intervaloDeSondeoDeAlta,
  olvidarAltaPendiente,
} from './pendingSignup';

export type EstadoDeEspera = 'esperando' | 'entrando' | 'cedida';

interface WaitOptions {
  alta: AltaPendiente;
  /** Between hearing that the address is confirmed and signing in: another tab or app may do it first. */
  courtesyMs: number;
  isConfirmed(userId: string): Promise<boolean>;
  /** Signs in and answers the step that leads the person on, or null when the sign-in was refused. */
  signIn(alta: AltaPendiente): Promise<(() => void) | null>;
  onChange(estado: EstadoDeEspera, refusedByHand: boolean): void;
}

export interface ConfirmationWait {
  /** The person says it's confirmed: try at once. */
  entrarYa(): void;
  /** Ends the wait without forgetting the sign-up: the page was left. */
  leave(): void;
}

const FIRST_POLL_MS = 1_000;

/** Asks until the address is confirmed, wherever that happens, then signs in once. */
export function waitForConfirmation(options: WaitOptions): ConfirmationWait {
  const { alta } = options;
  let finished = false;
  let polling = false;
  let signingIn = false;
  let pausedUntil = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const isPaused = () => Date.now() < pausedUntil;

  function schedule(delay = intervaloDeSondeoDeAlta(document.hidden)) {
    clearTimeout(timer);
    if (finished || altaVencida(alta)) return;
    timer = setTimeout(poll, delay);
  }

  async function poll() {
    if (finished || polling || signingIn || !alta.userId || altaVencida(alta)) return;
    if (isPaused()) return schedule();
    polling = true;
    const confirmed = await options.isConfirmed(alta.userId);
    if (confirmed && !finished) await pause(options.courtesyMs);
    polling = false;
    if (finished) return;
    if (!confirmed || isPaused()) return schedule();
    await attempt(false);
  }

  async function attempt(byHand: boolean) {
    if (finished || signingIn) return;
    signingIn = true;
    options.onChange('entrando', false);
    const leadOn = await options.signIn(alta);
    signingIn = false;
    if (finished) return;
    if (!leadOn) {
      // A poll that fell due meanwhile was the last one.
      if (byHand) schedule();
      return options.onChange('esperando', byHand);
    }
    finish();
    leadOn();
  }

  const stopWatching = onPageReturn(() => {
    clearTimeout(timer);
    void poll();
  });

  const stopListening = escucharAlta((aviso) => {
    if (finished) return;
    const lectura = interpretarAvisoDeAlta(aviso, alta.email);
    if (!lectura) return;
    if ('cedida' in lectura) {
      finish();
      olvidarAltaPendiente();
      return options.onChange('cedida', false);
    }
    pausedUntil = lectura.pausaHasta;
    if (pausedUntil === 0) void poll();
  });

  function finish() {
    finished = true;
    clearTimeout(timer);
    stopListening();
    stopWatching();
  }

  if (alta.userId) schedule(FIRST_POLL_MS);

  return { entrarYa: () => void attempt(true), leave: finish };
}

const pause = (ms: number) => new Promise((resolve) => setTimeout(resolve, ms));
