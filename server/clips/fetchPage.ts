import { type LookupAddress, lookup } from 'node:dns';
import { type IncomingMessage, request as plainRequest } from 'node:http';
import { request as secureRequest } from 'node:https';
import { BlockList, isIP, type LookupFunction } from 'node:net';
import { createBrotliDecompress, createGunzip, createInflate } from 'node:zlib';

export interface FetchedPage {
  /** Where the page was in the end. */
  url: string;
  html: string;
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
    return { url: url.href, html: decoded(await bytesOf(response), type) };
  }
  return null;
}

function ask(url: URL, { allowsPrivate, signal }: Limits): Promise<IncomingMessage> {
  if (!/^https?:$/.test(url.protocol)) throw new Error(`Not a web address: ${url.protocol}`);
  const host = url.hostname.replace(/^\[|\]$/g, '');
  // An address in figures is never looked up.
  if (!allowsPrivate && isIP(host) && isPrivate(host)) throw new Error('A private address');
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

/** Looks a name up for the very connection that is made: it can't turn out to be another address afterwards. */
const publicLookup: LookupFunction = (host, options, done) => {
  lookup(host, { ...options, all: true }, (error, found) => {
    const addresses = (found ?? []) as LookupAddress[];
    const [first] = addresses;
    const refused = addresses.some(({ address }) => isPrivate(address));
    if (error || refused || !first) return done(error ?? new Error('A private address'), '', 4);
    if (options.all) return done(null, addresses);
    done(null, first.address, first.family);
  });
};

const privateAddresses = new BlockList();
for (const range of `
  0.0.0.0/8 10.0.0.0/8 100.64.0.0/10 127.0.0.0/8 169.254.0.0/16 172.16.0.0/12 192.0.0.0/24 192.168.0.0/16
  198.18.0.0/15 224.0.0.0/3 ::/127 64:ff9b::/96 2002::/16 fc00::/7 fe80::/10 ff00::/8`
  .trim()
  .split(/\s+/)) {
  const [address = '', bits] = range.split('/');
  privateAddresses.addSubnet(address, Number(bits), address.includes(':') ? 'ipv6' : 'ipv4');
}

/** Addresses that lead into some network's inside; also where they are written as those of the newer kind. */
export const isPrivate = (address: string): boolean =>
  privateAddresses.check(address, isIP(address) === 6 ? 'ipv6' : 'ipv4');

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
