import { randomUUID } from 'node:crypto';
import { afterAll, beforeAll, expect, test } from 'vitest';
import * as Y from 'yjs';
import { json, sql } from '../database/sql';
import { entity } from '../testing/atlas';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { signedFor, type Upload, upload } from '../testing/uploads';

let server: TestServer;
let ana: TestPerson;
/** Guests who may write. */
let eva: TestPerson;
let leo: TestPerson;
/** Of Ana alone. */
let workspace: string;

beforeAll(async () => {
  server = await startTestServer();
  [ana, eva, leo] = [
    await server.person('ana'),
    await server.person('eva'),
    await server.person('leo'),
  ];
  workspace = (await ana.call('create-workspace', { name: 'Estudio' })).body.data.id;
});
afterAll(() => server.stop());

async function shared(kind: 'document' | 'meeting', fields = {}): Promise<number> {
  const { body } = await ana.call(`create-${kind}`, { workspace_id: workspace, ...fields });
  for (const { id } of [eva, leo]) {
    await server.services.db.run(
      kind === 'document'
        ? sql`insert into shares (document_id, user_id, permission, shared_by) values (${body.data.id}, ${id}, 'edit', ${ana.id})`
        : sql`insert into shares (meeting_id, user_id, permission, shared_by) values (${body.data.id}, ${id}, 'edit', ${ana.id})`,
    );
  }
  return body.data.id;
}

const withImages = (...urls: string[]) =>
  JSON.stringify(urls.map((url) => ({ type: 'image', props: { url }, children: [] })));

const withWords = (text: string) => JSON.stringify([{ type: 'paragraph', content: [{ text }] }]);

const save = (person: TestPerson, id: number, ...urls: string[]) =>
  person.call('update-document', { id, content: withImages(...urls) }, 'PUT');

const sees = async (person: TestPerson, url: string) =>
  (await signedFor(person, workspace, url)) !== undefined;

/** What an editor says when somebody puts an image into the text. */
function putting(url: string): string {
  const doc = new Y.Doc();
  const image = new Y.XmlElement('image');
  image.setAttribute('url', url);
  doc.getXmlFragment('blocks').insert(0, [image]);
  return Buffer.from(Y.encodeStateAsUpdate(doc)).toString('base64');
}

const say = ({ token }: TestPerson, id: number, event: string, url: string) =>
  fetch(`${server.url}/realtime/v1/api/broadcast`, {
    method: 'POST',
    headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
    body: JSON.stringify({
      messages: [{ topic: `yjs-document-${id}`, event, payload: { u: putting(url) } }],
    }),
  });

test.each<[string, (id: number, url: string) => Promise<unknown>]>([
  ['saves it', (id, url) => save(eva, id, url)],
  ['tells the other editors', (id, url) => say(eva, id, 'update', url)],
  ['answers another editor', (id, url) => say(eva, id, 'sync-reply', url)],
  [
    'hands over a state',
    (id, url) => eva.call('document-yjs', { action: 'save', entity_id: id, state: putting(url) }),
  ],
])(
  'a guest who %s opens no file by its address, also once a member has saved the text',
  async (_how, write) => {
    const secret = await upload(server, ana, workspace);
    const id = await shared('document');
    await write(id, secret.url);
    await save(ana, id, secret.url, `https://example.com/${randomUUID()}`);
    expect([await sees(eva, secret.url), await sees(ana, secret.url)]).toEqual([false, true]);
  },
);

test('nor by a record of it, nor in a recap', async () => {
  const secret = await upload(server, ana, workspace);
  const document_id = await shared('document');
  const record = { file_path: secret.path, file_url: secret.url, workspace_id: workspace };
  const registered = await eva.call('register-document-file', { ...record, document_id });
  expect(registered.status).toBe(403);
  const id = await shared('meeting');
  await eva.call('update-meeting', { id, notes: withImages(secret.url) }, 'PUT');
  await eva.call('update-meeting', { id, user_notes: `${secret.url}x` }, 'PUT');
  expect(await sees(eva, secret.url)).toBe(false);
});

test('nor by words, whoever saves them, wherever the text goes', async () => {
  const { db } = server.services;
  const { body } = await ana.call('create-workspace', { name: 'Con Eva' });
  await db.run(sql`
    insert into workspace_members (workspace_id, user_id, role)
    values (${body.data.id}, ${eva.id}, 'editor')`);
  for (const [kind, tipo] of [
    ['document', 'document'],
    ['meeting', 'recap'],
  ] as const) {
    const secret = await upload(server, ana, workspace);
    const id = await shared(kind);
    // Eva typed it among her colleagues, and Ana's page is the one that saves.
    const text = { [kind === 'document' ? 'content' : 'notes']: withWords(secret.url) };
    await ana.call(`update-${kind}`, { id, ...text }, 'PUT');
    expect(await sees(eva, secret.url)).toBe(false);
    await ana.call('move-to-workspace', { tipo, id, workspace_id: body.data.id });
    expect(await signedFor(eva, workspace, secret.url)).toBeUndefined();
  }
  // An address that begins within another one.
  const secret = await upload(server, ana, workspace);
  const id = await shared('meeting');
  const user_notes = `${randomUUID()}/${randomUUID()}.${secret.path}`;
  await eva.call('update-meeting', { id, user_notes }, 'PUT');
  expect(await sees(eva, secret.path)).toBe(false);
});

