import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { WebClip } from '../../src/records/clip';
import { fetchPage } from '../clips/fetchPage';
import { keepMail } from '../clips/keepMail';
import { sql } from '../database/sql';
import { unreadClips } from '../jobs/clips';
import { isPrivate } from '../publicNetwork';
import { entity } from '../testing/atlas';
import { type FakeModel, startFakeModel } from '../testing/fakeModel';
import { listenTo, openPage } from '../testing/realtime';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';
import { upload } from '../testing/uploads';

let server: TestServer;
let team: Team;
let model: FakeModel;
let site: Server;

const PAGE = `<html><head><title>Sitio &mdash; Nota</title><meta property="og:title" content="El techo de la obra">
  <meta name="author" content="Eva Sosa"><script>var a = "<p>no</p>";</script></head><body><nav>Inicio</nav>
  <article><h1>El techo</h1><p>Acme termin&oacute; el techo de Obra Norte antes de que llegaran las lluvias.</p>
  <a href="/mas">Más</a><a href="javascript:alert(1)">No</a></article><footer>Fin</footer></body></html>`;

beforeAll(async () => {
  site = createServer(({ url }, response) => {
    if (url === '/viejo') return response.writeHead(302, { location: '/nota' }).end();
    response.writeHead(url === '/nota' ? 200 : 404, { 'content-type': 'text/html' }).end(PAGE);
  });
  await new Promise<void>((ready) => site.listen(0, '127.0.0.1', ready));
  model = await startFakeModel();
  server = await startTestServer({ clipsFromOwnNetwork: true });
  team = await makeTeam(server);
});
afterAll(async () => {
  await Promise.all([server.stop(), model.stop()]);
  site.close();
});

const address = (path: string) => `http://127.0.0.1:${(site.address() as AddressInfo).port}${path}`;

/** Saves a page, and waits until the server has read it. */
async function savePage(on: TestServer, { ana, workspaceId }: Team, path: string) {
  const input = { workspace_id: workspaceId, url: address(path) };
  const { body } = await ana.call('save-web-clip', input);
  expect(body.data).toMatchObject({ source: 'web', domain: '127.0.0.1', classified_at: null });
  const stored = () =>
    on.services.db.one<WebClip>(sql`select * from web_clips where id = ${body.data.id}`);
  await vi.waitFor(async () => expect((await stored()).classified_at).not.toBeNull());
  return stored();
}

test('a screenshot is kept with its picture by whoever may write', async () => {
  const { workspaceId, bruno, vera, zoe } = team;
  const { url } = await upload(server, bruno, workspaceId, { type: 'image/png' });
  const clip = { source: 'captura', title: 'Tablero', content_md: '# Hola', clip_mode: 'article' };
  const save = (person: typeof bruno, image_url: string) =>
    person.call('save-web-clip', { workspace_id: workspaceId, ...clip, image_url });

  const saved = await save(bruno, url);
  expect(saved.body.data).toMatchObject({ title: 'Tablero', source: 'captura', image_url: url });
  expect((await save(vera, url)).status).toBe(403);
  expect((await save(zoe, url)).status).toBe(403);
  const elsewhere = url.replace(workspaceId, crypto.randomUUID());
  expect((await save(bruno, elsewhere)).status).toBe(403);
  expect((await save(bruno, 'https://example.com/pixel.png')).status).toBe(403);
});

test('a page is fetched, read and tied to what it speaks of', async () => {
  const { workspaceId, ana } = team;
  const project = await entity(server, workspaceId, 'Obra Norte', 'project');
  const folder = await ana.call('create-document', {
    workspace_id: workspaceId,
    name: 'Obra norte',
  });
  const clip = await savePage(server, team, '/viejo');
  expect(clip).toMatchObject({
    title: 'El techo de la obra',
    author: 'Eva Sosa',
    summary_preview: 'Acme terminó el techo de Obra Norte antes de que llegaran las lluvias.',
    suggested_document_id: folder.body.data.id,
  });
  expect(clip.content_html).toContain(`<a href="${address('/mas')}">`);
  expect(clip.content_html).not.toMatch(/javascript|Inicio|var a/);
  const again = await ana.call('reanalyze-web-clip', { clip_id: clip.id });
  expect(again.body.data.entities).toMatchObject([{ id: project, name: 'Obra Norte' }]);

  // No folder is called like the project: most of it lies in this one.
  await server.services.db.run(sql`
    update documents set name = 'Papeles' where id = ${folder.body.data.id}`);
  await server.services.db.run(sql`
    with filed as (
      insert into documents (workspace_id, name, parent_document_id)
      select ${workspaceId}, name, ${folder.body.data.id}::bigint
      from unnest(array['Planos', 'Permisos']) name returning id)
    insert into document_entities (document_id, entity_id) select id, ${project}::bigint from filed`);
  const other = await savePage(server, team, '/nota');
  expect(other).toMatchObject({
    summary_preview: clip.summary_preview,
    suggested_document_id: folder.body.data.id,
  });
});

