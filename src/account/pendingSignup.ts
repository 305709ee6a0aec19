import { destinoSeguro } from '../platform/sameSite';

/** A sign-up that waits for its e-mail to be confirmed. Lives in this page's memory only: it holds the password. */
export interface AltaPendiente {
  email: string;
  password: string;
  userId: string | null;
  destino: string | null;
  desde: number;
}

export type TipoDeAviso = 'confirmando' | 'confirmado' | 'fallo';

export interface AvisoDeAlta {
  tipo: TipoDeAviso;
  email: string;
}

export const PENDING_SIGNUP_TTL = 2 * 60 * 60 * 1000;

const CHANNEL = 'qv-alta';
const PAUSE_WHILE_CONFIRMING = 20_000;

let pending: AltaPendiente | null = null;

export function normalizarEmail(email: string | null | undefined): string {
  return (email ?? '').trim().toLowerCase();
}

export function guardarAltaPendiente(
  alta: {
    email: string;
    password: string;
    userId?: string | null | undefined;
    destino?: string | null | undefined;
  },
  now = Date.now(),
): void {
  if (!alta.email || !alta.password) return;
  pending = {
    email: normalizarEmail(alta.email),
    password: alta.password,
    userId: alta.userId ?? null,
    destino: destinoSeguro(alta.destino),
    desde: now,
  };
}

export function tomarAltaPendiente(email?: string | null, now = Date.now()): AltaPendiente | null {
  if (!pending) return null;
  if (altaVencida(pending, now)) {
    pending = null;
    return null;
  }
  if (email && normalizarEmail(email) !== pending.email) return null;
  return pending;
}

export function olvidarAltaPendiente(): void {
  pending = null;
}

export function altaVencida(alta: AltaPendiente, now = Date.now()): boolean {
  return now - alta.desde > PENDING_SIGNUP_TTL;
}

export function intervaloDeSondeoDeAlta(hidden: boolean): number {
  return hidden ? 10_000 : 3_000;
}

/** Tells the other tabs of this browser what this one is doing with the confirmation. */
export function avisarAlta(tipo: TipoDeAviso, email: string): void {
  try {
    const channel = new BroadcastChannel(CHANNEL);
    const aviso: AvisoDeAlta = { tipo, email: normalizarEmail(email) };
    channel.postMessage(aviso);
    channel.close();
  } catch {
    // No broadcast channels here: the tabs go on without knowing of each other.
  }
}

export function escucharAlta(handler: (aviso: Partial<AvisoDeAlta>) => void): () => void {
  try {
    const channel = new BroadcastChannel(CHANNEL);
    channel.onmessage = (event: MessageEvent<Partial<AvisoDeAlta> | null>) =>
      handler(event.data ?? {});
    return () => channel.close();
  } catch {
    return () => {};
  }
}

export type LecturaDeAviso = { pausaHasta: number } | { cedida: true };

export function interpretarAvisoDeAlta(
  aviso: Partial<AvisoDeAlta> | null | undefined,
  email: string,
  now = Date.now(),
): LecturaDeAviso | null {
  if (!aviso || aviso.email !== normalizarEmail(email)) return null;
  switch (aviso.tipo) {
    case 'confirmando':
      return { pausaHasta: now + PAUSE_WHILE_CONFIRMING };
    case 'fallo':
      return { pausaHasta: 0 };
    case 'confirmado':
      return { cedida: true };
    default:
      return null;
  }
}
