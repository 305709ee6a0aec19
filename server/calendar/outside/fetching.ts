import { bytesOf, nextAddress, requestPublic } from '../../publicRequest';
import type { Settings } from '../../settings';
import { refusalOf, unreachable } from '../../tools/ask';
import type { Send } from './caldav';

const PATIENCE = 30_000;
const LARGEST = 20 * 1024 * 1024;
const MOST_REDIRECTS = 5;

/** One request to a calendar's server, which is in the public network unless somebody allowed others. */
export const sender =
  ({ calendarsFromOwnNetwork: allowsPrivate }: Settings): Send =>
  async (url, { headers: given, ...question }) => {
    const asked = { ...question, headers: { 'user-agent': 'Quorvanelle', ...given } };
    const signal = AbortSignal.timeout(PATIENCE);
    try {
      const response = await requestPublic(url, { allowsPrivate, signal }, asked);
      const bytes = await bytesOf(response, LARGEST);
      if (bytes.length > LARGEST) throw new Error('Too long an answer');
      const headers = new Headers();
      for (const [name, value] of Object.entries(response.headers)) {
        if (value) headers.set(name, String(value));
      }
      const next = nextAddress(response, url);
      if (next) headers.set('location', next.href);
      return { status: response.statusCode ?? 0, headers, text: bytes.toString('utf8') };
    } catch (error) {
      console.warn(`[calendars] ${url.host}:`, error instanceof Error ? error.message : error);
      throw unreachable();
    }
  };

export interface FetchedFile {
  text: string;
  headers: Headers;
}

/** The file at an address that somebody gave; null where it is still the one with that mark. */
export async function fetchFile(
  send: Send,
  address: string,
  etag: string | null,
): Promise<FetchedFile | null> {
  let url = new URL(address);
  for (let hop = 0; hop <= MOST_REDIRECTS; hop += 1) {
    const headers = { accept: 'text/calendar, */*' };
    const answer = await send(url, {
      method: 'GET',
      headers: etag ? { ...headers, 'if-none-match': etag } : headers,
    });
    const location = answer.headers.get('location');
    if (answer.status === 304) return null;
    if (answer.status < 300) return answer;
    if (answer.status >= 400 || !location) throw refusalOf(answer.status);
    url = new URL(location);
  }
  throw refusalOf(508);
}
