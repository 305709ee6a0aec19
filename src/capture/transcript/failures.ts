import { entreComillas, traducir } from '../../i18n';
import { textoDeError } from '../../ui/textoDeError';

/** What is worth another attempt, and what isn't. */
export type Failure = 'session' | 'offline' | 'limit' | 'silent' | 'model' | 'setup' | 'final';

interface Fields {
  name?: unknown;
  message?: unknown;
  status?: unknown;
  code?: unknown;
  cause?: unknown;
}

const UNANSWERED = [502, 503, 504];
/** No engine, no key or no credit: whoever runs the server can mend that while the recording waits. */
const NOT_SET_UP = [402, 501];
const SESSION = /jwt|invalid token|sin token|unauthori[sz]ed|no authentication token/i;
const OFFLINE = /failed to fetch|network|internet|offline|load failed/i;
const LIMIT = /429|too many|saturad|rate.?limit/i;
const SILENT = /502|504|upstream|timed out|timeout/i;

export function classifyFailure(error: unknown): Failure {
  const { name, status, code, cause, ...rest } = fieldsOf(error);
  const message = String(rest.message ?? '');
  if (code === 'modelo_en_camino') return 'model';
  if (NOT_SET_UP.includes(Number(status))) return 'setup';
  if (status === 401 || SESSION.test(message)) return 'session';
  if (name === 'TypeError' || OFFLINE.test(message)) return 'offline';
  if (status === 429 || LIMIT.test(message)) return 'limit';
  if (UNANSWERED.includes(Number(status)) || SILENT.test(message)) return 'silent';
  // A proxy answered in the server's place, with a page of its own.
  if (name === 'SyntaxError') return 'silent';
  // Our own limit puts its sentence in place of the abort that it causes.
  const isLate = name === 'TimeoutError' || fieldsOf(cause).name === 'AbortError';
  return isLate ? 'silent' : 'final';
}

function fieldsOf(error: unknown): Fields {
  if (typeof error !== 'object' || error === null) return {};
  const { name, message, status, code, cause } = error as Fields;
  return { name, message, status, code, cause };
}

interface Patience {
  retryMs: number;
  /** How long the message stays; without it until another one comes. */
  clearMs?: number;
  /** Nothing is tried before, whatever arrives meanwhile. */
  isStrict?: boolean;
  message(error: unknown): string;
}

export const PATIENCE: Record<Exclude<Failure, 'final'>, Patience> = {
  session: {
    retryMs: 5000,
    clearMs: 5000,
    message: () => traducir('Renovando la sesión — la grabación continúa sin perder audio…'),
  },
  offline: {
    retryMs: 3000,
    message: () => traducir('Sin conexión — la grabación continúa y se retomará automáticamente…'),
  },
  limit: {
    retryMs: 15_100,
    clearMs: 6000,
    isStrict: true,
    message: () =>
      traducir('Transcripción saturada (límite del proveedor) — reintentando en unos segundos…'),
  },
  silent: {
    retryMs: 3000,
    clearMs: 4000,
    message: () => traducir('Sin respuesta del servidor — reintentando sin perder audio…'),
  },
  model: {
    retryMs: 3000,
    clearMs: 6000,
    message: (error) =>
      noModelBecause(error) ??
      traducir(
        'El modelo de voz se está descargando ({{percent}} %) — la grabación continúa y se transcribe apenas llegue.',
        { percent: percentOf(error) },
      ),
  },
  setup: {
    retryMs: 30_000,
    isStrict: true,
    message: (error) => waitingBecause(`${textoDeError(error, '')}${quoted(reasonOf(error))}`),
  },
};

const waitingBecause = (reason: string) =>
  `${reason} ${traducir('El audio espera y lo seguimos intentando.')}`.trim();

/** Why the model isn't even on its way, or an outside service refuses. */
export const reasonOf = (error: unknown) => (error as { data?: { reason?: string } }).data?.reason;

/** An outside service's own words. */
const quoted = (reason: string | undefined) => (reason ? ` ${entreComillas(reason)}` : '');

/** What keeps the server from fetching its model. Whoever runs it can mend that while the recording waits. */
function noModelBecause(error: unknown): string | null {
  const reason = reasonOf(error);
  return reason ? waitingBecause(traducir(reason)) : null;
}

/** How far the server is with the model that it fetches for the first recording. */
export function percentOf(error: unknown): number {
  const { data } = error as { data?: { percent?: number } };
  return data?.percent ?? 0;
}
