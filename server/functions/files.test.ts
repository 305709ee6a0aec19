import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { unlistedFiles } from '../jobs/unlisted-files';
import { kindOfFile } from '../storage/usage';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { signedFor, type Upload, upload } from '../testing/uploads';

let server: TestServer;
let ana: TestPerson;
let carla: TestPerson;
let workspace: string;
let folder: number;

beforeAll(async () => {
  server = await startTestServer({ storageQuotaMb: 1 });
  [ana, carla] = [await server.person('ana'), await server.person('carla')];
  workspace = (await ana.call('create-workspace', { name: 'Estudio' })).body.data.id;
  folder = await newDocument('Fotos');
});
afterAll(() => server.stop());

async function newDocument(name: string, content = ''): Promise<number> {
  const created = { workspace_id: workspace, name, content };
  return (await ana.call('create-document', created)).body.data.id;
}

function register({ path, url }: Upload, fields: object = {}, person = ana) {
  return person.call('register-document-file', {
    workspace_id: workspace,
    file_name: 'Foto.png',
    file_path: path,
    file_url: url,
    file_size: 99_999,
    mime_type: 'image/png',
    ...fields,
  });
}

async function listed(fields: object = {}): Promise<unknown[]> {
  const { body } = await ana.call('get-all-files', { workspace_id: workspace, ...fields });
  return body.data.map((file: { id: number }) => file.id);
}

test('a file is registered, moved, renamed and found where it is', async () => {
  const stored = await upload(server, ana, workspace, { body: '0123456789', type: 'image/png' });
  const { body } = await register(stored, { document_id: folder });
  expect(body.data).toMatchObject({
    workspace_id: workspace,
    document_id: folder,
    documents: { name: 'Fotos' },
    file_url: stored.url,
    file_size: 10,
    crop: null,
  });
  const { id } = body.data;
  const inFolder = await ana.call('get-document-files', {
    document_id: folder,
    workspace_id: workspace,
  });
  expect(inFolder.body.data).toMatchObject([{ id }]);
  expect(await listed({ document_id: String(folder) })).toEqual([id]);
  expect(await listed({ unorganized: true })).toEqual([]);

  // While its folder is in the trash, it is in none.
  const gone = { id: folder, workspace_id: workspace };
  await ana.call('delete-document', gone, 'DELETE');
  expect(await listed({ unorganized: true })).toEqual([id]);
  const { data } = (await ana.call('get-all-files', { workspace_id: workspace })).body;
  expect(data).toMatchObject([{ id, document_id: null, documents: null }]);
  await ana.call('manage-trash', { ...gone, action: 'restore', type: 'document' });
  expect(await listed({ unorganized: true })).toEqual([]);

  const file = { file_id: id, workspace_id: workspace };
  await ana.call('move-document-file', { ...file, document_id: null });
  await ana.call('rename-document-file', { ...file, file_name: 'Playa.png' });
  expect(await listed({ document_id: folder })).toEqual([]);
  const [moved] = (await ana.call('get-all-files', { workspace_id: workspace, unorganized: true }))
    .body.data;
  expect(moved).toMatchObject({ id, file_name: 'Playa.png', document_id: null, documents: null });
  expect((await ana.call('delete-document-file', file)).status).toBe(200);
});

test('nobody registers what is not there, not theirs, or of another workspace', async () => {
  const stored = await upload(server, ana, workspace);
  const own = (await carla.call('create-workspace', { name: 'Otro' })).body.data.id;
  expect((await register(stored, {}, carla)).status).toBe(403);
  expect((await register(stored, { workspace_id: own }, carla)).status).toBe(403);
  expect((await register(stored, { file_path: `${workspace}/../x` })).status).toBe(403);
  expect((await register(stored, { file_url: 'https://other.example/a.png' })).status).toBe(400);
  expect((await register(stored, { document_id: 999_999 })).status).toBe(404);
  const gone = stored.path.replace(/.{4}\.txt/, '0000.txt');
  expect((await register({ ...stored, path: gone, url: gone })).status).toBe(404);
});

