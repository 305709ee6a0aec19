import { type IncomingMessage, request as plainRequest } from 'node:http';
import { request as secureRequest } from 'node:https';
import { createBrotliDecompress, createGunzip, createInflate } from 'node:zlib';
import { isPrivateHost, publicLookup } from '../publicNetwork';

export interface FetchedPage {
  /** Where the page was in the end. */
  url: string;
  html: string;
  /** Longer than what is read of one: the end is missing. */
  isCut: boolean;
}

interface Limits {
  /** The own network holds machines that trust whoever is inside: only where somebody allowed it. */
  allowsPrivate: boolean;
  signal: AbortSignal;
}

const LARGEST = 5 * 1024 * 1024;
const MOST_REDIRECTS = 5;

/** The page at an address that somebody gave; null where there is none to read. */
export async function fetchPage(address: string, limits: Limits): Promise<FetchedPage | null> {
  let url = new URL(address);
  for (let hop = 0; hop <= MOST_REDIRECTS; hop += 1) {
    const response = await ask(url, limits);
    const { location, 'content-type': type = '' } = response.headers;
    if (location && [301, 302, 303, 307, 308].includes(response.statusCode ?? 0)) {
      response.destroy();
      url = new URL(location, url);
      continue;
    }
    if (response.statusCode !== 200 || !/^(?:text\/|application\/xhtml)/i.test(type)) {
      response.destroy();
      return null;
    }
    const bytes = await bytesOf(response);
    return { url: url.href, html: decoded(bytes, type), isCut: bytes.length > LARGEST };
  }
  return null;
}

function ask(url: URL, { allowsPrivate, signal }: Limits): Promise<IncomingMessage> {
  if (!/^https?:$/.test(url.protocol)) throw new Error(`Not a web address: ${url.protocol}`);
  if (!allowsPrivate && isPrivateHost(url)) throw new Error('A private address');
  const request = url.protocol === 'https:' ? secureRequest : plainRequest;
  return new Promise((resolve, reject) => {
    const options = {
      signal,
      ...(allowsPrivate ? {} : { lookup: publicLookup }),
      headers: {
        accept: 'text/html,application/xhtml+xml',
        'accept-encoding': 'gzip, br',
        'accept-language': 'es,en;q=0.8',
        'user-agent': 'Mozilla/5.0 (compatible; Quorvanelle)',
      },
    };
    request(url, options, resolve).on('error', reject).end();
  });
}

async function bytesOf(response: IncomingMessage): Promise<Buffer> {
  const unpack = { gzip: createGunzip, br: createBrotliDecompress, deflate: createInflate };
  const packing = unpack[response.headers['content-encoding'] as keyof typeof unpack];
  const stream = packing ? response.pipe(packing()) : response;
  response.on('error', (error) => stream.destroy(error));
  const parts: Buffer[] = [];
  let length = 0;
  for await (const part of stream) {
    parts.push(part);
    length += part.length;
    if (length > LARGEST) break;
  }
  response.destroy();
  return Buffer.concat(parts);
}

function decoded(bytes: Buffer, type: string): string {
  const named = /charset=["']?([\w-]+)/i;
  const start = bytes.subarray(0, 2048).toString('latin1');
  const charset = (named.exec(type) ?? named.exec(start))?.[1] ?? 'utf-8';
  try {
    return new TextDecoder(charset).decode(bytes);
  } catch {
    return new TextDecoder().decode(bytes);
  }
}
