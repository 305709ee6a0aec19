import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { sql } from '../database/sql';
import { entity } from '../testing/atlas';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { type Change, changesOf, makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
let changes: Change[];
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());
beforeEach(async () => {
  team = await makeTeam(server);
  changes = changesOf(server, team.workspaceId);
});

async function record(fields: object): Promise<number> {
  const body = { workspace_id: team.workspaceId, duration_minutes: null, ...fields };
  const created = await team.ana.call('create-meeting', body);
  expect(created.status, created.body.error).toBe(200);
  return created.body.data.id;
}
const read = async (id: number) =>
  (await team.ana.call('get-meeting', { id: `${id}` }, 'GET')).body.data;
const list = async (query: Record<string, string> = {}) => {
  const asked = { workspace_id: team.workspaceId, light: '1', ...query };
  return (await team.vera.call('get-meetings', asked, 'GET')).body.data;
};

test('only those with a right to its workspace get at a recap', async () => {
  const id = await record({ name: 'Daily' });
  const attempts = (person: TestPerson) =>
    Promise.all([
      person.call('get-meeting', { id: `${id}` }, 'GET'),
      person.call('update-meeting', { id, name: 'x' }, 'PUT'),
      person.call('update-meeting-order', { meeting_id: id, order: 2 }, 'PATCH'),
      person.call('delete-meeting', { id }, 'DELETE'),
    ]);
  expect((await attempts(team.zoe)).map(({ status }) => status)).toEqual([403, 403, 403, 403]);
  expect((await attempts(team.vera)).map(({ status }) => status)).toEqual([200, 403, 403, 403]);
  expect(await read(id)).toMatchObject({ name: 'Daily', order: 0 });
});

test('a text that somebody else changed meanwhile isn’t written over', async () => {
  const id = await record({ notes: 'uno' });
  const base = { notes: (await read(id)).notes_hash };
  const write = (person: TestPerson, notes: string) =>
    person.call('update-meeting', { id, notes, base }, 'PUT');
  const first = await write(team.ana, 'dos');
  const second = await write(team.bruno, 'tres');
  expect(second).toMatchObject({ status: 409, body: { code: 'text_changed' } });
  const { notes, notes_hash } = second.body.texts;
  expect({ notes, notes_hash }).toEqual({ notes: 'dos', notes_hash: first.body.data.notes_hash });
  base.notes = notes_hash;
  expect((await write(team.bruno, 'dos y tres')).status).toBe(200);
});

test('some recaps of a list can be read alone', async () => {
  const [first, , third] = [await record({}), await record({}), await record({})];
  const found = await list({ ids: `${first},${third}` });
  expect(found.map(({ id }: { id: number }) => id).sort()).toEqual([first, third]);
});

test('the recorder saves piece by piece, and nobody else’s fields suffer', async () => {
  const id = await record({ name: 'Reunión', event_id: 31, date: '2027-01-01T10:00:00.000Z' });
  changes.length = 0;
  await team.bruno.call('update-meeting', { id, notes: '<p>resumen</p>' }, 'PUT');
  const saved = { transcription: 'hola', name: 'Reunión', duration_minutes: 1 };
  await team.ana.call('update-meeting', { id, ...saved }, 'PUT');
  expect(await read(id)).toMatchObject({
    ...saved,
    notes: '<p>resumen</p>',
    event_id: '31',
    date: '2027-01-01T10:00:00.000Z',
  });
  expect(changes).toEqual(Array(2).fill({ tabla: 'meetings', op: 'UPDATE', filas: [id] }));
});

test('words that come late are added once, after what the recorder and people wrote', async () => {
  const id = await record({ name: 'Reunión' });
  const saved = { transcription: 'uno dos', heard_until: 5 };
  await team.ana.call('update-meeting', { id, ...saved }, 'PUT');
  await team.bruno.call('update-meeting', { id, transcription: 'Uno, dos' }, 'PUT');
  const add = (text: string, heard_until: number) =>
    team.ana.call('continue-transcript', { meeting_id: id, text, heard_until });
  // The first of them had been stored when the page went away, and an answer got lost.
  for (const [text, second] of [
    ['dos', 5],
    ['\ntres', 10],
    ['\ntres', 10],
    [' cuatro', 15],
  ] as const) {
    expect((await add(text, second)).status).toBe(200);
  }
  expect((await read(id)).transcription).toBe('Uno, dos\ntres cuatro');
});

