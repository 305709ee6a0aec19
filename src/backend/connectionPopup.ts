import { desktopBridge } from '../platform/desktopBridge';
import { isRecord } from '../records/isRecord';
import { onWindowEvent } from './windowEvents';

export interface ConnectionOutcome {
  ok: boolean;
  error: string | null;
  /** Nobody answered in time. Only the backend knows whether the connection exists now. */
  sinRespuesta?: true;
}

type ReturnMessage = ConnectionOutcome & { source: string };

const POPUP = { width: 720, height: 820 };
const LONGEST_WAIT_MS = 300_000;
const FOCUS_DELAY_MS = 1500;

/** Names the broadcast channel and the pop-up window, and marks the desktop host's deep link. */
const channelOf = (provider: string) => `${provider}-oauth`;

/** The half that runs in the page to which the provider sends the browser back. */
export function oauthReturn(provider: string) {
  const canal = channelOf(provider);
  const parametro = `${provider}_oauth`;

  function leerRetorno(query: string): ConnectionOutcome | null {
    const given = new URLSearchParams(query);
    const result = given.get(parametro);
    if (result === null) return null;
    const ok = result === 'ok';
    return { ok, error: ok ? null : (given.get('error') ?? 'error') };
  }

  function quitarParametros(address: string): string {
    const url = new URL(address);
    url.searchParams.delete(parametro);
    url.searchParams.delete('error');
    return url.href;
  }

  /** Hands the outcome to the waiting window; the pop-up then closes itself. */
  function atender(page: Window | undefined = globalThis.window): ConnectionOutcome | null {
    const outcome = page ? leerRetorno(page.location.search) : null;
    if (!page || !outcome) return null;
    attempt(() => {
      const channel = new BroadcastChannel(canal);
      channel.postMessage({ source: canal, ...outcome } satisfies ReturnMessage);
      channel.close();
    });
    attempt(() => {
      page.history.replaceState(page.history.state, '', quitarParametros(page.location.href));
    });
    if (page.name === canal) attempt(() => page.close());
    return outcome;
  }

  return { canal, parametro, leerRetorno, quitarParametros, atender };
}

/** Where this page is the one to which a provider has sent the browser back. */
export function atenderRetorno(): void {
  for (const name of new URLSearchParams(window.location.search).keys()) {
    const provider = /^(\w+)_oauth$/.exec(name)?.[1];
    if (provider) oauthReturn(provider).atender();
  }
}

/**
 * Opens the provider's authorisation page and answers once, with the first outcome that arrives. Its address
 * may still be asked for: where that fails, this fails, and answers nothing.
 */
export async function abrirConexionOAuth({
  proveedor,
  url,
  alTerminar,
  alVolver,
}: {
  /** Its name in the address to which the browser is sent back. */
  proveedor: string;
  url: Promise<string>;
  alTerminar: (outcome: ConnectionOutcome) => void;
  /** The person came back to this window, whatever the outcome. */
  alVolver?: () => void;
}): Promise<void> {
  const canal = channelOf(proveedor);
  const cleanups: (() => void)[] = [];

  const end = (outcome: ConnectionOutcome) => {
    if (cleanups.length === 0) return;
    for (const cleanUp of cleanups.splice(0)) cleanUp();
    alTerminar(outcome);
  };
  const endWithMessage = (data: unknown) => {
    if (isReturnMessage(data, canal)) end({ ok: data.ok === true, error: data.error ?? null });
  };

  const timer = setTimeout(
    () => end({ ok: false, error: null, sinRespuesta: true }),
    LONGEST_WAIT_MS,
  );
  cleanups.push(() => clearTimeout(timer));

  cleanups.push(
    onWindowEvent('qv-deep-link', (link) => {
      if (typeof link === 'string' && link.includes(canal)) end(outcomeOfDeepLink(link));
    }),
  );

  const onMessage = ({ origin, data }: MessageEvent) => {
    if (origin === window.location.origin) endWithMessage(data);
  };
  window.addEventListener('message', onMessage);
  cleanups.push(() => window.removeEventListener('message', onMessage));

  attempt(() => {
    const channel = new BroadcastChannel(canal);
    channel.onmessage = ({ data }) => endWithMessage(data);
    cleanups.push(() => channel.close());
  });

  if (alVolver) watchReturn(alVolver);
  try {
    await openPage(url, canal);
  } catch (error) {
    for (const cleanUp of cleanups.splice(0)) cleanUp();
    throw error;
  }
}

/**
 * In the browser of the desktop host, else in a pop-up window, which it answers. The address may still be asked
 * for.
 */
export async function openPage(
  url: Promise<string>,
  name: string,
  size = POPUP,
): Promise<Window | null> {
  const bridge = desktopBridge();
  if (bridge?.openOAuth) {
    const address = await url;
    attempt(() => bridge.openOAuth?.(address));
    return null;
  }
  // Safari opens no window once a press has waited for the address.
  const popup = openPopup('', name, size);
  const address = await url.catch((error) => {
    popup?.close();
    throw error;
  });
  if (!popup) return openPopup(address, name, size);
  popup.location.replace(address);
  return popup;
}

function openPopup(url: string, name: string, { width, height } = POPUP): Window | null {
  const left = window.screenX + (window.outerWidth - width) / 2;
  const top = window.screenY + (window.outerHeight - height) / 2;
  return window.open(
    url,
    name,
    `width=${width},height=${height},left=${Math.round(left)},top=${Math.round(top)}`,
  );
}

/** Opening the pop-up itself moves the focus about, so the watch starts a little later. */
function watchReturn(alVolver: () => void): void {
  setTimeout(() => {
    window.addEventListener('focus', () => setTimeout(alVolver, FOCUS_DELAY_MS), { once: true });
  }, FOCUS_DELAY_MS);
}

function outcomeOfDeepLink(link: string): ConnectionOutcome {
  const query = new URLSearchParams(link.includes('?') ? link.slice(link.indexOf('?')) : '');
  return { ok: query.get('ok') === '1', error: query.get('error') };
}

function isReturnMessage(data: unknown, canal: string): data is Partial<ReturnMessage> {
  return isRecord(data) && data.source === canal;
}

/** A blocked pop-up, a missing channel, a refused close: the flow ends by one of its other ways. */
function attempt(step: () => unknown): void {
  try {
    void Promise.resolve(step()).catch(() => {});
  } catch {
    // See above.
  }
}