test('a page that came with its text is not fetched, and a part of it is what counts', async () => {
  const sent = {
    title: 'Interna',
    content_html: '<p>Todo</p><script>x</script><a href="/b">b</a>',
  };
  const save = (fields: object) =>
    team.ana.call('save-web-clip', {
      workspace_id: team.workspaceId,
      url: address('/nota'),
      ...sent,
      ...fields,
    });
  const { id } = (await save({ selection_md: 'Una parte de eso' })).body.data;
  await vi.waitFor(async () => {
    const { body } = await team.ana.call('get-web-clip', { clip_id: id });
    expect(body.data).toMatchObject({
      title: 'Interna',
      summary_preview: 'Una parte de eso',
      has_selection: true,
      word_count: 4,
      content_html: `<p>Todo</p><a href="${address('/b')}">b</a>`,
      classified_at: expect.any(String),
    });
  });
});

test('a page that nobody can read counts as read all the same', async () => {
  expect(await savePage(server, team, '/falta')).toMatchObject({ title: '', content_html: null });
});

test('what a stopped server left unread is read later', async () => {
  const { db } = server.services;
  const { id } = await db.one<{ id: number }>(sql`
    insert into web_clips (workspace_id, source, title, content_md, created_at)
    values (${team.workspaceId}, 'mail', 'Factura', 'Total 12', now() - interval '1 hour')
    returning id`);
  await unreadClips.run(server.services, new Date(), new AbortController().signal);
  expect(
    await db.one(sql`select summary_preview, classified_at from web_clips where id = ${id}`),
  ).toEqual({ summary_preview: 'Total 12', classified_at: expect.any(String) });
});

test('a model sums a page up and says what it is; its failure can be made good', async () => {
  const clever = await startTestServer({ clipsFromOwnNetwork: true, aiUrl: model.url });
  const people = await makeTeam(clever);
  model.fails(500);
  const clip = await savePage(clever, people, '/nota');
  expect(clip.summary).toBeNull();
  model.says(
    '{"preview": "Un techo.", "summary": "Está listo.", "points": ["A"], "type": "Noticia"}',
  );
  const again = await people.ana.call('reanalyze-web-clip', { clip_id: clip.id });
  expect(again.body.data.clip).toMatchObject({
    summary_preview: 'Un techo.',
    summary: 'Está listo.',
    key_points: ['A'],
    clip_type_id: expect.any(Number),
  });
  await clever.stop();
});

test('nobody sees the pages of the own network unless that was allowed', async () => {
  const strict = await startTestServer();
  const clip = await savePage(strict, await makeTeam(strict), '/nota');
  expect(clip).toMatchObject({ title: '', content_html: null });
  await strict.stop();
  const named = address('/nota').replace('127.0.0.1', 'localhost');
  const limits = { allowsPrivate: false, signal: AbortSignal.timeout(5000) };
  await expect(fetchPage(named, limits)).rejects.toThrow('private');
  const addresses = ['10.1.2.3', '169.254.169.254', '::1', '::ffff:127.0.0.1', 'fd00::1'];
  expect(addresses.filter((each) => !isPrivate(each))).toEqual([]);
  expect(['93.184.215.14', '2606:2800::1'].filter(isPrivate)).toEqual([]);
});

