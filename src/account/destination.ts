import { destinoSeguro } from '../platform/sameSite';
import { readText, removeKey, writeText } from '../platform/storage';

export const WORKSPACE = '/workspace';
const OAUTH_KEY = 'oauthRedirectTo';

/** Where the page was asked to lead after signing in: "redirect_to", when it stays on this site. */
export function destinoPedido(search: URLSearchParams): string | null {
  return destinoSeguro(search.get('redirect_to'));
}

/** The person came from an outside AI client that asks for access. */
export function destinoDeConector(destino: string | null): boolean {
  return destino?.startsWith('/oauth/consent') ?? false;
}

/** The same entry page with the way back kept, as in "/login?redirect_to=…". */
export function conDestino(page: '/login' | '/signup', destino: string | null): string {
  return destino ? `${page}?redirect_to=${encodeURIComponent(destino)}` : page;
}

/** A provider's sign-in leaves the site; this finds the way back afterwards. */
export function guardarDestinoDeProveedor(destino: string | null): void {
  if (destino) writeText(OAUTH_KEY, destino);
  else removeKey(OAUTH_KEY);
}

export function tomarDestinoDeProveedor(): string | null {
  const destino = destinoSeguro(readText(OAUTH_KEY));
  removeKey(OAUTH_KEY);
  return destino;
}

/** The sign-in page opens at the second factor when it is reached like this. */
export function secondFactorStep(mfaTicket: string, destino: string | null) {
  return {
    to: conDestino('/login', destino),
    options: { replace: true, state: { mfaTicket } },
  };
}
