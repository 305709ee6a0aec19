import { pageSettings } from '../platform/pageSettings';
import { readText, writeText } from '../platform/storage';

const ANON_KEY_OVERRIDE = 'supabase_anon_key';

// The server writes where its backend lives into the page that it serves.
const { backendUrl, anonKey } = pageSettings();

/** The backend's own address, without a trailing slash. */
export const BACKEND_URL = String(backendUrl || pageOrigin()).replace(/\/+$/, '');
export const FUNCTIONS_BASE_URL = `${BACKEND_URL}/functions/v1`;
export const REST_BASE_URL = `${BACKEND_URL}/rest/v1`;

/** The key that came with the page, whatever is stored over it. */
export const BUILT_IN_ANON_KEY = String(anonKey || '');

export const apiConfig = {
  BASE_URL: FUNCTIONS_BASE_URL,
  getAnonKey: () => readText(ANON_KEY_OVERRIDE) || BUILT_IN_ANON_KEY,
  setAnonKey: (key: string) => writeText(ANON_KEY_OVERRIDE, key),
};

export function requireAnonKey(): string {
  const key = apiConfig.getAnonKey();
  if (key) return key;
  throw new Error(
    `The anonymous key is not configured. It can be stored under "${ANON_KEY_OVERRIDE}".`,
  );
}

function pageOrigin(): string {
  return typeof window === 'undefined' ? '' : window.location.origin;
}
