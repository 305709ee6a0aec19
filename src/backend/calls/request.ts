import {
  authFetch,
  callServerFunction,
  functionRequest,
  isRefusedAsExpired,
  type Method,
  ServerFunctionError,
  type ServerReply,
  saysExpired,
  warnSessionExpired,
  withBearer,
} from '../caller';
import { apiConfig, REST_BASE_URL } from '../config';
import type { Answer, Data, FunctionName, Sent } from '../contract';
import { sendLasting } from '../lastRequests';
import { refreshAccessToken } from '../refresh';
import { storedAccessToken } from '../tokens';
import { callUntilAnswered, untilAnswered } from '../untilAnswered';

export { onDataChanged } from '../dataChanged';

/**
 * The ways in which a wrapper makes its request, beside `callServerFunction`. Those that change
 * something call `trackBackendWrite` themselves, just before.
 */

export type Token = string | null | undefined;

/** The most frequent wrapper: a named function, of whose reply only `data` matters. */
export async function callForData<Name extends FunctionName, Fields extends object>(
  name: Name,
  fields: Sent<Name, Fields>,
  token: Token,
  method: Method = 'POST',
): Promise<Data<Name>> {
  return dataOf<Name>(await callServerFunction(name, fields, token, method));
}

/** The same for a change that goes on until the server answers. */
export async function changeForData<Name extends FunctionName, Fields extends object>(
  name: Name,
  fields: Sent<Name, Fields>,
  token: Token,
  method: Method = 'POST',
): Promise<Data<Name>> {
  return dataOf<Name>(await callUntilAnswered(name, fields, token, method));
}

/** `data` alone, which few answers do without. */
export const dataOf = <Name extends FunctionName>(reply: object) =>
  (reply as { data: Data<Name> }).data;

/** One refresh and repeat when the token has expired; the stored token unless one is given. */
export async function sessionFetch<Name extends FunctionName, Fields extends object>(
  name: Name,
  fields: Sent<Name, Fields>,
  token: Token,
  method: Method = 'POST',
): Promise<Answer<Name>> {
  const [url, init] = functionRequest(name, fields, method);
  return readReply(await sendLasting(init, (request) => authFetch(url, token, request)));
}

/** A reading that refreshes once when the token has expired, also where the reply says so. */
export async function retryingFetch<Name extends FunctionName, Fields extends object>(
  name: Name,
  fields: Sent<Name, Fields>,
  token: Token,
): Promise<Answer<Name>> {
  const bearer = token || storedAccessToken();
  if (!bearer) throw new Error('No authentication token available');
  const [url, init] = functionRequest(name, fields, 'GET');

  const first = await read(url, withBearer(init, bearer));
  const isRefused = await isRefusedAsExpired(first.response, bearer);
  if (!isRefused && !saysExpired(first.reply)) return accept(first);

  const renewed = await refreshAccessToken(bearer);
  if (renewed) return accept(await read(url, withBearer(init, renewed)));
  warnSessionExpired();
  throw new Error('JWT_EXPIRED');
}

/** Rows of a table, or none when they can't be read. `filters` may name a column twice. */
export async function tableRead<Row>(
  table: string,
  filters: [column: string, condition: string][],
  token: Token,
): Promise<Row[]> {
  const bearer = token || storedAccessToken();
  if (!bearer) return [];
  try {
    const address = `${REST_BASE_URL}/${table}?${new URLSearchParams(filters)}`;
    const response = await authFetch(address, bearer, {
      headers: { ...restHeaders(bearer), Accept: 'application/json' },
    });
    const rows = response.ok ? await response.json() : [];
    return Array.isArray(rows) ? rows : [];
  } catch {
    return [];
  }
}

/** How many rows of a table pass the filters. Fails where that can't be told. */
export async function tableCount(
  table: string,
  filters: [column: string, condition: string][],
  token: Token,
): Promise<number> {
  const bearer = token || storedAccessToken() || '';
  const address = `${REST_BASE_URL}/${table}?${new URLSearchParams(filters)}`;
  const response = await authFetch(address, bearer, {
    method: 'HEAD',
    headers: { ...restHeaders(bearer), Prefer: 'count=exact', Range: '0-0' },
  });
  const [, total = ''] = response.headers.get('content-range')?.split('/') ?? [];
  if (!response.ok || !/^\d+$/.test(total)) throw new Error(`${table}: ${response.status}`);
  return Number(total);
}

/** Runs a stored procedure. Never fails: it answers whether that worked. */
export async function callProcedure(name: string, fields: object, token: Token): Promise<boolean> {
  const bearer = token || storedAccessToken();
  if (!bearer) return false;
  const request = {
    method: 'POST',
    headers: { ...restHeaders(bearer), 'Content-Type': 'application/json' },
    body: JSON.stringify(fields),
  };
  try {
    await untilAnswered(async () => {
      const response = await authFetch(`${REST_BASE_URL}/rpc/${name}`, bearer, request);
      if (!response.ok) throw new ServerFunctionError(name, response.status, {});
    });
    return true;
  } catch {
    return false;
  }
}

const inFlight = new Map<string, Promise<unknown>>();

/** Callers that ask for the same while it is under way get the same answer. Nothing is kept. */
export function shareInFlight<Result>(key: string, load: () => Promise<Result>): Promise<Result> {
  const pending = inFlight.get(key) as Promise<Result> | undefined;
  if (pending) return pending;
  const result = load().finally(() => {
    if (inFlight.get(key) === result) inFlight.delete(key);
  });
  inFlight.set(key, result);
  return result;
}

/** Whoever asks next doesn't get an answer that was under way before something changed. */
export function forgetInFlight(keyStart: string) {
  for (const key of inFlight.keys()) if (key.startsWith(keyStart)) inFlight.delete(key);
}

export async function readReply<Reply>(response: Response): Promise<Reply> {
  if (response.ok) return response.json();
  const reply: ServerReply | null = await response.json().catch(() => null);
  const { status } = response;
  throw new ServerFunctionError(reply?.error || `HTTP ${status}`, status, reply ?? {});
}

type Received = { response: Response; reply: ServerReply | null };

async function read(url: string, init: RequestInit): Promise<Received> {
  const response = await fetch(url, init);
  return { response, reply: response.ok ? await response.json() : null };
}

function accept<Reply>({ response, reply }: Received): Reply {
  const { ok, status } = response;
  if (!ok) throw new ServerFunctionError(`HTTP ${status}`, status, {});
  return reply as Reply;
}

const restHeaders = (bearer: string) => ({
  Authorization: `Bearer ${bearer}`,
  apikey: apiConfig.getAnonKey() || bearer,
});

/** Whether a change of a document, canvas or recap shows in the lists that hold it. */
export const changesLists = (fields: object) =>
  ['name', 'parent_document_id', 'order'].some((key) => key in fields);
