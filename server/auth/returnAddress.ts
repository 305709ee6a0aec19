import { refuse } from '../refusal';
import type { Settings } from '../settings';

const LOOPBACK = ['127.0.0.1', 'localhost', '[::1]'];

/**
 * Where a sign-in may come back to. A secret travels in this address, so it is one of a few, exactly:
 * the application's own page, with or without the mark of the desktop app, or the phone app.
 */
export function returnAddress(
  settings: Pick<Settings, 'publicUrl' | 'phoneAppId'>,
  asked: string | null | undefined,
): URL {
  const pages = ownOrigins(settings.publicUrl).map((origin) => `${origin}/auth/callback`);
  const allowed = [
    ...pages,
    ...pages.map((page) => `${page}?app=escritorio`),
    `${settings.phoneAppId}://auth/callback`,
  ];
  const address = asked || pages[0];
  if (!address || !allowed.includes(address)) {
    return refuse(400, 'No se puede volver a esa dirección después de entrar.');
  }
  return new URL(address);
}

/** On one's own machine the application answers by several names. */
function ownOrigins(publicUrl: string): string[] {
  const { protocol, hostname, port, origin } = new URL(publicUrl);
  if (!LOOPBACK.includes(hostname)) return [origin];
  return [
    origin,
    ...LOOPBACK.map((name) => `${protocol}//${name}${port && `:${port}`}`).filter(
      (other) => other !== origin,
    ),
  ];
}
