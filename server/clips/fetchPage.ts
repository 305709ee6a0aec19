import { decodedAs, decodedText } from '../../src/records/decodedText';
import { bytesOf, nextAddress, type Reach, requestPublic } from '../publicRequest';

export interface FetchedPage {
  /** Where the page was in the end. */
  url: string;
  html: string;
  /** Longer than what is read of one: the end is missing. */
  isCut: boolean;
}

const LARGEST = 5 * 1024 * 1024;
const MOST_REDIRECTS = 5;
const HEADERS = {
  accept: 'text/html,application/xhtml+xml',
  'accept-language': 'es,en;q=0.8',
  'user-agent': 'Mozilla/5.0 (compatible; Quorvanelle)',
};

/** The page at an address that somebody gave; null where there is none to read. */
export async function fetchPage(address: string, reach: Reach): Promise<FetchedPage | null> {
  let url = new URL(address);
  for (let hop = 0; hop <= MOST_REDIRECTS; hop += 1) {
    const response = await requestPublic(url, reach, { headers: HEADERS });
    const next = nextAddress(response, url);
    if (next) {
      response.destroy();
      url = next;
      continue;
    }
    const { 'content-type': type = '' } = response.headers;
    if (response.statusCode !== 200 || !/^(?:text\/|application\/xhtml)/i.test(type)) {
      response.destroy();
      return null;
    }
    const bytes = await bytesOf(response, LARGEST);
    return { url: url.href, html: decoded(bytes, type), isCut: bytes.length > LARGEST };
  }
  return null;
}

function decoded(bytes: Buffer, type: string): string {
  const named = /charset=["']?([\w-]+)/i;
  const start = bytes.subarray(0, 2048).toString('latin1');
  const charset = (named.exec(type) ?? named.exec(start))?.[1];
  if (!charset) return decodedText(bytes);
  try {
    return decodedAs(charset, bytes);
  } catch {
    return decodedText(bytes);
  }
}
