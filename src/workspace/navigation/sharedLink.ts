import { onWindowEvent } from '../../backend/windowEvents';
import { HAY_APPS } from '../../platform/deployment';
import { desktopBridge } from '../../platform/desktopBridge';
import { isInstalledPwa } from '../../platform/detect';
import { sinClaves } from '../../platform/query';

const CLAVES = ['shared_doc', 'shared_recap'] as const;

/**
 * A link to something that was shared opens the sharing center, and in a browser offers the desktop
 * application. Returns the function that stops listening for links from that application.
 */
export function leerEnlaceCompartido(
  abrirCompartidos: () => void,
  ofrecerEnEscritorio: (link: string) => void,
): () => void {
  const { pathname, search } = window.location;
  const link = compartidoEn(search);
  if (link) {
    abrirCompartidos();
    window.history.replaceState(window.history.state, '', pathname + sinClaves(search, CLAVES));
    if (HAY_APPS && !isInstalledPwa() && !desktopBridge()) ofrecerEnEscritorio(link);
  }
  return onWindowEvent('qv-deep-link', (url) => {
    if (url.includes('?') && compartidoEn(url.slice(url.indexOf('?')))) abrirCompartidos();
  });
}

function compartidoEn(query: string): string | null {
  const params = new URLSearchParams(query);
  const clave = CLAVES.find((name) => params.get(name));
  return clave ? `${clave}=${encodeURIComponent(params.get(clave) ?? '')}` : null;
}
