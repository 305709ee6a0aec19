import { createHash } from 'node:crypto';
import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { brotliCompressSync } from 'node:zlib';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { pagePolicy } from './pagePolicy';
import { startTestServer, type TestServer } from './testing/server';

let folder: string;
let server: TestServer;
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'quorvanelle-application-'));
  const buildDir = join(folder, 'build');
  await mkdir(join(buildDir, 'assets'), { recursive: true });
  await writeFile(join(folder, 'secret.json'), '{}');
  await writeFile(join(buildDir, 'assets', 'a.js'), 'go()');
  await writeFile(join(buildDir, 'logo.svg'), '<svg/>');
  await writeFile(
    join(buildDir, 'index.html'),
    '<script>go()</script><script id="qv-settings" type="application/json">{}</script>',
  );
  server = await startTestServer({ buildDir, flags: { showTasks: false } });
});
afterAll(async () => {
  await server.stop();
  await rm(folder, { recursive: true });
});

test.each([
  ['/', 200, 'text/html', 'no-cache'],
  ['/workspace?tab=tasks', 200, 'text/html', 'no-cache'],
  ['/share/50%', 200, 'text/html', 'no-cache'],
  ['/assets/a.js', 200, 'text/javascript', 'public, max-age=31536000, immutable'],
  // A page that asks for a file of the build before must hear that it's gone.
  ['/assets/gone.js', 404, 'text/plain', null],
  ['/..%2fsecret.json', 404, 'text/plain', null],
])('%s answers %s with %s', async (path, status, type, caching) => {
  const response = await fetch(server.url + path);
  expect(response.status).toBe(status);
  expect(response.headers.get('content-type')).toContain(type);
  expect(response.headers.get('cache-control')).toBe(caching);
});

test('pages hear which areas are switched off', async () => {
  const flags = await (await fetch(`${server.url}/api/flags`)).json();
  expect(flags).toMatchObject({ showTasks: false, showMemory: true });
});

test('what a browser has already is not sent again', async () => {
  const address = `${server.url}/logo.svg`;
  const first = await fetch(address);
  expect(await first.text()).toBe('<svg/>');
  const headers = { 'if-none-match': first.headers.get('etag') ?? '' };
  expect((await fetch(address, { headers })).status).toBe(304);
  await writeFile(join(folder, 'build', 'logo.svg'), '<svg />');
  expect((await fetch(address, { headers })).status).toBe(200);
});

test('the page runs its own scripts alone, and no other site shows it in a frame', async () => {
  const { headers } = await fetch(`${server.url}/oauth/consent`);
  const policy = headers.get('content-security-policy');
  const hash = createHash('sha256').update('go()').digest('base64');
  expect(policy).toContain(`script-src 'self' 'wasm-unsafe-eval' 'sha256-${hash}';`);
  expect(policy).toContain("frame-ancestors 'self'");
});

test('a page may reach the backend and the measuring service that its settings name', () => {
  const settings = {
    backendUrl: 'https://back.example/x',
    deployment: { analyticsLoaderUrl: 'https://tag.example/a.js' },
  };
  const page = `<script id="qv-settings" type="application/json">${JSON.stringify(settings)}</script>`;
  const policy = pagePolicy(page, 'http://own.example');
  const reached = /connect-src ([^;]*)/.exec(policy)?.[1]?.split(' ');
  for (const address of ['ws://own.example', 'wss://back.example', 'https://tag.example']) {
    expect(reached).toContain(address);
  }
  expect(policy).toMatch(/script-src [^;]* https:..tag.example;/);
});

test('scripts travel as small as the browser can take them', async () => {
  for (const encoding of ['gzip, br', 'gzip', 'identity']) {
    const headers = { 'accept-encoding': encoding };
    const response = await fetch(`${server.url}/assets/a.js`, { headers });
    const smallest = { 'gzip, br': 'br', gzip: 'gzip' }[encoding] ?? null;
    expect(response.headers.get('content-encoding')).toBe(smallest);
    expect(await response.text()).toBe('go()');
  }
});

test('what the build has packed goes out as it is', async () => {
  const file = join(folder, 'build', 'assets', 'b.js');
  await writeFile(file, 'go()');
  await writeFile(`${file}.br`, brotliCompressSync('go() // packed'));
  const response = await fetch(`${server.url}/assets/b.js`, {
    headers: { 'accept-encoding': 'br' },
  });
  expect(await response.text()).toBe('go() // packed');
});
