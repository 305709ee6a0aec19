import { createHash } from 'node:crypto';

/**
 * Workers don't follow the page's policy but that of their own file. The spelling checker fetches its
 * program from a "data:" address, files are read under "blob:", and push messages show an icon.
 */
export const SCRIPT_POLICY =
  "default-src 'none'; script-src 'self' 'wasm-unsafe-eval'; connect-src 'self' data: blob:; img-src 'self'";

/** Scripts that stand in the page. One with attributes has an address, or is data. */
const INLINE = /<script>([\s\S]*?)<\/script>/g;
const SETTINGS = /<script id="qv-settings"[^>]*>([^<]*)</;

/** Where the measuring service takes what it measured. */
const COLLECTORS = ['https://*.google-analytics.com', 'https://*.analytics.google.com'];

/** What the page may run, load and reach: its own server, and what its settings name. */
export function pagePolicy(page: string, publicUrl: string): string {
  const hashes = Array.from(page.matchAll(INLINE), ([, code = '']) => {
    return `'sha256-${createHash('sha256').update(code).digest('base64')}'`;
  });
  const { backendUrl, deployment } = JSON.parse(SETTINGS.exec(page)?.[1] || '{}');
  const measuring = originOf(deployment?.analyticsLoaderUrl);
  const reached = [
    // Older Safari doesn't count a websocket to the own server as 'self'.
    ...[publicUrl, backendUrl]
      .flatMap(originOf)
      .flatMap((own) => [own, own.replace(/^http/, 'ws')]),
    ...measuring.flatMap((origin) => [origin, ...COLLECTORS]),
  ];
  const policy: Record<string, string[]> = {
    'default-src': ["'none'"],
    'script-src': ["'self'", "'wasm-unsafe-eval'", ...hashes, ...measuring],
    'worker-src': ["'self'"],
    'manifest-src': ["'self'"],
    // The editor, its menus and diagrams write styles while they run. Stored pages bring sheets and fonts.
    'style-src': ["'self'", "'unsafe-inline'", 'https:'],
    'font-src': ["'self'", 'data:', 'https:'],
    // Texts show pictures and sounds from anywhere.
    'img-src': ["'self'", 'data:', 'blob:', 'https:', 'http:'],
    'media-src': ["'self'", 'data:', 'blob:', 'https:', 'http:'],
    // What the page holds itself is read under these two names.
    'connect-src': ["'self'", 'data:', 'blob:', ...reached],
    // PDFs that were read before, and stored pages, which the server sends with a policy of their own.
    'frame-src': ["'self'", 'blob:'],
    'base-uri': ["'none'"],
    'form-action': ["'none'"],
    // In another site's frame, people could be led to let a program in without seeing it.
    'frame-ancestors': ["'self'"],
  };
  return Object.entries(policy)
    .map(([directive, sources]) => `${directive} ${sources.join(' ')}`)
    .join('; ');
}

const originOf = (address: unknown): string[] =>
  typeof address === 'string' && URL.canParse(address) ? [new URL(address).origin] : [];
