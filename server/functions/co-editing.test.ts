import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import * as Y from 'yjs';
import { openPage, subscribed } from '../testing/realtime';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
let id: number;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());
beforeEach(async () => {
  team = await makeTeam(server);
  const fields = { workspace_id: team.workspaceId, name: 'Acta', content: '<p>uno</p>' };
  id = (await team.ana.call('create-document', fields)).body.data.id;
});

const yjs = (action: string, fields: object = {}, person: TestPerson = team.ana) =>
  person.call('document-yjs', { action, entity_type: 'document', entity_id: id, ...fields });

/** An editor's copy of the shared text, begun from a state. */
function copyOf(state?: string) {
  const doc = new Y.Doc();
  if (state) Y.applyUpdate(doc, Buffer.from(state, 'base64'));
  const text = doc.getText('transcription');
  const whole = () => Buffer.from(Y.encodeStateAsUpdate(doc)).toString('base64');
  return { text, whole };
}
const textOf = (state: string) => copyOf(state).text.toString();

test('two whole states that grew apart are merged, never replaced', async () => {
  const first = copyOf();
  first.text.insert(0, 'hola mundo');
  await yjs('save', { state: first.whole() });
  const { state } = (await yjs('get')).body;

  const [ana, bruno] = [copyOf(state), copyOf(state)];
  ana.text.insert(0, 'Ana: ');
  bruno.text.delete(4, 6);
  bruno.text.insert(4, ' Bruno');
  await yjs('save', { state: ana.whole() });
  await yjs('save', { state: bruno.whole() }, team.bruno);
  expect(textOf((await yjs('get')).body.state)).toBe('Ana: hola Bruno');
});

test('one client alone may fill an empty state, and none once there is one', async () => {
  const claims = await Promise.all([yjs('claim'), yjs('claim', {}, team.bruno)]);
  expect(claims.map(({ body }) => body.claimed).sort()).toEqual([false, true]);
  const { whole, text } = copyOf();
  text.insert(0, 'uno');
  expect((await yjs('seed', { state: whole() })).body.seeded).toBe(true);
  expect((await yjs('seed', { state: whole() })).body.seeded).toBe(false);
  expect((await yjs('claim')).body.claimed).toBe(false);
  await yjs('reset');
  expect((await yjs('get')).body).toMatchObject({ state: null, stale: false, content: null });
  expect((await yjs('claim')).body.claimed).toBe(true);
});

test('a text stored after the state counts, unless somebody has the document open', async () => {
  const editor = copyOf();
  editor.text.insert(0, 'uno');
  await yjs('save', { state: editor.whole() });
  expect((await yjs('get')).body.stale).toBe(false);
  await team.ana.call('update-document', { id, content: '<p>dos</p>' }, 'PUT');
  expect((await yjs('get')).body).toMatchObject({ stale: true, content: '<p>dos</p>' });

  editor.text.insert(3, ' y algo más');
  const page = await openPage(server, team.ana);
  const room = page.channel(`yjs-document-${id}`, { config: { private: true } });
  room.on('broadcast', { event: 'sync-request' }, () => {
    room.send({ type: 'broadcast', event: 'sync-reply', payload: { u: editor.whole() } });
  });
  expect(await subscribed(room)).toBe('SUBSCRIBED');
  const { body } = await yjs('get', {}, team.bruno);
  await page.removeAllChannels();
  expect(body).toMatchObject({ stale: false, content: null });
  expect(textOf(body.state)).toBe('uno y algo más');
});

test('a transcript’s state follows the stored text, the same for all who open it', async () => {
  const fields = { workspace_id: team.workspaceId, transcription: 'Speaker A: hola' };
  const meeting = (await team.ana.call('create-meeting', fields)).body.data.id;
  const transcript = { entity_type: 'meeting_transcription', entity_id: meeting };
  const editor = copyOf();
  editor.text.insert(0, fields.transcription);
  await yjs('save', { ...transcript, state: editor.whole() });
  const renamed = 'Lucía: hola\nBruno: chau';
  await team.ana.call('update-meeting', { id: meeting, transcription: renamed }, 'PUT');

  const opened = await Promise.all([yjs('get', transcript), yjs('get', transcript)]);
  const [one, two] = opened.map(({ body }) => copyOf(body.state));
  two?.text.insert(0, '> ');
  await yjs('save', { ...transcript, state: one?.whole() });
  await yjs('save', { ...transcript, state: two?.whole() });
  expect(textOf((await yjs('get', transcript)).body.state)).toBe(`> ${renamed}`);
});

test('who may only read saves nothing, strangers see nothing, and rubbish is refused', async () => {
  const state = copyOf().whole();
  const statuses = async (person: TestPerson) => [
    (await yjs('get', {}, person)).status,
    (await yjs('claim', {}, person)).status,
    (await yjs('save', { state }, person)).status,
  ];
  expect(await statuses(team.vera)).toEqual([200, 403, 403]);
  expect(await statuses(team.zoe)).toEqual([403, 403, 403]);
  const rubbish = Buffer.from('esto no es un estado').toString('base64');
  expect((await yjs('save', { state: rubbish })).status).toBe(400);
  expect((await yjs('get')).body.state).toBe(null);
});
