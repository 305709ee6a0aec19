import { randomBytes, randomUUID } from 'node:crypto';
import { mkdir, readdir, writeFile } from 'node:fs/promises';
import { request } from 'node:http';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { sql } from '../database/sql';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { signedFor, upload } from '../testing/uploads';
import { removeDiscarded } from './cleaning';
import { readRange } from './serving';
import { signObject } from './signing';

let server: TestServer;
let ana: TestPerson;
let carla: TestPerson;
/** Of Ana alone. */
let workspace: string;

beforeAll(async () => {
  server = await startTestServer({ storageQuotaMb: 1 });
  [ana, carla] = [await server.person('ana'), await server.person('carla')];
  workspace = await newWorkspace();
});
afterAll(() => server.stop());

async function newWorkspace(): Promise<string> {
  return (await ana.call('create-workspace', { name: 'Estudio' })).body.data.id;
}

function filesIn(folder: string): Promise<string[]> {
  const place = join(server.services.settings.dataDir, 'storage', folder);
  return readdir(place).catch(() => []);
}

test('a file is seen through its signed address alone, and by members alone', async () => {
  const { url, status } = await upload(server, ana, workspace, { body: 'secreto' });
  expect(status).toBe(200);
  const signed = (await signedFor(ana, workspace, url)) ?? '';
  expect(await (await fetch(signed)).text()).toBe('secreto');

  expect((await fetch(url)).status).toBe(403);
  expect((await fetch(signed.replace('/sign/', '/public/'))).status).toBe(403);
  const asked = await carla.call('sign-assets', { workspace_id: workspace, urls: [url] });
  expect(asked.status).toBe(403);
  const own = (await carla.call('create-workspace', { name: 'Otro' })).body.data.id;
  expect(await signedFor(carla, own, url)).toBeUndefined();
});

test('a signature opens one file until it expires', async () => {
  const [one, other] = [await upload(server, ana, workspace), await upload(server, ana, workspace)];
  const open = async (path: string, token: string) =>
    (await fetch(`${server.url}/storage/v1/object/sign/editor-assets/${path}?token=${token}`))
      .status;
  const { secrets } = server.services;
  const now = Math.floor(Date.now() / 1000);
  const valid = signObject(secrets, one.path, now + 60);
  expect(await open(one.path, valid)).toBe(200);
  expect(await open(other.path, valid)).toBe(403);
  expect(await open(one.path, valid.replace(String(now + 60), String(now + 6000)))).toBe(403);
  expect(await open(one.path, signObject(secrets, one.path, now - 1))).toBe(403);
  expect(await open(one.path, '')).toBe(403);
});

test('a signed address never leads to another server', async () => {
  const { path } = await upload(server, ana, workspace);
  const elsewhere = `https://other.example/storage/v1/object/public/editor-assets/${path}`;
  const signed = await signedFor(ana, workspace, elsewhere);
  expect(signed).toMatch(server.services.settings.publicUrl);
});

test('a name is taken once, and strangers neither store nor delete', async () => {
  const name = `${randomUUID()}.txt`;
  expect((await upload(server, carla, workspace, { name })).status).toBe(403);
  expect((await upload(server, { token: 'x' }, workspace, { name })).status).toBe(401);
  const { url, path, status } = await upload(server, ana, workspace, { name, body: 'uno' });
  expect(status).toBe(200);
  expect((await upload(server, ana, workspace, { name, body: 'dos' })).status).toBe(409);
  const signed = (await signedFor(ana, workspace, url)) ?? '';

  expect(await remove(carla, path)).toBe(403);
  expect(await (await fetch(signed)).text()).toBe('uno');
  expect(await remove(ana, path)).toBe(200);
  expect((await fetch(signed)).status).toBe(404);
  expect(await filesIn(`editor-assets/${workspace}`)).not.toContain(name);
});

async function remove({ token }: TestPerson, path: string): Promise<number> {
  const address = `${server.url}/storage/v1/object/editor-assets/${path}`;
  const headers = { authorization: `Bearer ${token}` };
  return (await fetch(address, { method: 'DELETE', headers })).status;
}

test('many files that arrive at once fit into the quota together', async () => {
  const crowded = await newWorkspace();
  const body = new Uint8Array(400 * 1024);
  const stored = await Promise.all(
    Array.from({ length: 6 }, () => upload(server, ana, crowded, { body })),
  );
  expect(stored.map(({ status }) => status).sort()).toEqual([200, 200, 429, 429, 429, 429]);
  expect(await filesIn(`editor-assets/${crowded}`)).toHaveLength(2);
});

test('what lies outside of any workspace is seen by everybody and deleted by its uploader', async () => {
  const { path, url } = await upload(server, ana, 'shared');
  expect((await fetch((await signedFor(carla, 'shared', url)) ?? '')).status).toBe(200);
  expect(await remove(carla, path)).toBe(403);
  expect(await remove(ana, path)).toBe(200);
});

