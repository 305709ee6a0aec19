import { desktopBridge } from '../../platform/desktopBridge';

/** Marks a sign-in that the desktop app started and that a browser page must hand back to it. */
export const DESKTOP_APP_PARAM = { name: 'app', value: 'escritorio' };
export const DESKTOP_CALLBACK_URL = 'quorvanelle://auth/callback';

/** What a link back to the desktop app can carry. */
export type DesktopAuthCallback =
  | { access_token: string; refresh_token: string }
  | { code: string }
  | { token_hash: string; type: string };

/** Whether this is the desktop app, and it can sign in through the system's browser. */
export function hasDesktopOAuth(): boolean {
  return typeof desktopBridge()?.openOAuth === 'function';
}

/** Whether this browser page must hand the sign-in over instead of taking it. */
export function isDesktopHandoff(search: string): boolean {
  const { name, value } = DESKTOP_APP_PARAM;
  return new URLSearchParams(search).get(name) === value && !hasDesktopOAuth();
}

export function desktopSessionUrl(pair: { access_token: string; refresh_token?: string | null }) {
  const { access_token, refresh_token } = pair;
  return `${DESKTOP_CALLBACK_URL}#${new URLSearchParams({ access_token, refresh_token: refresh_token ?? '' })}`;
}

export function desktopMagicLinkUrl({ token_hash, type }: { token_hash: string; type: string }) {
  return `${DESKTOP_CALLBACK_URL}?${new URLSearchParams({ token_hash, type })}`;
}

/** This page's own return address, marked when the desktop app has to get the result. */
export function signInReturnUrl(toDesktopApp: boolean): string {
  const { name, value } = DESKTOP_APP_PARAM;
  return `${window.location.origin}/auth/callback${toDesktopApp ? `?${name}=${value}` : ''}`;
}

export function parseDesktopAuthCallback(link: string): DesktopAuthCallback | null {
  if (!URL.canParse(link)) return null;
  const url = new URL(link);
  const isOurs = `${url.protocol}//${url.host}${url.pathname}` === DESKTOP_CALLBACK_URL;
  if (!isOurs) return null;

  const query = url.searchParams;
  const fragment = new URLSearchParams(url.hash.slice(1));

  const accessToken = fragment.get('access_token') || query.get('access_token');
  if (accessToken) {
    const refreshToken = fragment.get('refresh_token') || query.get('refresh_token') || '';
    return { access_token: accessToken, refresh_token: refreshToken };
  }
  const code = query.get('code');
  if (code) return { code };
  const tokenHash = query.get('token_hash');
  if (tokenHash) return { token_hash: tokenHash, type: query.get('type') || 'magiclink' };
  return null;
}
