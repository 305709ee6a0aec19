import { traducir } from '../i18n';
import { messageOf } from '../platform/messageOf';
import { trackFeature } from './analytics';
import { FUNCTIONS_BASE_URL, requireAnonKey } from './config';
import type { Asked, Method } from './contract';
import { storedAccessToken } from './tokens';

/** What the callers below resolve with, whatever happened. */
export type CallResult<Fields = unknown> = {
  success: boolean;
  error?: string;
  code?: string;
  /** Absent when no answer came. */
  status?: number;
} & Partial<Fields>;

/** Calls a function that needs no user. Fails only when the application has no anonymous key. */
export async function callPublicFunction<Fields extends object>(
  ...[path, method = 'POST', body]: Asked
) {
  const result = await callOpenly(path, { method, body, bearer: requireAnonKey() });
  return result as CallResult<Fields>;
}

/** The same with the user's token when there is one, and with no key at all when there is none. */
export async function callWithOptionalAuth<Fields extends object>(
  [path, method = 'POST', body]: Asked,
  signal?: AbortSignal,
) {
  const result = await callOpenly(path, { method, body, signal, bearer: storedAccessToken() });
  return result as CallResult<Fields>;
}

/** Calls an account function of the signed-in user. */
export async function callAuthFunction<Fields extends object>(
  ...[path, method = 'POST', body]: Asked
) {
  const bearer = storedAccessToken();
  const result = bearer
    ? await callAsUser(path, { method, body, bearer })
    : { success: false, error: traducir('Sesión no encontrada') };
  return result as CallResult<Fields>;
}

type Request = { method: Method; body?: unknown; bearer: string | null; signal?: AbortSignal };

async function callOpenly(path: string, request: Request): Promise<CallResult> {
  try {
    const response = await send(path, request);
    const reply = await response.json();
    if (response.ok) return { success: true, ...reply };
    const error = reply.error || reply.message || `HTTP ${response.status}`;
    return { ...reply, success: false, error, status: response.status };
  } catch (error) {
    console.error(`API call failed: ${path}`, error);
    return { success: false, error: messageOf(error) || 'Network error' };
  }
}

async function callAsUser(path: string, request: Request): Promise<CallResult> {
  try {
    const response = await send(path, request);
    const reply = await response.json().catch(() => ({}));
    if (!response.ok || reply.success === false) {
      const error = reply.error || `HTTP ${response.status}`;
      return { success: false, error, status: response.status };
    }
    countUse(path);
    return { success: true, ...(reply.data ?? reply) };
  } catch (error) {
    return { success: false, error: messageOf(error) || traducir('Error de red') };
  }
}

function send(path: string, { method, body, bearer, signal }: Request): Promise<Response> {
  return fetch(FUNCTIONS_BASE_URL + path, {
    method,
    headers: {
      'Content-Type': 'application/json',
      ...(bearer && { Authorization: `Bearer ${bearer}` }),
    },
    body: body === undefined ? undefined : JSON.stringify(body),
    signal,
  });
}

function countUse(path: string) {
  try {
    trackFeature(path.slice(1), { action: 'auth' });
  } catch {
    // Measuring must never get in the way of the call.
  }
}
