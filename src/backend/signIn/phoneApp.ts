import { traducir } from '../../i18n';
import { PHONE_APP_ID } from '../../platform/deployment';
import { nativePlugin, onAppEvent } from '../../platform/nativeShell';
import { backendClient } from '../client';
import { decodeJwtPayload } from '../tokens';

export const APP_CALLBACK_URL = `${PHONE_APP_ID}://auth/callback`;
const CALLBACK_LIMIT_MS = 300_000;

type TokenPair = { access_token: string; refresh_token: string };

type BrowserPlugin = {
  open(options: { url: string; presentationStyle: 'popover' }): Promise<void>;
  close(): Promise<void>;
};
type ApplePlugin = {
  authorize(options: {
    clientId: string;
    redirectURI: string;
    scopes: string;
    nonce: string;
  }): Promise<{ response?: { identityToken?: string } }>;
};

/** Signs in on the provider's own page, shown in a browser inside the phone app. */
export async function signInWithProviderInApp(provider: 'google' | 'apple' = 'google') {
  const client = await backendClient();
  const { data, error } = await client.auth.signInWithOAuth({
    provider,
    options: { redirectTo: APP_CALLBACK_URL, skipBrowserRedirect: true },
  });
  if (error) throw error;
  if (!data.url) throw new Error('The backend returned no authorisation address');

  const browser = requirePlugin<BrowserPlugin>('Browser');
  // Listening starts before anything opens, so that no return is missed.
  const returned = waitForAppCallback();
  const opened = browser.open({ url: data.url, presentationStyle: 'popover' });
  const [tokens] = await Promise.all([returned, opened]);
  await browser.close().catch(() => {});
  return tokens;
}

/** The tokens of the first sign-in return that opens the app. Other links of the app don't count. */
export async function waitForAppCallback({
  timeoutMs = CALLBACK_LIMIT_MS,
} = {}): Promise<TokenPair> {
  let stopWaiting = () => {};
  const returned = new Promise<string>((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('OAUTH_TIMEOUT')), timeoutMs);
    const stopListening = onAppEvent('appUrlOpen', ({ url }) => {
      if (url.startsWith(APP_CALLBACK_URL)) resolve(url);
    });
    stopWaiting = () => {
      clearTimeout(timer);
      stopListening();
    };
  });
  return returned.then(readAppCallback).finally(stopWaiting);
}

export async function readAppCallback(address: string): Promise<TokenPair> {
  const url = new URL(address);
  const query = url.searchParams;
  const fragment = new URLSearchParams(url.hash.slice(1));

  const refusal =
    query.get('error_description') || query.get('error') || fragment.get('error_description');
  if (refusal) throw new Error(refusal);

  const access_token = fragment.get('access_token') || query.get('access_token');
  const refresh_token = fragment.get('refresh_token') || query.get('refresh_token');
  if (access_token && refresh_token) return { access_token, refresh_token };

  const code = query.get('code');
  if (!code) throw new Error(traducir('El callback no traía tokens ni código'));
  const client = await backendClient();
  const { data, error } = await client.auth.exchangeCodeForSession(code);
  if (error) throw error;
  if (!data.session) throw new Error(traducir('El canje del código no devolvió sesión'));
  return pairOf(data.session);
}

/** Signs in through the system's own dialog. */
export async function signInWithAppleNative(): Promise<TokenPair> {
  const nonce = randomHex(32);
  const { response } = await requirePlugin<ApplePlugin>('SignInWithApple').authorize({
    clientId: PHONE_APP_ID,
    redirectURI: APP_CALLBACK_URL,
    scopes: 'email name',
    nonce: await sha256Hex(nonce),
  });
  const token = response?.identityToken;
  if (!token) throw new Error(traducir('Apple no devolvió identityToken'));

  const client = await backendClient();
  const { data, error } = await client.auth.signInWithIdToken({ provider: 'apple', token, nonce });
  if (error) {
    error.message += ` [backend, aud=${readJwtClaim(token, 'aud') ?? '?'}]`;
    throw error;
  }
  if (!data.session) throw new Error('The backend returned no session');
  return pairOf(data.session);
}

/** What to tell the user about a failed Sign in with Apple. A cancelled one never comes here. */
export function appleErrorText(error: unknown): string {
  const text = error instanceof Error ? error.message : String(error ?? '');
  if (/\b1000\b/.test(text)) {
    return traducir(
      'Apple no pudo autorizar. Revisá que el iPhone tenga sesión de iCloud iniciada y que tu Apple ID tenga verificación en dos pasos activada (Ajustes → tu nombre → Inicio de sesión y seguridad).',
    );
  }
  if (/\b1004\b/.test(text)) {
    return traducir('Apple rechazó la solicitud. Probá de nuevo en unos segundos.');
  }
  return text || traducir('No se pudo iniciar sesión con Apple');
}

export function randomHex(bytes: number): string {
  return hexOf(crypto.getRandomValues(new Uint8Array(bytes)));
}

export async function sha256Hex(text: string): Promise<string> {
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(text));
  return hexOf(new Uint8Array(digest));
}

export const readJwtClaim = (token: string, name: string) =>
  decodeJwtPayload(token)?.[name] ?? null;

const hexOf = (bytes: Uint8Array) =>
  Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('');

const pairOf = ({ access_token, refresh_token }: TokenPair) => ({ access_token, refresh_token });

function requirePlugin<Plugin extends object>(name: string): Plugin {
  const plugin = nativePlugin<Plugin>(name);
  if (!plugin) throw new Error(`The phone app doesn't offer ${name}`);
  return plugin;
}
