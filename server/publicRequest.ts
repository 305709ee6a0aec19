import { type IncomingMessage, request as plainRequest } from 'node:http';
import { request as secureRequest } from 'node:https';
import { createBrotliDecompress, createGunzip, createInflate } from 'node:zlib';
import { isPrivateHost, publicLookup } from './publicNetwork';

export interface Reach {
  /** The own network holds machines that trust whoever is inside: only where somebody allowed it. */
  allowsPrivate: boolean;
  signal: AbortSignal;
}

interface Question {
  method?: string;
  headers: Record<string, string>;
  body?: string | undefined;
}

/** One request to an address that somebody gave. Where it leads on to is for the caller to follow. */
export function requestPublic(
  url: URL,
  { allowsPrivate, signal }: Reach,
  { method = 'GET', headers, body }: Question,
): Promise<IncomingMessage> {
  if (!/^https?:$/.test(url.protocol)) throw new Error(`Not a web address: ${url.protocol}`);
  if (!allowsPrivate && isPrivateHost(url)) throw new Error('A private address');
  const request = url.protocol === 'https:' ? secureRequest : plainRequest;
  return new Promise((resolve, reject) => {
    const options = {
      method,
      signal,
      headers: { 'accept-encoding': 'gzip, br', ...headers },
      ...(allowsPrivate ? {} : { lookup: publicLookup }),
    };
    request(url, options, resolve).on('error', reject).end(body);
  });
}

/** Where an answer sends its reader on to; null where it is the one to read. */
export function nextAddress({ statusCode = 0, headers }: IncomingMessage, url: URL): URL | null {
  const leadsOn = [301, 302, 303, 307, 308].includes(statusCode) && headers.location;
  return leadsOn ? new URL(leadsOn, url) : null;
}

/** Somewhat more than `largest` where there is more. */
export async function bytesOf(response: IncomingMessage, largest: number): Promise<Buffer> {
  const unpack = { gzip: createGunzip, br: createBrotliDecompress, deflate: createInflate };
  const packing = unpack[response.headers['content-encoding'] as keyof typeof unpack];
  const stream = packing ? response.pipe(packing()) : response;
  response.on('error', (error) => stream.destroy(error));
  const parts: Buffer[] = [];
  let length = 0;
  for await (const part of stream) {
    parts.push(part);
    length += part.length;
    if (length > largest) break;
  }
  response.destroy();
  return Buffer.concat(parts);
}