test.each([
  '..%2f..%2f..%2fsecrets.json',
  '%2e%2e/%2e%2e/%2e%2e/secrets.json',
  '../../../secrets.json',
  `shared/..%2f${randomUUID()}.txt`,
  `shared/${randomUUID()}.t%00xt`,
  `shared/${randomUUID()}`,
  'shared/notes.txt',
])('"%s" names no file', async (path) => {
  for (const [method, place] of [
    ['POST', 'editor-assets'],
    ['GET', 'public/releases'],
    ['GET', 'public/avatars'],
  ] as const) {
    // Node's own request leaves the dots in the address; fetch would resolve them first.
    const status = await new Promise((resolve, reject) => {
      const headers = { authorization: `Bearer ${ana.token}` };
      const address = new URL(server.url);
      const asked = request(
        {
          host: address.hostname,
          port: address.port,
          method,
          headers,
          path: `/storage/v1/object/${place}/${path}`,
        },
        (response) => resolve(response.resume().statusCode),
      );
      asked.on('error', reject).end(method === 'POST' ? 'x' : undefined);
    });
    expect([400, 404]).toContain(status);
  }
});

test.each([
  ['text/html', true],
  ['image/svg+xml', true],
  ['application/xhtml+xml', true],
  ['TEXT/XML; charset=utf-8', true],
  ['image/png, text/html', true],
  ['text/javascript', true],
  ['application/x-ecmascript', true],
  ['text/csv', true],
  ['image/png', false],
  ['video/mp4; codecs="avc1.42E01E, mp4a.40.2"', false],
  ['application/pdf', false],
])('%s is saved instead of opened: %s', async (type, saved) => {
  const { url } = await upload(server, ana, workspace, { type, body: '<script></script>' });
  const { headers } = await fetch((await signedFor(ana, workspace, url)) ?? '');
  expect(headers.get('content-disposition')).toBe(saved ? 'attachment' : null);
  expect(headers.get('content-type')).not.toContain('script');
  expect(headers.get('x-content-type-options')).toBe('nosniff');
  expect(headers.get('content-security-policy')).toBe('sandbox');
});

test('what is saved gets the name that people gave it', async () => {
  const { url, path } = await upload(server, ana, workspace, {
    type: 'application/zip',
    name: `${randomUUID()}.zip`,
  });
  const about = { workspace_id: workspace, file_url: url, file_path: path };
  await ana.call('register-document-file', { ...about, file_name: "Año 'nuevo'" });
  const { headers } = await fetch((await signedFor(ana, workspace, url)) ?? '');
  expect(headers.get('content-disposition')).toBe(
    "attachment; filename*=UTF-8''A%C3%B1o%20%27nuevo%27.zip",
  );
});

test('a stored page is shown as one, in an origin of its own', async () => {
  const old = { type: 'text/html', body: '<meta charset="latin1"><script></script>' };
  const { url } = await upload(server, ana, workspace, old);
  const signed = (await signedFor(ana, workspace, url)) ?? '';
  const address = signed.replace('/object/sign/', '/object/page/');
  const { headers, status } = await fetch(address);
  expect([status, headers.get('content-type')]).toEqual([200, 'text/html']);
  expect(headers.get('content-disposition')).toBeNull();
  expect(headers.get('referrer-policy')).toBe('no-referrer');
  expect(headers.get('x-content-type-options')).toBe('nosniff');
  expect(headers.get('content-security-policy')).toBe(
    'sandbox allow-scripts allow-forms allow-popups allow-modals allow-downloads',
  );
  expect((await fetch(address.replace(/token=.*/, 'token=1.x'))).status).toBe(403);
  const picture = await upload(server, ana, workspace, { type: 'image/svg+xml', body: '<svg/>' });
  const drawn = (await signedFor(ana, workspace, picture.url)) ?? '';
  expect((await fetch(drawn.replace('/object/sign/', '/object/page/'))).status).toBe(415);
});

test('a page made of comments keeps nobody waiting', async () => {
  const body = `${'<!---->'.repeat(32)}<p>`;
  const { url } = await upload(server, ana, workspace, { body, type: 'text/html' });
  const signed = (await signedFor(ana, workspace, url)) ?? '';
  const since = performance.now();
  const page = await fetch(signed.replace('/object/sign/', '/object/page/'));
  expect(await page.text()).toContain(body);
  expect(performance.now() - since).toBeLessThan(1000);
});

test('a player gets the piece it asks for', async () => {
  const { url } = await upload(server, ana, workspace, { type: 'audio/mpeg', body: '0123456789' });
  const signed = (await signedFor(ana, workspace, url)) ?? '';
  const response = await fetch(signed, { headers: { range: 'bytes=2-4' } });
  expect([response.status, await response.text()]).toEqual([206, '234']);
  expect(response.headers.get('content-range')).toBe('bytes 2-4/10');
  expect((await fetch(signed, { headers: { range: 'bytes=10-' } })).status).toBe(416);
  expect((await fetch(signed, { method: 'HEAD' })).headers.get('content-length')).toBe('10');
});

