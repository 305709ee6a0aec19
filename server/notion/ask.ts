/*
 * Sends a request to Notion's API and gives back its answer, checked against the shape that the
 * caller names. Lost connections and busy answers are tried again after a pause; a refused token
 * or page ends it at once, with a message for the person.
 */
import { setTimeout as wait } from 'node:timers/promises';
import type { ZodType } from 'zod';
import { refuse } from '../refusal';
import type { Settings } from '../settings';

export interface Notion {
  settings: Pick<Settings, 'notionUrl'>;
  token: string;
  signal: AbortSignal;
}

/** The shapes of its answers are those of this day. */
const VERSION = '2022-06-28';
const PATIENCE = 30_000;
const MOST_TRIES = 6;
const LONGEST_PAUSE = 30;

/** One request to Notion. It slows callers down, and says for how long. */
export async function askNotion<Answer>(
  { settings, token, signal }: Notion,
  shape: ZodType<Answer>,
  path: string,
  body?: object,
): Promise<Answer> {
  for (let tried = 1; ; tried += 1) {
    // A request that fails or times out becomes null here and counts as a 503 below, so it is
    // tried again like one to a busy server.
    const response = await fetch(`${settings.notionUrl}/v1/${path}`, {
      method: body ? 'POST' : 'GET',
      headers: {
        authorization: `Bearer ${token}`,
        'notion-version': VERSION,
        ...(body ? { 'content-type': 'application/json' } : {}),
      },
      redirect: 'error',
      signal: AbortSignal.any([signal, AbortSignal.timeout(PATIENCE)]),
      ...(body ? { body: JSON.stringify(body) } : {}),
    }).catch(() => null);
    if (response?.ok) return shape.parse(await response.json());
    const status = response?.status ?? 503;
    await response?.body?.cancel();
    if (status === 401) refuse(400, 'Notion no acepta ese token.');
    if (status === 403 || status === 404) refuse(404, 'Notion no deja leer esa página.');
    const isBusy = status === 429 || status >= 500;
    if (!isBusy || tried === MOST_TRIES || signal.aborted) {
      refuse(502, 'Notion no responde. Probá de nuevo en unos minutos.');
    }
    // A missing header, or one that holds a date, gives 0 or NaN, and the count of tries is the
    // pause instead: 1, 2, 3, 4 and 5 seconds before the sixth try.
    const asked = Number(response?.headers.get('retry-after')) || tried;
    await wait(Math.min(asked, LONGEST_PAUSE) * 1000, undefined, { signal });
  }
}
