import { getNotionOAuthConfig } from '../../../backend/calls/notion';
import { openPage } from '../../../backend/connectionPopup';
import { onWindowEvent } from '../../../backend/windowEvents';
import { desktopBridge } from '../../../platform/desktopBridge';
import { isRecord } from '../../../records/isRecord';

const CANAL = 'notion-oauth';
/** The desktop application can't tell whether the person closed Notion's page. */
const LONGEST_WAIT_MS = 300_000;
const CLOSED_CHECK_MS = 600;

export interface Conexion {
  token: string;
  nombre: string;
}

/** Lets the person choose pages at Notion. Null where they left without having chosen. */
export async function conectarNotion(): Promise<Conexion | null> {
  const isDesktop = Boolean(desktopBridge()?.openOAuth);
  const random = Array.from(crypto.getRandomValues(new Uint32Array(4)), (n) => n.toString(36));
  const state = `${isDesktop ? 'e' : 'w'}_${random.join('')}`;
  const answer = awaitAnswer(state);
  try {
    // A window is opened within the press, or not at all.
    const popup = await openPage(addressOf(state), CANAL, { width: 600, height: 720 });
    answer.until(popup);
    return await answer.outcome;
  } finally {
    answer.stop();
  }
}

async function addressOf(state: string): Promise<string> {
  const config = await getNotionOAuthConfig();
  if (!config?.configured || !config.client_id) {
    throw new Error('La conexión con Notion no está configurada todavía.');
  }
  const query = new URLSearchParams({
    client_id: config.client_id,
    response_type: 'code',
    owner: 'user',
    redirect_uri: config.redirect_uri,
    state,
  });
  return `${config.authorize_url}?${query}`;
}

/** Whoever sends a link must not hand their own pages over: only the answer to this very question counts. */
function awaitAnswer(state: string) {
  const cleanups: (() => void)[] = [];
  let resolve = (_: Conexion | null) => {};
  let reject = (_: Error) => {};
  const outcome = new Promise<Conexion | null>((...settle) => {
    [resolve, reject] = settle;
  });
  // Where opening the page fails, nobody waits for it any more.
  outcome.catch(() => {});
  const take = (given: Record<string, unknown>) => {
    if (given.state !== state) return;
    if (given.error) reject(new Error(`Notion: ${given.error}`));
    else if (given.access_token) {
      resolve({
        token: String(given.access_token),
        nombre: String(given.workspace_name || 'Notion'),
      });
    } else resolve(null);
  };

  const onMessage = ({ origin, data }: MessageEvent) => {
    if (origin === location.origin && isRecord(data) && data.source === CANAL) take(data);
  };
  window.addEventListener('message', onMessage);
  cleanups.push(() => window.removeEventListener('message', onMessage));
  cleanups.push(
    onWindowEvent('qv-deep-link', (link) => {
      const url = URL.parse(link);
      if (url?.host === CANAL) take(Object.fromEntries(url.searchParams));
    }),
  );
  const timer = setTimeout(() => resolve(null), LONGEST_WAIT_MS);
  cleanups.push(() => clearTimeout(timer));

  return {
    outcome,
    /** No answer comes from a window that is closed, or was never opened. */
    until(popup: Window | null) {
      if (desktopBridge()?.openOAuth) return;
      const check = setInterval(() => {
        if (!popup || popup.closed) resolve(null);
      }, CLOSED_CHECK_MS);
      cleanups.push(() => clearInterval(check));
    },
    stop() {
      for (const cleanUp of cleanups) cleanUp();
    },
  };
}