test('nor by having a recap summed up that speaks of it', async () => {
  const secret = await upload(server, ana, workspace);
  const id = await shared('meeting');
  const transcription = `Decidimos que la propuesta final es ${secret.url} para todos los clientes.`;
  await eva.call('update-meeting', { id, transcription }, 'PUT');
  const summed = await fetch(`${server.url}/functions/v1/summarize-meeting`, {
    method: 'POST',
    headers: { authorization: `Bearer ${eva.token}`, 'content-type': 'application/json' },
    body: JSON.stringify({ meeting_id: id }),
  });
  expect(await summed.text()).toContain(secret.path);
  expect(await sees(eva, secret.url)).toBe(false);

  // Nor once it is part of another one.
  await eva.call('update-meeting', { id, user_notes: withWords(secret.url) }, 'PUT');
  const meeting_ids = [id, await shared('meeting')];
  const merged = await ana.call('merge-recaps', { workspace_id: workspace, meeting_ids });
  const about = { recurso: 'meeting', recurso_id: merged.body.data.id, email: eva.email };
  await ana.call('manage-shares', { action: 'share', ...about });
  expect(await sees(eva, secret.url)).toBe(false);
});

test('a picture of a recap shows to its guests, also where its address was written before', async () => {
  const picture = await upload(server, ana, workspace);
  const id = await shared('meeting', { user_notes: `<img src="${picture.url}">` });
  expect(await sees(eva, picture.url)).toBe(true);
  const other = await upload(server, ana, workspace);
  await ana.call('update-meeting', { id, notes: withWords(other.url) }, 'PUT');
  await ana.call('update-meeting', { id, notes: withImages(other.url) }, 'PUT');
  expect(await sees(eva, other.url)).toBe(true);
});

test('nor by the address of a picture that was removed before they came', async () => {
  const secret = await upload(server, ana, workspace);
  const id = (await ana.call('create-document', { workspace_id: workspace })).body.data.id;
  await save(ana, id, secret.url);
  await save(ana, id);
  const thing = { action: 'share', recurso: 'document', recurso_id: id };
  await ana.call('manage-shares', { ...thing, email: eva.email });
  const { backups } = (await eva.call('get-document', { id }, 'GET')).body.data;
  expect(backups).toEqual({});
  await save(eva, id, secret.url);
  expect(await sees(eva, secret.url)).toBe(false);
  await save(eva, id);
  await save(ana, id, secret.url);
  expect(await sees(eva, secret.url)).toBe(true);
});

test('nor by moving the text to where they are a member', async () => {
  const secret = await upload(server, ana, workspace);
  const id = await shared('document');
  await save(eva, id, secret.url);
  const { body } = await ana.call('create-workspace', { name: 'Con Eva' });
  const common = body.data.id;
  await server.services.db.run(sql`
    insert into workspace_members (workspace_id, user_id, role) values (${common}, ${eva.id}, 'editor')`);
  const move = { tipo: 'document', id, workspace_id: common };
  expect((await ana.call('move-to-workspace', move)).status).toBe(200);
  expect(await signedFor(eva, common, secret.url)).toBeUndefined();
  expect(await sees(eva, secret.url)).toBe(false);
});