test('clips are listed without their pages, changed, unclassified, untagged and deleted', async () => {
  const { workspaceId, ana, vera } = team;
  const { db } = server.services;
  const inside = { workspace_id: workspaceId };
  const folder = (await ana.call('create-document', { ...inside, name: 'Lecturas' })).body.data.id;
  const about = await entity(server, workspaceId, 'Techos SA', 'organization');
  const type = await db.one<{ id: number }>(sql`
    insert into clip_types (workspace_id, name) values (${workspaceId}, 'Ensayo') returning id`);
  const { id } = await db.one<{ id: number }>(sql`
    insert into web_clips (workspace_id, title, content_html, selection_md, clip_type_id, classified_at)
    values (${workspaceId}, 'Largo', '<p>Todo</p>', 'Una parte', ${type.id}, now()) returning id`);
  await db.run(sql`insert into web_clip_entities (clip_id, entity_id) values (${id}, ${about})`);
  const listed = async () => {
    const { body } = await vera.call('get-web-clips', inside);
    return body.data.find((clip: WebClip) => clip.id === id);
  };

  expect(await listed()).toMatchObject({
    has_selection: true,
    entities: [{ id: about, type: 'organization', name: 'Techos SA' }],
  });
  expect(await listed()).not.toHaveProperty('content_html');
  const whole = await vera.call('get-web-clip', { clip_id: id });
  expect(whole.body.data).toMatchObject({ content_html: '<p>Todo</p>', note: '' });

  const change = { clip_id: id, note: 'Para el techo', parent_document_id: folder };
  expect((await ana.call('update-web-clip', change)).body.data).toMatchObject({
    title: 'Largo',
    note: 'Para el techo',
    parent_document_id: folder,
  });
  const elsewhere = { clip_id: id, parent_document_id: 9999 };
  expect((await ana.call('update-web-clip', elsewhere)).status).toBe(400);
  await ana.call('delete-document', { id: folder }, 'DELETE');
  expect((await listed()).parent_document_id).toBeNull();

  await ana.call('delete-clip-type', { ...inside, type_id: type.id });
  await ana.call('untag-web-clips', { ...inside, entity_id: about });
  expect(await listed()).toMatchObject({ clip_type_id: null, entities: [] });
  await ana.call('delete-web-clip', { clip_id: id });
  expect(await listed()).toBeUndefined();
  expect((await ana.call('get-web-clip', { clip_id: id })).status).toBe(404);
});

test('two who write in the note of a clip at once keep their words, both of them', async () => {
  const { ana, bruno, workspaceId } = team;
  const clip = { workspace_id: workspaceId, source: 'captura', title: 'Precios' };
  const { id: clip_id } = (await ana.call('save-web-clip', clip)).body.data;
  const note = (person: TestPerson, note: string, note_base: string) =>
    person.call('update-web-clip', { clip_id, note, note_base });
  await note(ana, 'Para la oferta', '');
  await note(bruno, 'Para la oferta\nVer con Eva', 'Para la oferta');
  await note(ana, 'De mayo: Para la oferta', 'Para la oferta');
  const { body } = await ana.call('get-web-clip', { clip_id });
  expect(body.data.note).toBe('De mayo: Para la oferta\nVer con Eva');
});