test('light rows say what a recap holds without its texts', async () => {
  const blocks = [{ type: 'paragraph', content: [{ type: 'text', text: 'Decidimos' }] }];
  await record({
    name: 'Con todo',
    transcription: 'Yo: miren\n[🖥 01:05]\nbien',
    notes: JSON.stringify(blocks),
    user_notes: '<p>ojo</p>',
  });
  await record({ name: 'Nuevo', summary: '## Temas' });
  const [recent, full] = await list();
  expect(recent).toMatchObject({
    name: 'Nuevo',
    notes_preview: '## Temas',
    transcription_length: 0,
    has_screen_captures: false,
    has_user_notes: false,
    con_mi_voz: false,
  });
  expect(full).toMatchObject({
    notes_preview: 'Decidimos',
    transcription_length: 24,
    has_screen_captures: true,
    has_screen_description: false,
    has_user_notes: true,
    con_mi_voz: true,
  });
  expect(full).not.toHaveProperty('notes');
  expect(full).not.toHaveProperty('transcription');
});

test('a window of days holds what happened on them in any time zone', async () => {
  // The second one took place on 31 March in Buenos Aires, on 1 April in Greenwich.
  for (const date of ['2027-03-01T08:00Z', '2027-04-01T02:30Z', '2027-04-02T12:30Z']) {
    await record({ name: date, date });
  }
  const march = await list({ date_from: '2027-03-01', date_to: '2027-03-31' });
  expect(march.map(({ name }: { name: string }) => name)).toEqual([
    '2027-04-01T02:30Z',
    '2027-03-01T08:00Z',
  ]);
  const wrong = { workspace_id: team.workspaceId, date_from: 'ayer' };
  expect((await team.ana.call('get-meetings', wrong, 'GET')).status).toBe(400);
});

test('merging joins recordings in their order and sends them to the trash', async () => {
  const first = await record({ name: 'A', transcription: 'uno', duration_minutes: 3 });
  const second = await record({ name: 'B', transcription: '[🖥 00:10] dos', duration_minutes: 2 });
  const { db } = server.services;
  const luz = await entity(server, team.workspaceId, 'Luz');
  const sur = await entity(server, team.workspaceId, 'Sur', 'project');
  await db.run(
    sql`insert into meeting_entities values (${first}, ${luz}), (${second}, ${luz}), (${second}, ${sur})`,
  );
  const merge = (meeting_ids: number[], person = team.ana) =>
    person.call('merge-recaps', { workspace_id: team.workspaceId, meeting_ids });
  expect((await merge([first, second], team.vera)).status).toBe(403);

  const { data } = (await merge([second, first])).body;
  expect(data).toMatchObject({
    name: 'A',
    offsets: { [first]: 0, [second]: 180 },
    resumen_en_servidor: false,
  });
  expect(await read(data.id)).toMatchObject({
    transcription: 'uno\n[🖥 03:10] dos',
    duration_minutes: 5,
    summary: '',
  });
  expect((await list()).map(({ id }: { id: number }) => id)).toEqual([data.id]);
  const tagged = await db.many(
    sql`select entity_id from meeting_entities where meeting_id = ${data.id}`,
  );
  expect(tagged).toHaveLength(2);
  expect((await merge([first, second])).status).toBe(409);
});

test('a merged recap keeps who said what, and what people wrote in their own part', async () => {
  const { workspaceId: workspace_id, ana, bruno } = team;
  const part = async (person: TestPerson, label: string) => {
    const { id } = (await person.call('create-meeting', { workspace_id, name: label })).body.data;
    const told = { transcription_diarized: `[0:02] Yo: mando ${label}`, transcription: 'x' };
    await person.call('update-meeting', { id, ...told }, 'PUT');
    await ana.call('save-own-part', { meeting_id: id, content: `De ${label}` });
    return id;
  };
  await server.services.db.run(sql`
    update knowledge_entities set self_of = ${bruno.id}
    where id = ${await entity(server, workspace_id, 'Bruno Paz')}`);
  const meeting_ids = [await part(ana, 'uno'), await part(bruno, 'dos')];
  const { id } = (await ana.call('merge-recaps', { workspace_id, meeting_ids })).body.data;
  expect((await read(id)).transcription_diarized).toBe(
    '[00:02] Yo: mando uno\n[00:05] Bruno Paz: mando dos',
  );
  const own = (await ana.call('get-own-part', { meeting_id: id }, 'GET')).body.data;
  expect(own.contenido).toBe('De uno\n\nDe dos');
});