test('nor on a board, in a task or in a clipped page that goes there', async () => {
  const { db } = server.services;
  const { body } = await ana.call('create-workspace', { name: 'Con Eva' });
  await db.run(sql`
    insert into workspace_members (workspace_id, user_id, role)
    values (${body.data.id}, ${eva.id}, 'editor')`);
  const folder = await shared('document');
  await db.run(sql`update shares set include_tree = true where document_id = ${folder}`);
  const inside = { workspace_id: workspace, parent_document_id: folder };
  const { id } = (await ana.call('create-canvas', inside)).body.data;
  const recap = (await ana.call('create-meeting', inside)).body.data.id;
  const about = { workspace_id: workspace, source_meeting_id: recap };
  const task = (await ana.call('create-task', { ...about, title: 'Obra' })).body.data.id;
  const leaf = { id: 'a', tipo: 'person', clave: `${await entity(server, workspace, 'Pedro')}` };
  const raiz = { id: 'r', op: 'any', hijos: [{ id: 'g', op: 'all', hijos: [leaf] }] };
  const board = await db.one<{ id: string }>(sql`
    insert into boards (workspace_id, owner_id, pref_id, definition)
    values (${workspace}, ${ana.id}, 'b', ${json({ condiciones: { raiz } })}) returning id`);
  await db.run(sql`insert into task_entities (task_id, entity_id) values (${task}, ${leaf.clave})`);
  await db.run(sql`
    insert into shares (board_id, user_id, permission, shared_by)
    values (${board.id}, ${eva.id}, 'edit', ${ana.id})`);

  const files = [await upload(server, ana, workspace), await upload(server, ana, workspace)];
  const [card, written] = files.map(({ url }) => url);
  const mailed = (await upload(server, ana, workspace)).url;
  await db.run(sql`
    insert into web_clips (workspace_id, source, title, content_html, parent_document_id)
    values (${workspace}, 'mail', 'Oferta', ${`<img src="${mailed}">`}, ${folder})`);
  const own = (await upload(server, ana, workspace)).url;
  const draw = (person: TestPerson, ...links: (string | undefined)[]) => {
    const elements = links.map((link, at) => ({
      id: `${link}`,
      version: 1,
      index: `a${at}`,
      link,
    }));
    return person.call('update-canvas', { id, content: { elements } }, 'PUT');
  };
  const description = `Mirá ${written}`;
  const change = { board_id: board.id, task_id: task, description };
  const done = [
    await draw(ana, own),
    await draw(eva, own, card),
    await draw(ana, own, card),
    await eva.call('update-board-task', change),
    await ana.call('move-to-workspace', {
      tipo: 'document',
      id: folder,
      workspace_id: body.data.id,
    }),
  ];
  expect(done.map(({ status }) => status)).toEqual([200, 200, 200, 200, 200]);
  const shows = [card, written, mailed, own].map((url) => signedFor(eva, workspace, `${url}`));
  expect((await Promise.all(shows)).map(Boolean)).toEqual([false, false, false, true]);
});

test('a screenshot in a shared folder shows its picture to guests, and no other that it names', async () => {
  const folder = await shared('document');
  await server.services.db.run(
    sql`update shares set include_tree = true where document_id = ${folder}`,
  );
  const [picture, secret] = [
    await upload(server, ana, workspace),
    await upload(server, ana, workspace),
  ];
  const clip = { workspace_id: workspace, source: 'captura', title: 'Plano', clip_mode: 'article' };
  const text = { image_url: picture.url, content_md: secret.url };
  const { body } = await ana.call('save-web-clip', { ...clip, ...text });
  expect(await sees(eva, picture.url)).toBe(false);
  const place = { clip_id: body.data.id, parent_document_id: folder };
  await ana.call('update-web-clip', place);
  expect([await sees(eva, picture.url), await sees(eva, secret.url)]).toEqual([true, false]);
});

test('what guests bring, cut out and put elsewhere shows to all others', async () => {
  const [own, picture, fresh] = [
    await upload(server, eva, workspace),
    await upload(server, ana, workspace),
    await upload(server, ana, workspace),
  ];
  const [id, other] = [
    await shared('document', { content: withImages(picture.url) }),
    await shared('document'),
  ];
  await save(eva, id, own.url);
  await save(eva, other, picture.url);
  // Ana has just put it in, and Eva's page saves the text first.
  await say(ana, id, 'update', fresh.url);
  await save(eva, id, own.url, fresh.url);
  for (const { url } of [own, picture, fresh]) expect(await sees(leo, url)).toBe(true);
});

test('a picture out of another workspace shows with the text, where whoever put it there sees it', async () => {
  const make = async (person: TestPerson) =>
    (await person.call('create-workspace', { name: 'Casa' })).body.data.id;
  const [ofAna, ofEva] = [await make(ana), await make(eva)];
  const [copied, pasted, secret, noted] = [
    await upload(server, ana, ofAna),
    await upload(server, eva, ofEva),
    await upload(server, ana, ofAna),
    await upload(server, eva, ofEva),
  ];
  const id = await shared('document');
  await save(ana, id, copied.url);
  await say(eva, id, 'update', pasted.url);
  // Leo knows the address alone, and Ana merely saves what he wrote.
  await say(leo, id, 'update', secret.url);
  await save(ana, id, copied.url, pasted.url, secret.url);
  const see = (person: TestPerson, ...files: Upload[]) =>
    Promise.all(
      files.map(async ({ path, url }) =>
        Boolean(await signedFor(person, path.slice(0, path.indexOf('/')), url)),
      ),
    );
  expect(await see(leo, copied, pasted, secret)).toEqual([true, true, false]);
  expect(await see(eva, copied, pasted, secret)).toEqual([true, true, false]);

  const { db } = server.services;
  await db.run(sql`
    insert into workspace_members (workspace_id, user_id, role) values (${ofEva}, ${ana.id}, 'viewer')`);
  const day = { workspace_id: workspace, date: '2027-01-02', content: withImages(noted.url) };
  expect((await ana.call('write-daily-note', day)).status).toBe(200);
  await eva.call('delete-workspace', { workspace_id: ofEva }, 'DELETE');
  expect(await see(ana, pasted, noted)).toEqual([true, true]);
});