test('strangers touch no file', async () => {
  const { id } = (await register(await upload(server, ana, workspace), { document_id: folder }))
    .body.data;
  const file = { file_id: id, workspace_id: workspace };
  const calls: [string, object][] = [
    ['get-all-files', { workspace_id: workspace }],
    ['get-document-files', { document_id: folder }],
    ['move-document-file', { ...file, document_id: null }],
    ['rename-document-file', { ...file, file_name: 'x' }],
    ['delete-document-file', file],
    ['manage-file-crop', { ...file, action: 'get' }],
    [
      'manage-file-crop',
      { ...file, action: 'set', crop: null, cropped_url: null, cropped_path: null },
    ],
  ];
  for (const [name, input] of calls) {
    expect((await carla.call(name, { ...input })).status, name).toBe(403);
  }
  const usage = await carla.call('get-storage-usage', { workspace_id: workspace }, 'GET');
  expect(usage.status).toBe(403);
  await ana.call('delete-document-file', file);
});

test('deleting a file deletes its object and crop, unless a duplicate still shows it', async () => {
  const [stored, cropped] = [
    await upload(server, ana, workspace),
    await upload(server, ana, workspace),
  ];
  const first = (await register(stored)).body.data.id;
  // A duplicate is registered with the public address in place of the path.
  const second = (await register(stored, { file_path: stored.url })).body.data.id;
  const crop = { x: 0.1, y: 0, w: 0.5, h: 1 };
  const saved = await ana.call('manage-file-crop', {
    action: 'set',
    file_id: first,
    workspace_id: workspace,
    crop,
    cropped_url: cropped.url,
    cropped_path: cropped.path,
  });
  expect(saved.body).toEqual({ success: true, crop, cropped_url: cropped.url });

  const remove = (file_id: number) =>
    ana.call('delete-document-file', { file_id, workspace_id: workspace });
  const shows = async ({ url }: Upload) =>
    (await fetch((await signedFor(ana, workspace, url)) ?? '')).status === 200;
  expect((await remove(first)).status).toBe(200);
  expect([await shows(stored), await shows(cropped)]).toEqual([true, false]);
  expect((await remove(second)).status).toBe(200);
  expect(await shows(stored)).toBe(false);
  expect((await remove(second)).status).toBe(404);
});

test('a deleted file stays as long as a text shows it, also in the trash', async () => {
  const stored = await upload(server, ana, workspace);
  const { id } = (await register(stored)).body.data;
  const picture = JSON.stringify([{ type: 'image', props: { url: stored.url } }]);
  const shown = await newDocument('Con foto', picture);
  const isThere = async () => {
    await unlistedFiles.run(server.services, new Date(), new AbortController().signal);
    return (await fetch((await signedFor(ana, workspace, stored.url)) ?? '')).status === 200;
  };
  const deleted = await ana.call('delete-document-file', { file_id: id, workspace_id: workspace });
  expect(deleted.status).toBe(200);
  expect(await isThere()).toBe(true);
  await ana.call('delete-document', { id: shown, workspace_id: workspace }, 'DELETE');
  expect(await isThere()).toBe(true);
  const day = { workspace_id: workspace, date: '2027-01-02', content: picture };
  expect((await ana.call('write-daily-note', day)).status).toBe(200);
  await ana.call('manage-trash', { action: 'purge', type: 'document', id: shown });
  expect(await isThere()).toBe(true);
  await server.services.db.run(sql`delete from daily_notes`);
  expect(await isThere()).toBe(false);
});

test('a shared document shows its images to whoever received it, and no others', async () => {
  const [shown, other] = [
    await upload(server, ana, workspace),
    await upload(server, ana, workspace),
  ];
  const image = JSON.stringify([{ type: 'image', props: { url: shown.url }, children: [] }]);
  const document = await newDocument('Informe', image);
  expect(await signedFor(carla, workspace, shown.url)).toBeUndefined();
  // A document of one's own that names the address opens nothing.
  const own = (await carla.call('create-workspace', { name: 'Otro' })).body.data.id;
  await carla.call('create-document', { workspace_id: own, content: image });
  expect(await signedFor(carla, workspace, shown.url)).toBeUndefined();

  await server.services.db.run(sql`
    insert into shares (document_id, user_id, permission, shared_by)
    values (${document}, ${carla.id}, 'view', ${ana.id})`);
  expect(await signedFor(carla, workspace, shown.url)).toContain(shown.path);
  expect(await signedFor(carla, workspace, other.url)).toBeUndefined();

  const recap = await ana.call('create-meeting', {
    workspace_id: workspace,
    notes: JSON.stringify([{ type: 'image', props: { url: other.url } }]),
  });
  await server.services.db.run(sql`
    insert into shares (meeting_id, user_id, permission, shared_by)
    values (${recap.body.data.id}, ${carla.id}, 'view', ${ana.id})`);
  expect(await signedFor(carla, workspace, other.url)).toContain(other.path);
});