test.each([
  ['bytes=5-', { start: 5, end: 9 }],
  ['bytes=-3', { start: 7, end: 9 }],
  ['bytes=-30', { start: 0, end: 9 }],
  ['bytes=0-99', { start: 0, end: 9 }],
  ['bytes=10-12', 'outside'],
  ['bytes=4-2', null],
  ['bytes=0-1,3-4', null],
  ['bytes=-', null],
  [null, null],
])('range %s of ten bytes', (header, range) => {
  expect(readRange(header, 10)).toEqual(range);
});

test('a full workspace takes no more, also when the sender hides the size', async () => {
  const full = await newWorkspace();
  const big = new Uint8Array(700 * 1024);
  expect((await upload(server, ana, full, { body: big })).status).toBe(200);
  expect((await upload(server, ana, full, { body: big })).status).toBe(429);
  const response = await fetch(
    `${server.url}/storage/v1/object/editor-assets/${full}/${randomUUID()}.bin`,
    {
      method: 'POST',
      headers: { authorization: `Bearer ${ana.token}` },
      body: new Blob([big]).stream(),
      duplex: 'half',
    } as RequestInit,
  );
  expect(response.status).toBe(429);
  expect(await filesIn(`editor-assets/${full}`)).toHaveLength(1);
  expect(await filesIn('drafts')).toEqual([]);
  expect((await upload(server, ana, workspace, { body: 'x' })).status).toBe(200);
});

test('texts fill a workspace, too, and no other one', async () => {
  const [full, other] = [await newWorkspace(), await newWorkspace()];
  const write = async (workspace_id: string) => {
    const content = randomBytes(300_000).toString('base64');
    return (await ana.call('create-document', { workspace_id, content })).status;
  };
  const written: number[] = [];
  for (let time = 0; time < 5; time += 1) written.push(await write(full));
  expect(written).toEqual([200, 200, 200, 413, 413]);
  expect(await write(other)).toBe(200);
  expect((await ana.call('create-document', { workspace_id: full, name: 'Corto' })).status).toBe(
    200,
  );
});

test('many short texts fill a workspace as well, however they are sent', async () => {
  const workspace_id = await newWorkspace();
  const write = async () => {
    const content = randomBytes(75_000).toString('base64');
    const response = await fetch(`${server.url}/functions/v1/create-document`, {
      method: 'POST',
      headers: { authorization: `Bearer ${ana.token}`, 'content-type': 'application/json' },
      // Without its length.
      body: new Blob([JSON.stringify({ workspace_id, content })]).stream(),
      duplex: 'half',
    } as RequestInit);
    return { status: response.status, id: (await response.json()).data?.id };
  };
  const written: Awaited<ReturnType<typeof write>>[] = [];
  for (let time = 0; time < 15; time += 1) written.push(await write());
  const kept = written.filter(({ status }) => status === 200);
  expect(kept.length).toBeGreaterThan(8);
  expect(kept.length).toBeLessThan(13);
  // Whoever makes room goes on at once.
  for (const { id } of kept.slice(0, 5)) {
    await server.services.db.run(sql`delete from documents where id = ${id}`);
  }
  await vi.waitFor(async () => expect((await write()).status).toBe(200));
});

test('an upload that breaks off leaves nothing', async () => {
  const name = `${randomUUID()}.bin`;
  const address = new URL(`${server.url}/storage/v1/object/editor-assets/${workspace}/${name}`);
  const headers = { authorization: `Bearer ${ana.token}`, 'content-length': 1000 };
  const asked = request(address, { method: 'POST', headers });
  asked.on('error', () => {});
  asked.write('half');
  await vi.waitFor(async () => expect(await filesIn('drafts')).toHaveLength(1));
  asked.destroy();
  await vi.waitFor(async () => expect(await filesIn('drafts')).toEqual([]));
  expect(await filesIn(`editor-assets/${workspace}`)).not.toContain(name);
  expect((await upload(server, ana, workspace, { name })).status).toBe(200);
});

test('the files of a deleted workspace go with it', async () => {
  const gone = await newWorkspace();
  await upload(server, ana, gone);
  await ana.call('delete-workspace', { workspace_id: gone }, 'DELETE');
  await removeDiscarded(server.services);
  expect(await filesIn(`editor-assets/${gone}`)).toEqual([]);
  const left = await server.services.db.many(sql`select * from discarded_files`);
  expect(left).toEqual([]);
});

test('releases are open to everybody', async () => {
  const folder = join(server.services.settings.dataDir, 'storage/releases/android');
  await mkdir(folder, { recursive: true });
  await writeFile(join(folder, '../latest.json'), '{"version":"2.1.0"}');
  await writeFile(join(folder, 'Quorvanelle-1.5.0.apk'), 'apk');
  const open = (name: string) => fetch(`${server.url}/storage/v1/object/public/releases/${name}`);
  expect(await (await open('latest.json')).json()).toEqual({ version: '2.1.0' });
  expect(await (await open('android/Quorvanelle-1.5.0.apk')).text()).toBe('apk');
  expect((await open('latest-win.json')).status).toBe(404);
  expect((await open('android')).status).toBe(404);
});
