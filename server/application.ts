import { readFile } from 'node:fs/promises';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname, join, normalize } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants } from 'node:zlib';
import { pagePolicy, SCRIPT_POLICY } from './pagePolicy';
import type { Services } from './services';
import { PROJECT } from './settings';

const contentTypes: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.mjs': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.webmanifest': 'application/manifest+json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.wasm': 'application/wasm',
  '.onnx': 'application/octet-stream',
  '.txt': 'text/plain; charset=utf-8',
  '.aff': 'text/plain; charset=utf-8',
  '.dic': 'text/plain; charset=utf-8',
};

/** The built application: its files, and its page for every other address. */
export async function applicationFile(
  services: Services,
  path: string,
  encodings = '',
): Promise<Response> {
  const { buildDir } = services.settings;
  const name = normalize(decoded(path)).replace(/^([/\\]|\.\.[/\\])+/, '');
  const extension = extname(name);
  if (extension && extension !== '.html') {
    const content = await readFile(join(buildDir, name)).catch(() => null);
    if (!content) return new Response('Not found', { status: 404 });
    const isAsset = name.startsWith('assets/');
    const isSmaller = isAsset && /^\.(?:m?js|css)$/.test(extension) && /\bbr\b/.test(encodings);
    return new Response(isSmaller ? await brotliOf(join(buildDir, name), content) : content, {
      headers: {
        ...(isSmaller && { 'content-encoding': 'br', vary: 'accept-encoding' }),
        'content-type': contentTypes[extension] ?? 'application/octet-stream',
        // Names under assets/ change with their content; everything else is asked for anew.
        'cache-control': isAsset ? 'public, max-age=31536000, immutable' : 'no-cache',
        ...(/^\.m?js$/.test(extension) && { 'content-security-policy': SCRIPT_POLICY }),
      },
    });
  }
  const page = withSettings(await readFile(join(buildDir, 'index.html'), 'utf8'), services);
  return new Response(page, {
    headers: {
      'content-type': 'text/html; charset=utf-8',
      'cache-control': 'no-cache',
      'content-security-policy': pagePolicy(page, services.settings.publicUrl),
    },
  });
}

/** Each is packed once. Names change with their content, so a new build begins anew. */
const packed = new Map<string, Promise<Uint8Array<ArrayBuffer>>>();

/** The build has packed what the first visit waits for; any other file is packed when it is first asked for. */
function brotliOf(file: string, content: Uint8Array): Promise<Uint8Array<ArrayBuffer>> {
  const known = packed.get(file);
  if (known) return known;
  const options = { params: { [constants.BROTLI_PARAM_QUALITY]: QUALITY } };
  const made = readFile(`${file}.br`)
    .catch(() => brotli(content, options))
    .then((data) => new Uint8Array(data));
  packed.set(file, made);
  return made;
}

const brotli = promisify(brotliCompress);
/** Of 11; the last ones take ten times as long. */
const QUALITY = 9;

/** An address that breaks the rules for "%" names no file; the application then says what it makes of it. */
function decoded(path: string): string {
  try {
    return decodeURIComponent(path);
  } catch {
    return path;
  }
}

/** Hands the page its backend's address and public key, so that one build serves any backend. */
export function withSettings(page: string, { secrets, push, settings: own }: Services): string {
  const settings = JSON.stringify({
    backendUrl: '',
    publicUrl: own.publicUrl,
    anonKey: secrets.anonymousKey,
    pushKey: push.publicKey,
    deployment: {
      phoneAppId: own.phoneAppId,
      googleSignIn: own.googleClientId !== null,
      ...own.deployment,
    },
  });
  return page.replace(
    /(<script id="qv-settings" type="application\/json">)[^<]*(<\/script>)/,
    (_, open: string, close: string) => open + settings.replaceAll('<', '\\u003c') + close,
  );
}

export type PageServer = (request: IncomingMessage, response: ServerResponse) => void;

/** The application straight from its sources, with hot reload. */
export async function developmentPages(services: Services): Promise<PageServer> {
  const { createServer } = await import('vite');
  const vite = await createServer({
    root: PROJECT,
    appType: 'spa',
    server: { middlewareMode: true },
    plugins: [
      { name: 'page-settings', transformIndexHtml: (page) => withSettings(page, services) },
    ],
  });
  return vite.middlewares;
}
