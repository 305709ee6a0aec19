import type { ZodType } from 'zod';

/** Why a tool didn't do what it was asked. */
export type Trouble =
  /** It doesn't take the tokens any more. */
  | 'caida'
  | 'sin_permiso'
  /** Too many requests, or it can't be reached: later it may go. */
  | 'ocupada'
  | 'no_esta'
  | 'rechazo';

interface Details {
  /** It takes no more requests before then. */
  until?: Date | undefined;
  /** The fields of a change that it refuses, with its reasons. */
  fields?: Record<string, unknown> | undefined;
}

export class ToolError extends Error {
  constructor(
    readonly trouble: Trouble,
    message: string,
    readonly status = 0,
    readonly details: Details = {},
  ) {
    super(message);
  }

  /** No answer came, or none that says so: what it was asked for may have been done all the same. */
  get isLost(): boolean {
    return this.trouble === 'ocupada' && this.status !== 429;
  }
}

const PATIENCE = 30_000;

const TROUBLES: Record<number, Trouble> = {
  401: 'caida',
  403: 'sin_permiso',
  404: 'no_esta',
  410: 'no_esta',
  429: 'ocupada',
};

const SENTENCES: Record<Trouble, string> = {
  caida: 'La conexión venció: hay que volver a conectarla.',
  sin_permiso: 'Esa cuenta no tiene permiso para hacerlo.',
  ocupada: 'No responde. Probá de nuevo en unos minutos.',
  no_esta: 'Eso ya no está allá.',
  rechazo: 'No aceptó el cambio.',
};

interface Question {
  method?: string;
  token?: string;
  /** Travels as JSON, or as the fields of a form. */
  body?: object | undefined;
  headers?: Record<string, string> | undefined;
}

/** One request to a tool, whose answer has the shape that is expected. */
export async function askTool<Answer>(
  shape: ZodType<Answer>,
  url: string,
  { method = 'GET', token, body, headers = {} }: Question,
): Promise<Answer> {
  const { status, text, until } = await send(url, {
    method,
    headers: {
      ...headers,
      accept: 'application/json',
      ...(token ? { authorization: `Bearer ${token}` } : {}),
      ...(body && !isForm(body) ? { 'content-type': 'application/json' } : {}),
    },
    ...(body ? { body: isForm(body) ? body : JSON.stringify(body) } : {}),
  });
  const answer = jsonOf(text);
  if (status >= 300) {
    const { errors } = (answer ?? {}) as { errors?: Record<string, unknown> };
    throw refusalOf(status, reasonIn(answer), { until, fields: errors });
  }
  const read = shape.safeParse(answer);
  if (read.success) return read.data;
  console.error('[tools] an answer of another shape:', new URL(url).pathname, read.error.issues[0]);
  throw unreachable();
}

const isForm = (body: object) => body instanceof URLSearchParams;

/** What an answer means that isn't the one that was asked for. */
export function refusalOf(status: number, reason = '', details: Details = {}): ToolError {
  const trouble = TROUBLES[status] ?? (status >= 500 ? 'ocupada' : 'rechazo');
  const message = (trouble === 'rechazo' && reason) || SENTENCES[trouble];
  return new ToolError(trouble, message, status, details);
}

export const unreachable = (details?: Details) =>
  new ToolError('ocupada', SENTENCES.ocupada, 0, details);

/** What follows the creation of something, such as reading it: without that it exists all the same. */
export const onceCreated = <Answer>(answer: Promise<Answer>): Promise<Answer> =>
  answer.catch((error) => {
    throw unreachable(error instanceof ToolError ? error.details : {});
  });

const LONGEST_PAUSE = 3_600_000;

/** ClickUp names the second at which it goes on, others how many seconds are left. */
function pauseIn(headers: Headers): Date | undefined {
  const wait = Number(headers.get('retry-after') ?? Number.NaN) * 1000;
  const reset = Number(headers.get('x-ratelimit-reset') ?? Number.NaN) * 1000 - Date.now();
  const ms = Number.isNaN(wait) ? reset : wait;
  return ms > 0 ? new Date(Date.now() + Math.min(ms, LONGEST_PAUSE)) : undefined;
}

async function send(
  url: string,
  request: RequestInit,
): Promise<{ status: number; text: string; until: Date | undefined }> {
  try {
    const options = {
      ...request,
      redirect: 'error',
      signal: AbortSignal.timeout(PATIENCE),
    } as const;
    const response = await fetch(url, options);
    const until = response.status === 429 ? pauseIn(response.headers) : undefined;
    return { status: response.status, text: await response.text(), until };
  } catch {
    throw unreachable();
  }
}

const withoutZeros = (_name: string, value: unknown) =>
  typeof value === 'string' ? value.replaceAll('\0', '') : value;

function jsonOf(text: string): unknown {
  try {
    // The database holds no zero characters: with them, a text would always look changed.
    return text ? JSON.parse(text, text.includes('\\u0000') ? withoutZeros : undefined) : {};
  } catch {
    return null;
  }
}

/** ClickUp says `err`; Jira has a list of sentences and one for each field, calendars an `error`. */
function reasonIn(answer: unknown): string {
  const { err, error, errorMessages, errors } = (answer ?? {}) as {
    err?: unknown;
    error?: { message?: unknown };
    errorMessages?: unknown;
    errors?: unknown;
  };
  const said = [err, error?.message, errorMessages, Object.values(errors ?? {})].flat();
  return said
    .filter((each) => typeof each === 'string' && each)
    .join(' ')
    .slice(0, 300);
}