test('who may edit a shared document puts files into it, which belong to its workspace', async () => {
  const folder = await newDocument('Carpeta', '');
  const eva = await server.person('eva');
  const share = (permission: string) =>
    server.services.db.run(sql`
      insert into shares (document_id, user_id, permission, include_tree, shared_by)
      values (${folder}, ${eva.id}, ${permission}, true, ${ana.id})
      on conflict (recurso, recurso_id, user_id) do update set permission = excluded.permission`);
  await share('view');
  expect((await upload(server, eva, workspace)).status).toBe(403);
  await share('edit');
  const stored = await upload(server, eva, workspace);
  const fields = { workspace_id: workspace, document_id: folder, file_name: 'a.txt' };
  const record = await eva.call('register-document-file', {
    ...fields,
    file_path: stored.path,
    file_url: stored.url,
  });
  expect(record.body.data).toMatchObject({ workspace_id: workspace, document_id: folder });
  expect(await signedFor(eva, workspace, stored.url)).toContain(stored.path);

  // A picture that was cut is so for them, too.
  const cut = await upload(server, ana, workspace);
  const file = { file_id: record.body.data.id, workspace_id: workspace };
  const crop = { crop: null, cropped_url: cut.url, cropped_path: cut.path };
  await ana.call('manage-file-crop', { ...file, ...crop, action: 'set' });
  const seen = await eva.call('manage-file-crop', { ...file, action: 'get' });
  expect(seen.body).toMatchObject({ cropped_url: cut.url });
  expect(await signedFor(eva, workspace, cut.url)).toContain(cut.path);

  const own = (await eva.call('create-workspace', { name: 'De Eva' })).body.data.id;
  const made = { workspace_id: own, parent_document_id: folder, name: 'Nuevo' };
  const created = [await eva.call('create-document', made), await eva.call('create-canvas', made)];
  for (const { body } of created) {
    expect(body.data).toMatchObject({ workspace_id: workspace, shared_permission: 'edit' });
  }
  await share('view');
  expect((await eva.call('create-document', made)).status).toBe(400);
});

test('the usage counts what is stored, by kind, and names the biggest files', async () => {
  const id = (await ana.call('create-workspace', { name: 'Nuevo' })).body.data.id;
  await upload(server, ana, id, { body: '12345', type: 'image/png' });
  const stored = await upload(server, ana, id, { body: '1234567890', type: 'application/pdf' });
  const pdf = { workspace_id: id, file_name: 'Acta.pdf', mime_type: 'application/pdf' };
  const file = (await register(stored, pdf)).body.data;
  const { body } = await ana.call('get-storage-usage', { workspace_id: id }, 'GET');
  expect(body.data).toEqual({
    totalBytes: 15,
    totalFiles: 2,
    byType: { images: { bytes: 5, count: 1 }, documents: { bytes: 10, count: 1 } },
    biggest: [{ id: file.id, name: 'Acta.pdf', bytes: 10, type: 'documents' }],
  });
});

test.each([
  ['image/svg+xml', 'images'],
  ['application/vnd.openxmlformats-officedocument.spreadsheetml.sheet', 'documents'],
  ['application/x-zip-compressed', 'archives'],
  ['application/octet-stream', 'other'],
])('%s counts among %s', (type, kind) => {
  expect(kindOfFile(type)).toBe(kind);
});

test('a picture of oneself is open to everybody and replaces the one before', async () => {
  const send = async (start: string, type: string) => {
    const form = new FormData();
    form.append('file', new Blob([Buffer.from(start, 'latin1')], { type }), 'avatar.jpg');
    const response = await fetch(`${server.url}/functions/v1/upload-avatar`, {
      method: 'POST',
      headers: { authorization: `Bearer ${ana.token}` },
      body: form,
    });
    return { status: response.status, body: await response.json() };
  };
  expect((await send('<svg onload="x">', 'image/jpeg')).status).toBe(415);
  await send('\xff\xd8\xff\xe0 one', 'image/jpeg');
  const { avatar_url } = (await send('\x89PNG\r\n\x1a\n two', 'image/jpeg')).body.data;
  const shown = await fetch(server.url + new URL(avatar_url).pathname);
  expect([shown.status, shown.headers.get('content-type')]).toEqual([200, 'image/png']);
  expect((await ana.call('get-user-profile', {}, 'GET')).body.data.avatar_url).toBe(avatar_url);
  const { dataDir } = server.services.settings;
  expect(await readdir(join(dataDir, 'storage/avatars', ana.id))).toHaveLength(1);
});
