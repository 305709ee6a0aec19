import { createReadStream } from 'node:fs';
import { readFile, stat } from 'node:fs/promises';
import { Readable } from 'node:stream';
import { refuse } from '../refusal';
import { SANDBOX, underOurBar, VARY } from './foreignPage';

/** What a browser shows without running anything in it. All else is saved instead of opened. */
const shown = /^(image\/(?!svg)|audio\/|video\/|application\/(pdf|json)$|text\/(plain|markdown)$)/;

/** One type with its parameters. Of several, a browser would follow another one than we looked at. */
const wellFormed = /^[\w.+-]+\/[\w.+-]+(\s*;\s*[\w-]+=([\w.+-]+|"[^"\\]*"))*$/;

/** The application's page runs scripts of this very server: none of them may be one that somebody uploaded. */
const runnable = /(java|ecma|j|live)script/i;

const page = /^(text\/html|application\/xhtml\+xml)\b/i;

/** A stored file as a reply, or the piece of it that a player asks for. `nameOf` says what it is saved as. */
export async function sendFile(
  request: Request,
  file: string,
  declaredType: string,
  cacheControl: string,
  nameOf?: () => Promise<string | null>,
): Promise<Response> {
  const isSound = wellFormed.test(declaredType) && !runnable.test(declaredType);
  const mimeType = isSound ? declaredType : 'application/octet-stream';
  const headers = new Headers({
    'content-type': /^text\/[^;]+$/.test(mimeType) ? `${mimeType}; charset=utf-8` : mimeType,
    'cache-control': cacheControl,
    // Whatever was uploaded must never act as a page of the application.
    'x-content-type-options': 'nosniff',
    'content-security-policy': 'sandbox',
  });
  if (!shown.test(mimeType.split(';')[0]?.trim().toLowerCase() ?? '')) {
    const name = await nameOf?.();
    headers.set('content-disposition', name ? `attachment; ${asParameter(name)}` : 'attachment');
  }
  return sendPiece(request, file, headers);
}

/** A file's name in a header, which has letters of one alphabet only. */
const asParameter = (name: string) => {
  const escaped = (mark: string) => `%${mark.charCodeAt(0).toString(16).toUpperCase()}`;
  return `filename*=UTF-8''${encodeURIComponent(name).replace(/['()*]/g, escaped)}`;
};

/**
 * A stored HTML file as the page it is. Its scripts run in an origin of their own, wherever it is opened:
 * in a frame, in a window, or by a link.
 */
export async function sendPage(
  request: Request,
  file: string,
  declaredType: string,
  cacheControl: string,
): Promise<Response> {
  if (!page.test(declaredType) && !/\.x?html?$/.test(file)) {
    return refuse(415, 'Ese archivo no es una página.');
  }
  // Browsers say so where they ask over https, and on this very machine.
  if (request.headers.get('sec-fetch-dest') === 'document') return underOurBar(request);
  const headers = new Headers({
    'content-type': (await namesItsCharset(file)) ? 'text/html' : 'text/html; charset=utf-8',
    'cache-control': cacheControl,
    'x-content-type-options': 'nosniff',
    // The address opens the file for whoever reads it.
    'referrer-policy': 'no-referrer',
    'content-security-policy': `sandbox ${SANDBOX}`,
    vary: VARY,
  });
  const found = await stat(file).catch(() => null);
  // What is longer is sent as it is, without being read here.
  if (!found?.isFile() || found.size > 10 * MB) return sendPiece(request, file, headers);
  return new Response(new Uint8Array(withStorage(await readFile(file))), { headers });
}

const MB = 2 ** 20;

/**
 * Many small programs keep their state in the browser's storage, which refuses a page without an origin, and
 * so ends them. Theirs goes with the page.
 */
const STORAGE = Buffer.from(`<script>
  for (const name of ['localStorage', 'sessionStorage']) {
    const kept = new Map();
    const value = {
      getItem: (key) => kept.get(String(key)) ?? null,
      setItem: (key, text) => void kept.set(String(key), String(text)),
      removeItem: (key) => void kept.delete(String(key)),
      clear: () => kept.clear(),
      key: (at) => [...kept.keys()][at] ?? null,
      get length() { return kept.size; },
    };
    Object.defineProperty(window, name, { value });
  }
  document.currentScript.remove();
</script>`);

/** A comment ends at its first end: were there two ways to read them, a page full of them would take years. */
const BEGINNING = /^(?:\xef\xbb\xbf)?(?:\s|<!--(?:(?!-->)[\s\S])*-->)*<!doctype[^>]*>/i;

/** Behind what tells a browser how to read the page, which has to come first. */
function withStorage(page: Buffer): Buffer {
  const start = page.toString('latin1', 0, 1024);
  const isWide = /^(\xff\xfe|\xfe\xff)/.test(start);
  if (isWide) return page;
  const [first = ''] = BEGINNING.exec(start) ?? [];
  const at = first.length;
  return Buffer.concat([page.subarray(0, at), STORAGE, page.subarray(at)]);
}

/** Old pages are often written in another alphabet than ours, and say so in their first lines. */
async function namesItsCharset(file: string): Promise<boolean> {
  const start = createReadStream(file, { end: 1023, encoding: 'latin1' });
  const text = (await start.toArray().catch(() => [])).join('');
  return /<meta[^>]+charset/i.test(text);
}

async function sendPiece(request: Request, file: string, headers: Headers): Promise<Response> {
  const found = await stat(file).catch(() => null);
  if (!found?.isFile()) return refuse(404, 'Ese archivo no existe.');
  headers.set('accept-ranges', 'bytes');
  const range = readRange(request.headers.get('range'), found.size);
  if (range === 'outside') {
    headers.set('content-range', `bytes */${found.size}`);
    return new Response(null, { status: 416, headers });
  }
  const { start, end } = range ?? { start: 0, end: found.size - 1 };
  if (range) headers.set('content-range', `bytes ${start}-${end}/${found.size}`);
  headers.set('content-length', String(end - start + 1));
  const isEmpty = request.method === 'HEAD' || found.size === 0;
  const body = isEmpty ? null : Readable.toWeb(createReadStream(file, { start, end }));
  return new Response(body as ReadableStream | null, { status: range ? 206 : 200, headers });
}

/** One range of bytes. Anything else that the header can hold is answered with the whole file. */
export function readRange(
  header: string | null,
  size: number,
): { start: number; end: number } | 'outside' | null {
  const [, from = '', to = ''] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? [];
  if (!from && !to) return null;
  const start = from ? Number(from) : Math.max(0, size - Number(to));
  const end = from && to ? Math.min(Number(to), size - 1) : size - 1;
  if (from && to && Number(to) < start) return null;
  return start < size ? { start, end } : 'outside';
}