test('mail becomes a clip of the workspace whose secret address it was sent to, whoever sent it', async () => {
  const { workspaceId, ana } = team;
  const server = { host: '127.0.0.1', port: 1, secure: false, auth: { user: '', pass: '' } };
  const receiving = await startTestServer({ clipMail: { server, address: 'clips@example.com' } });
  const people = await makeTeam(receiving);
  const address = async (action: string) => {
    const fields = { workspace_id: people.workspaceId, action };
    return (await people.ana.call('clip-mail-address', fields)).body.data.addresses[0] as string;
  };
  const send = (to: string, body = 'Total: 12 pesos') => {
    const head = `From: Eva <${people.ana.email}>\r\nTo: ${to}\r\nSubject: Fwd: Factura`;
    const source = `${head}\r\nContent-Type: text/html\r\n\r\n<p>${body}</p><script>x</script>`;
    return keepMail(receiving.services, Buffer.from(source));
  };

  const first = await address('get');
  expect(first).toMatch(/^clips\+\w{20}@example\.com$/);
  expect(await address('get')).toBe(first);
  const id = await send(`"Clips" <${first.toUpperCase()}>`);
  const kept = await people.vera.call('get-web-clip', { clip_id: id });
  expect(kept.body.data).toMatchObject({
    source: 'mail',
    title: 'Factura',
    from_name: 'Eva',
    from_email: people.ana.email,
    content_html: expect.stringMatching(/^<p>Total: 12 pesos<\/p>\s*$/),
  });
  const withPicture = await keepMail(receiving.services, Buffer.from(mailWithPicture(first)));
  const shown = await people.vera.call('get-web-clip', { clip_id: withPicture });
  expect(shown.body.data.content_html).toBe(
    '<p>Hola <img alt="Logo" src="data:image/png;base64,iVBORw0KGgo="></p>',
  );
  const forwarded = [
    `To: ${first}`,
    'Subject: Fwd: Obra',
    'Content-Type: multipart/mixed; boundary=x',
    ...['', '--x', 'Content-Type: text/plain', '', '', '--x'],
    'Content-Type: message/rfc822',
    'Content-Disposition: attachment; filename="Obra.eml"',
    ...['', 'From: Tito <tito@example.com>', 'Subject: Obra', 'Content-Type: text/html', ''],
    ...['<html><body><p>Se abre en marzo.</p></body></html>', '--x--', ''],
  ];
  const ofTito = await keepMail(receiving.services, Buffer.from(forwarded.join('\r\n')));
  const read = await people.vera.call('get-web-clip', { clip_id: ofTito });
  expect(read.body.data.content_html).toMatch(
    /<strong>Obra · Tito<\/strong><\/p><p>Se abre en marzo\.<\/p>/,
  );
  expect(await send('clips@example.com')).toBeNull();
  const second = await address('rotate');
  expect(await send(first)).toBeNull();
  expect(await send(second)).toEqual(expect.any(Number));
  await receiving.stop();

  const refused = await ana.call('clip-mail-address', { workspace_id: workspaceId, action: 'get' });
  expect(refused.status).toBe(409);
});

test('mail to the general address goes to whoever has really sent it, and they hear of it', async () => {
  const server = { host: '127.0.0.1', port: 1, secure: false, auth: { user: '', pass: '' } };
  const clipMail = { server, address: 'clips@example.com', vouching: 'mx.example.com' };
  const receiving = await startTestServer({ clipMail });
  const { ana, vera, workspaceId: workspace_id } = await makeTeam(receiving);
  const asked = await ana.call('clip-mail-address', { workspace_id, action: 'get' });
  expect(asked.body.data.addresses[1]).toBe('clips@example.com');

  const send = ({ email }: TestPerson, found = 'dmarc=pass', to = 'clips@example.com') => {
    const looked = `mx.example.com; ${found} header.from=${email.split('@')[1]}`;
    const head = `Authentication-Results: ${looked}\r\nFrom: ${email}\r\nTo: ${to}\r\nSubject: Fwd: Pan`;
    return keepMail(receiving.services, Buffer.from(`${head}\r\n\r\nReceta`));
  };
  const heard = await listenTo(await openPage(receiving, ana), `user-notify-${ana.id}`);
  const id = await send(ana);
  expect((await ana.call('get-web-clip', { clip_id: id })).body.data).toMatchObject({
    workspace_id,
    title: 'Pan',
  });
  await expect
    .poll(() => heard)
    .toMatchObject([
      { event: 'mail-clip-received', payload: { workspace_id, clip_id: id, name: 'Pan' } },
      { event: 'mail-clip-procesado', payload: { workspace_id } },
    ]);
  // Vera only reads there.
  expect([
    await send(ana, 'dmarc=fail'),
    await send(vera),
    await send(ana, 'dmarc=pass', 'x@y.z'),
  ]).toEqual([null, null, null]);
  await receiving.stop();
});

/** As mail programs send it: the picture comes beside the text, which names it. */
const mailWithPicture = (to: string) =>
  [
    ...['From: eva@example.com', `To: ${to}`, 'Subject: Logo'],
    ...['Content-Type: multipart/related; boundary=x', '', '--x'],
    ...['Content-Type: text/html', '', '<p>Hola <img alt="Logo" src="cid:logo%40mail"></p>', '--x'],
    ...['Content-Type: image/png', 'Content-ID: <logo@mail>', 'Content-Transfer-Encoding: base64'],
    ...['', 'iVBORw0KGgo=', '--x--', ''],
  ].join('\r\n');
