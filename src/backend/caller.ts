import { FUNCTIONS_BASE_URL } from './config';
import type { Answer, FunctionName, Method, Sent } from './contract';
import { trackBackendWrite } from './dataChanged';
import { emitInsufficientBalance } from './events';
import { sendLasting } from './lastRequests';
import { isRefreshUnanswered, refreshAccessToken } from './refresh';
import { fetchWithTimeout } from './timeouts';
import { isPastExpiry, storedAccessToken } from './tokens';
import { sendWindowEvent } from './windowEvents';

export {
  type CallResult,
  callAuthFunction,
  callPublicFunction,
  callWithOptionalAuth,
} from './settledCalls';
export { fetchWithTimeout, timeoutForFunction } from './timeouts';

export type { Method };

/** What the named functions answer. Some put their fields beside `data`: name them in `Fields`. */
export type ServerReply<Data = unknown, Fields = unknown> = {
  success?: boolean;
  data?: Data;
  error?: string;
  message?: string;
  code?: string;
} & Fields;

/** A refusal, with the server's own words. */
export class ServerFunctionError extends Error {
  override readonly name = 'ServerFunctionError';
  readonly code?: string;

  constructor(
    message: string,
    readonly status: number,
    readonly data: ServerReply,
  ) {
    super(message);
    if (data.code) this.code = data.code;
  }
}

/** The token has run out, and there is no new one. */
export class SessionExpired extends Error {
  constructor(
    /** Only because the server was away when it was asked for one. */
    readonly isForNow = false,
  ) {
    super('JWT_EXPIRED');
  }
}

/** It may be done once its person has signed in again. */
export const saysSignedOut = (error: unknown): boolean =>
  error instanceof SessionExpired || (error instanceof ServerFunctionError && error.status === 401);

/** What was asked for is deleted, or not for this person any more. Any other failure may pass. */
export const saysGone = (error: unknown): boolean =>
  error instanceof ServerFunctionError && [403, 404].includes(error.status);

/** The server understood and said no: asking again changes nothing. */
export const isRefusal = (error: unknown): error is ServerFunctionError =>
  error instanceof ServerFunctionError && error.status < 500 && error.status !== 429;

/**
 * Calls a named function of the backend with the user's token, the stored one unless given.
 * An expired token is refreshed, and the call repeated, once.
 */
export async function callServerFunction<Name extends FunctionName, Fields extends object>(
  name: Name,
  body: Sent<Name, Fields>,
  token?: string | null,
  method: Method = 'POST',
): Promise<Answer<Name>> {
  try {
    const bearer = token || storedAccessToken();
    if (!bearer) throw new Error('No authentication token available');
    return await attempt({ name, body, method }, bearer, true);
  } catch (error) {
    console.error(`❌ Error calling ${name}`, error);
    throw error;
  }
}

/** How the server says that a session isn't valid, though its token is: it was ended elsewhere. */
const SESSION_REFUSED = 'Invalid JWT';

type Call = { name: FunctionName; body: object; method: Method };

async function attempt<Reply>(call: Call, bearer: string, mayRefresh: boolean): Promise<Reply> {
  const { name, body, method } = call;
  const [url, init] = functionRequest(name, body as never, method);
  const response = await sendLasting(withBearer(init, bearer), (request) =>
    fetchWithTimeout(url, request, name),
  );
  const reply = await response.json();
  if (response.ok) {
    trackBackendWrite(name, method);
    return reply;
  }

  if (saysExpired(reply) || (response.status === 401 && isOver(bearer))) {
    const renewed = mayRefresh ? await refreshAccessToken(bearer) : null;
    if (renewed) return attempt<Reply>(call, renewed, false);
    warnSessionExpired();
    throw new SessionExpired(isRefreshUnanswered());
  }

  if (response.status === 401 && reply?.error === SESSION_REFUSED) {
    sendWindowEvent('qv:sesion-rechazada');
  }
  const message = reply?.error || reply?.message || `Error calling ${name}: ${response.status}`;
  emitInsufficientBalance(message);
  throw new ServerFunctionError(message, response.status, reply ?? {});
}

/** Where and how a named function is called, all but the token. */
export function functionRequest<Name extends FunctionName, Fields extends object>(
  name: Name,
  body: Sent<Name, Fields>,
  method: Method,
): [url: string, init: RequestInit] {
  const url = `${FUNCTIONS_BASE_URL}/${name}`;
  if (method === 'GET') return [`${url}?${queryOf(body)}`, { method }];
  const headers = { 'Content-Type': 'application/json' };
  return [url, { method, headers, body: JSON.stringify(body) }];
}

/** Fields without a value stay out, as in JSON. */
function queryOf(fields: object): URLSearchParams {
  const given = Object.entries(fields).filter(([, value]) => value !== undefined);
  return new URLSearchParams(given.map(([key, value]) => [key, String(value)]));
}

export function saysExpired(reply: ServerReply | null): boolean {
  return [reply?.error, reply?.message].some(
    (text) => typeof text === 'string' && text.includes('JWT expired'),
  );
}

/**
 * For requests that need their own address or body: answers the response itself, after one
 * refresh and repeat when the token has expired.
 */
export async function authFetch(
  url: string,
  token?: string | null,
  init: RequestInit = {},
): Promise<Response> {
  const bearer = token || storedAccessToken();
  const response = await fetch(url, withBearer(init, bearer));
  if (!bearer || !(await isRefusedAsExpired(response, bearer))) return response;

  const renewed = await refreshAccessToken(bearer);
  if (renewed) return fetch(url, withBearer(init, renewed));
  warnSessionExpired();
  return response;
}

/** By the token's own end or by the server's word: the clock of the device may be behind. */
export async function isRefusedAsExpired(response: Response, bearer: string): Promise<boolean> {
  if (response.status !== 401) return false;
  return (
    isOver(bearer) ||
    saysExpired(
      await response
        .clone()
        .json()
        .catch(() => null),
    )
  );
}

/** It has run out, or its session was ended in another tab. */
const isOver = (bearer: string) => isPastExpiry(bearer) || !storedAccessToken();

export function withBearer(init: RequestInit, bearer: string | null): RequestInit {
  const headers = new Headers(init.headers);
  headers.set('Authorization', `Bearer ${bearer ?? ''}`);
  return { ...init, headers };
}

export function warnSessionExpired() {
  console.warn('The session has expired and could not be renewed.');
}