test('a merged recap reaches whoever had all of its parts, and no one else', async () => {
  const { workspaceId: workspace_id, ana, zoe } = team;
  const leo = await server.person('leo');
  const ids = [await record({ name: 'A' }), await record({ name: 'B' })] as const;
  const share = (recurso_id: number, email: string, permission: string) =>
    ana.call('manage-shares', {
      action: 'share',
      recurso: 'meeting',
      recurso_id,
      email,
      permission,
    });
  const publication = (action: string, id: number) =>
    ana.call('manage-publications', { action, kind: 'meeting', id });
  await share(ids[0], zoe.email, 'edit');
  await share(ids[1], zoe.email, 'view');
  await share(ids[0], leo.email, 'edit');
  await publication('publish', ids[0]);
  const merge = async (...meeting_ids: number[]) =>
    (await ana.call('merge-recaps', { workspace_id, meeting_ids })).body.data.id;
  const isPublic = async (id: number) => (await publication('get', id)).body.data.is_public;

  const merged = await merge(...ids);
  const read = await Promise.all(
    [zoe, leo].map((person) => person.call('get-meeting', { id: merged }, 'GET')),
  );
  expect(read.map(({ status }) => status)).toEqual([200, 403]);
  expect((await zoe.call('update-meeting', { id: merged, name: 'C' }, 'PUT')).status).toBe(403);
  expect(await isPublic(merged)).toBe(false);

  const other = await record({ name: 'D' });
  await publication('publish', merged);
  await publication('publish', other);
  const { slug } = (await publication('get', merged)).body.data;
  const whole = await merge(merged, other);
  expect((await publication('get', whole)).body.data).toMatchObject({ is_public: true, slug });
});

test('a merged recap lies in no folder whose guests had only a part of it', async () => {
  const { workspaceId: workspace_id, ana, zoe } = team;
  const folder = (await ana.call('create-document', { workspace_id, name: 'Con Zoe' })).body.data
    .id;
  const about = { recurso: 'document', recurso_id: folder, include_tree: true };
  await ana.call('manage-shares', { action: 'share', ...about, email: zoe.email });
  const inside = { parent_document_id: folder };
  const merge = async (...meeting_ids: number[]) => {
    const { body } = await ana.call('merge-recaps', { workspace_id, meeting_ids });
    return (await zoe.call('get-meeting', { id: body.data.id }, 'GET')).status;
  };
  expect(await merge(await record(inside), await record({}))).toBe(403);
  expect(await merge(await record(inside), await record(inside))).toBe(200);
});

test('an entity is tagged on recaps until it is taken off all of them', async () => {
  const ids = [await record({ name: 'A' }), await record({ name: 'B' })];
  const luz = await entity(server, team.workspaceId, 'Luz');
  for (const id of ids) {
    await server.services.db.run(sql`insert into meeting_entities values (${id}, ${luz})`);
  }
  const workspace_id = team.workspaceId;
  const items = async () =>
    (await team.vera.call('get-meeting-entities', { workspace_id })).body.data.items;
  expect(await items()).toEqual(
    ids.map((meeting_id) => ({ meeting_id, id: luz, type: 'person', name: 'Luz' })),
  );
  changes.length = 0;
  const untag = { workspace_id, entity_id: luz };
  expect((await team.vera.call('untag-recap-entity', untag)).status).toBe(403);
  await team.ana.call('untag-recap-entity', untag);
  expect(await items()).toEqual([]);
  expect(changes).toMatchObject([{ tabla: 'meetings', op: 'UPDATE' }]);
});

test('what was written during a meeting is listed from both sides until it is taken away', async () => {
  const meeting = await record({ name: 'Reunión' });
  const named = { workspace_id: team.workspaceId, name: 'Acta' };
  const document = (await team.ana.call('create-document', named)).body.data.id;
  const { db } = server.services;
  await db.run(
    sql`insert into meeting_documents (meeting_id, document_id) values (${meeting}, ${document})`,
  );
  const fragment = await db.one<{ id: number }>(sql`
    insert into meeting_fragments (meeting_id, note_date, texto)
    values (${meeting}, '2027-03-09', 'llamar a Luz') returning id`);
  const ask = (accion: string, fields: object, person = team.ana) =>
    person.call('recap-documentos', { workspace_id: team.workspaceId, accion, ...fields });

  expect((await ask('listar', { meeting_id: meeting })).body.data).toEqual({
    documentos: [{ id: document, name: 'Acta' }],
    fragmentos: [{ id: fragment.id, note_date: '2027-03-09', texto: 'llamar a Luz' }],
    recaps: [],
  });
  expect((await ask('listar', { document_id: document })).body.data.recaps).toMatchObject([
    { id: meeting, name: 'Reunión' },
  ]);
  const removal = { meeting_id: meeting, document_id: document };
  expect((await ask('quitar', removal, team.vera)).status).toBe(403);
  await ask('quitar', removal);
  await ask('quitar_fragmento', { meeting_id: meeting, fragmento_id: fragment.id });
  expect((await ask('listar', { meeting_id: meeting })).body.data).toEqual({
    documentos: [],
    fragmentos: [],
    recaps: [],
  });
});
