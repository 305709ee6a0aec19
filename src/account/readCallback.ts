import {
  DESKTOP_CALLBACK_URL,
  desktopMagicLinkUrl,
  desktopSessionUrl,
} from '../backend/signIn/desktopApp';

/** A one-time hash out of a mailed link. */
export interface MailedHash {
  token_hash: string;
  type: string;
}

/** What a provider or a mailed link sent back, and so what the callback page has to do. */
export type ReturnedSignIn =
  /** `hash` can also be used here instead. */
  | { kind: 'desktop'; url: string; hash?: MailedHash }
  | { kind: 'mailed'; hash: MailedHash }
  | { kind: 'refused'; code: string }
  | { kind: 'code'; code: string }
  | { kind: 'tokens'; access_token: string; refresh_token: string }
  | { kind: 'nothing' };

export function readCallback(search: string, hash: string, forDesktopApp: boolean): ReturnedSignIn {
  const query = new URLSearchParams(search);
  const fragment = new URLSearchParams(hash.slice(1));

  const tokenHash = query.get('token_hash');
  if (tokenHash) {
    const mailed = { token_hash: tokenHash, type: query.get('type') || 'magiclink' };
    if (!forDesktopApp) return { kind: 'mailed', hash: mailed };
    return { kind: 'desktop', url: desktopMagicLinkUrl(mailed), hash: mailed };
  }

  const error = fragment.get('error_code') || query.get('error_code') || query.get('error');
  if (error) return { kind: 'refused', code: error };

  const code = query.get('code');
  const access_token = fragment.get('access_token');
  const refresh_token = fragment.get('refresh_token') ?? '';
  if (access_token) {
    const pair = { access_token, refresh_token };
    if (forDesktopApp) return { kind: 'desktop', url: desktopSessionUrl(pair) };
    if (!code) return { kind: 'tokens', ...pair };
  }
  if (!code) return { kind: 'nothing' };
  if (!forDesktopApp) return { kind: 'code', code };
  return { kind: 'desktop', url: `${DESKTOP_CALLBACK_URL}?code=${encodeURIComponent(code)}` };
}
