import { readJson, readText, removeKey, writeJson, writeText } from '../platform/storage';
import { isRecord } from '../records/isRecord';

const ACCESS_TOKEN = 'authToken';
const REFRESH_TOKEN = 'authRefreshToken';
const USER = 'authUser';
const REMEMBER = 'rememberMe';

export const ACCESS_TOKEN_KEY = ACCESS_TOKEN;

/** The signed-in user as stored beside the tokens. */
export type StoredUser = { id: string; email?: string };

export const storedAccessToken = () => readText(ACCESS_TOKEN) || null;
export const storedRefreshToken = () => readText(REFRESH_TOKEN) || null;

export const storedUserText = () => readText(USER);
export function storedUser<User extends StoredUser>(): User | null {
  const user = readJson(USER);
  return isRecord(user) && 'id' in user ? (user as User) : null;
}

export const storeUser = (user: StoredUser) => writeJson(USER, user);
export const storeRemember = () => writeText(REMEMBER, 'true');

/**
 * Other tabs see the keys change one by one, in the order in which they are written. Whoever finds
 * a new access token must find its user, and whoever finds a new refresh token its access token.
 *
 * A refresh that brings no new refresh token leaves the stored one.
 */
export function storeTokens(access: string, refresh?: string | null) {
  writeText(ACCESS_TOKEN, access);
  if (refresh) writeText(REFRESH_TOKEN, refresh);
}

/**
 * Counts the sessions of this page, so that an answer about a session that has ended can be told
 * apart and dropped.
 */
let generation = 0;
export const sessionGeneration = () => generation;

/** Stores a new sign-in. */
export function storeSession(access: string, refresh: string, user: StoredUser) {
  generation += 1;
  storeUser(user);
  writeText(ACCESS_TOKEN, access);
  writeText(REFRESH_TOKEN, refresh);
}

export function forgetSession() {
  generation += 1;
  for (const key of [ACCESS_TOKEN, REFRESH_TOKEN, USER, REMEMBER]) removeKey(key);
}

export function decodeJwtPayload(token: string | null | undefined): Record<string, unknown> | null {
  const parts = (token ?? '').split('.');
  const [, payload] = parts;
  if (parts.length !== 3 || payload === undefined) return null;
  try {
    const bytes = Uint8Array.from(atob(fromBase64Url(payload)), (char) => char.charCodeAt(0));
    return JSON.parse(new TextDecoder().decode(bytes));
  } catch {
    return null;
  }
}

/** Milliseconds until the token runs out; 0 for one that has, or that can't be read. */
export function msUntilExpiry(token: string | null | undefined): number {
  const exp = Number(decodeJwtPayload(token)?.exp);
  return Number.isFinite(exp) ? Math.max(0, exp * 1000 - Date.now()) : 0;
}

/** Whether the token's own `exp` lies before the current second. */
export function isPastExpiry(token: string): boolean {
  const exp = decodeJwtPayload(token)?.exp;
  return typeof exp === 'number' && exp < Math.floor(Date.now() / 1000);
}

function fromBase64Url(text: string): string {
  return text
    .replaceAll('-', '+')
    .replaceAll('_', '/')
    .padEnd(Math.ceil(text.length / 4) * 4, '=');
}
