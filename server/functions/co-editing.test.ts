import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import * as Y from 'yjs';
import { FIRST_BLOCKS, SHARED_BLOCKS, SHARED_TEXT } from '../../src/records/coediting';
import { keepChange, settle } from '../coediting/store';
import { SHARED_STATE } from '../limits';
import { listenTo, openPage, subscribed } from '../testing/realtime';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());
beforeEach(async () => {
  team = await makeTeam(server);
});

interface Item {
  entity_type: string;
  entity_id: number;
}

const base64 = (bytes: Uint8Array) => Buffer.from(bytes).toString('base64');

async function makeDocument(content: string): Promise<Item> {
  const fields = { workspace_id: team.workspaceId, name: 'Acta', content };
  const { body } = await team.ana.call('create-document', fields);
  return { entity_type: 'document', entity_id: body.data.id };
}

async function makeTranscript(transcription: string): Promise<Item> {
  const fields = { workspace_id: team.workspaceId, transcription };
  const { body } = await team.ana.call('create-meeting', fields);
  return { entity_type: 'meeting_transcription', entity_id: body.data.id };
}

const yjs = (item: Item, action: string, fields: object = {}, person: TestPerson = team.ana) =>
  person.call('document-yjs', { action, ...item, ...fields });

/** An editor's copy of a shared text, begun from a state. */
function copyOf(state?: string | null) {
  const doc = new Y.Doc();
  if (state) Y.applyUpdate(doc, Buffer.from(state, 'base64'));
  return { doc, text: doc.getText(SHARED_TEXT), whole: () => base64(Y.encodeStateAsUpdate(doc)) };
}
const storedText = async (item: Item) =>
  copyOf((await yjs(item, 'get')).body.state).text.toString();

/** A page that has the item open, and says what it is told to. */
async function editorOf(item: Item, person: TestPerson) {
  const page = await openPage(server, person);
  const config = { broadcast: { ack: true }, private: true };
  const channel = page.channel(`yjs-${item.entity_type}-${item.entity_id}`, { config });
  expect(await subscribed(channel)).toBe('SUBSCRIBED');
  return {
    say: (event: string, payload: object) => channel.send({ type: 'broadcast', event, payload }),
    close: () => page.removeAllChannels(),
  };
}

test('two whole states that grew apart are merged, never replaced', async () => {
  const item = await makeTranscript('hola mundo');
  const { state } = (await yjs(item, 'get')).body;
  const [ana, bruno] = [copyOf(state), copyOf(state)];
  ana.text.insert(0, 'Ana: ');
  bruno.text.delete(4, 6);
  bruno.text.insert(4, ' Bruno');
  await yjs(item, 'save', { state: ana.whole() });
  await yjs(item, 'save', { state: bruno.whole() }, team.bruno);
  expect(await storedText(item)).toBe('Ana: hola Bruno');
});

test('what an editor says is stored when it hears so, whoever leaves then', async () => {
  const item = await makeDocument('');
  const { doc, text } = copyOf((await yjs(item, 'get')).body.state);
  const editor = await editorOf(item, team.bruno);
  const said: Promise<string>[] = [];
  doc.on('update', (u: Uint8Array) => said.push(editor.say('update', { u: base64(u) })));
  for (const letter of 'hasta mañana 👋') text.insert(text.length, letter);
  expect(new Set(await Promise.all(said))).toEqual(new Set(['ok']));
  await editor.close();
  expect(await storedText(item)).toBe('hasta mañana 👋');

  const reader = await editorOf(item, team.vera);
  expect(await reader.say('awareness', {})).toBe('ok');
  expect(await reader.say('update', { u: base64(Y.encodeStateAsUpdate(doc)) })).toBe('error');
  expect(await reader.say('update', { u: 'AAA' })).toBe('error');
  await reader.close();
});

test('a text that is as long as may be takes letters, and nothing longer', async () => {
  const item = await makeDocument('');
  const which = { type: 'document', id: item.entity_id } as const;
  const written = (words: string) => {
    const { text, whole } = copyOf();
    text.insert(0, words);
    return whole();
  };
  const long = Buffer.from(written('x'.repeat(SHARED_STATE)), 'base64');
  await keepChange(server.services.db, which, long, null);
  const editor = await editorOf(item, team.bruno);
  const take = async (words: string) => [
    await editor.say('update', { u: written(words) }),
    (await yjs(item, 'save', { state: written(words) })).status,
  ];
  expect(await take('hola')).toEqual(['ok', 200]);
  expect(await take('hola '.repeat(500))).toEqual(['error', 413]);
  await editor.close();
});

test('one client alone reads the stored text into an empty state, and one that comes late is not heard', async () => {
  const item = await makeDocument('<p>uno</p>');
  expect((await yjs(item, 'get')).body).toMatchObject({ state: null, content: '<p>uno</p>' });
  const claims = await Promise.all([yjs(item, 'claim'), yjs(item, 'claim', {}, team.bruno)]);
  const claimed = claims.map(({ body }) => body).filter((body) => body.claimed);
  expect(claimed).toMatchObject([{ content: '<p>uno</p>' }]);

  await server.services.db.script('update coedited_states set claimed_until = now()');
  const { claim } = (await yjs(item, 'claim', {}, team.bruno)).body;
  const page = await openPage(server, team.ana);
  const heard = await listenTo(page, `yjs-document-${item.entity_id}`);
  const { text, whole } = copyOf();
  text.insert(0, 'uno');
  const seed = (number: number) => yjs(item, 'seed', { state: whole(), claim: number });
  expect((await seed(claimed[0]?.claim)).body.seeded).toBe(false);
  expect((await seed(claim)).body.seeded).toBe(true);
  expect((await seed(claim)).body.seeded).toBe(false);
  await vi.waitFor(() => expect(heard).toEqual([{ event: 'update', payload: { u: whole() } }]));
  await page.removeAllChannels();
  expect((await yjs(item, 'claim')).body.claimed).toBe(false);
  expect(await storedText(item)).toBe('uno');
});

test('what is written without a connection is stored, also where an editor began the text', async () => {
  const item = await makeDocument('<p>uno</p>');
  const { claim } = (await yjs(item, 'claim')).body;
  // Editors send only what isn't part of every text from its beginning.
  const { doc } = copyOf(FIRST_BLOCKS);
  const write = (words: string) => {
    const before = Y.encodeStateVector(doc);
    const line = doc.getXmlFragment(SHARED_BLOCKS).querySelector('paragraph') as Y.XmlElement;
    line.push([new Y.XmlText(words)]);
    return base64(Y.encodeStateAsUpdate(doc, before));
  };
  expect((await yjs(item, 'seed', { state: write('uno'), claim })).body.seeded).toBe(true);
  await yjs(item, 'save', { state: write(' dos') });
  const opened = copyOf(FIRST_BLOCKS).doc;
  Y.applyUpdate(opened, Buffer.from((await yjs(item, 'get')).body.state, 'base64'));
  const words = opened.getXmlFragment(SHARED_BLOCKS).toString();
  expect(words.replaceAll(/<[^>]*>/g, '')).toBe('uno dos');
});

test('words of a writer who has gone stay, though a colleague’s connection had stalled for a minute', async () => {
  const item = await makeDocument('');
  const { db } = server.services;
  const kept = { type: 'document', id: item.entity_id } as const;
  const change = (act: (blocks: Y.XmlElement, line: Y.XmlElement) => void) => {
    const { doc } = copyOf(FIRST_BLOCKS);
    const before = Y.encodeStateVector(doc);
    const line = doc.getXmlFragment(SHARED_BLOCKS).querySelector('paragraph') as Y.XmlElement;
    doc.transact(() => act(line.parent as Y.XmlElement, line));
    return Y.encodeStateAsUpdate(doc, before);
  };
  const written = change((_blocks, line) => line.push([new Y.XmlText('pintar')]));
  const reshaped = change((blocks) => {
    blocks.delete(0, 1);
    blocks.push([new Y.XmlElement('heading')]);
  });
  const later = (seconds: number) =>
    db.script(`update coedited_updates set heard_at = heard_at - interval '${seconds} seconds'`);

  await keepChange(db, kept, written, 'bruno');
  await later(50);
  expect(await settle(db, kept)).toEqual({ change: null, isAnyLeft: true });
  await keepChange(db, kept, reshaped, 'ana');
  await later(12);
  expect((await settle(db, kept)).change).not.toBe(null);
  const { state } = (await yjs(item, 'get')).body;
  const { doc } = copyOf(state);
  expect(doc.getXmlFragment(SHARED_BLOCKS).toString()).toContain('pintar');
  await later(70);
  expect((await settle(db, kept)).isAnyLeft).toBe(false);
});

test('a text written outside of the editors waits until one has brought it in; their own saves don’t', async () => {
  const item = await makeDocument('');
  const page = await openPage(server, team.bruno);
  const heard = await listenTo(page, `yjs-document-${item.entity_id}`);
  const write = (content: string, fields = {}) =>
    team.ana.call('update-document', { id: item.entity_id, content, ...fields }, 'PUT');
  expect((await yjs(item, 'get')).body).toMatchObject({ stale: false, content: null });
  await write('<p>uno</p>', { from_editor: ['document'] });
  expect((await yjs(item, 'get')).body).toMatchObject({ stale: false, content: null });

  await write('<p>uno</p><p>dos</p>');
  await write('<p>uno</p><p>dos</p><p>tres</p>');
  await write('<p>uno!</p>', { from_editor: ['document'] });
  const { body } = await yjs(item, 'get');
  const content = '<p>uno</p><p>dos</p><p>tres</p>';
  expect(body).toMatchObject({ stale: true, base: '<p>uno</p>', content });
  await vi.waitFor(() => expect(heard).toContainEqual({ event: 'externo', payload: {} }));
  await page.removeAllChannels();

  const { text, whole } = copyOf(body.state);
  text.insert(0, 'uno! dos tres');
  const seeds = [1, 2].map(() => yjs(item, 'seed', { state: whole(), outside: body.outside }));
  const answers = (await Promise.all(seeds)).map((answer) => answer.body.seeded);
  expect(answers.sort()).toEqual([false, true]);
  expect((await yjs(item, 'get')).body.stale).toBe(false);
});

test('a transcript follows what the recorder writes, and keeps what its editors changed', async () => {
  const item = await makeTranscript('Speaker A: 👋\nSpeaker B: hola');
  const open = copyOf((await yjs(item, 'get')).body.state);
  const page = await openPage(server, team.bruno);
  const heard = await listenTo(page, `yjs-meeting_transcription-${item.entity_id}`);
  open.text.delete(0, 'Speaker A'.length);
  open.text.insert(0, 'Lucía');
  await yjs(item, 'save', { state: open.whole() });

  const transcription = 'Speaker A: 👍\nSpeaker B: hola\nSpeaker A: chau';
  await team.ana.call('update-meeting', { id: item.entity_id, transcription }, 'PUT');
  // First what was saved, then what the recorder wrote.
  await vi.waitFor(() => expect(heard).toHaveLength(2));
  await page.removeAllChannels();
  for (const { payload } of heard) {
    Y.applyUpdate(open.doc, Buffer.from((payload as { u: string }).u, 'base64'));
  }
  const both = 'Lucía: 👍\nSpeaker B: hola\nSpeaker A: chau';
  expect(open.text.toString()).toBe(both);
  expect(await storedText(item)).toBe(both);
});

test('who may only read saves nothing, strangers see nothing, and rubbish is refused', async () => {
  const item = await makeDocument('');
  const state = copyOf().whole();
  const statuses = async (person: TestPerson) => [
    (await yjs(item, 'get', {}, person)).status,
    (await yjs(item, 'claim', {}, person)).status,
    (await yjs(item, 'save', { state }, person)).status,
  ];
  expect(await statuses(team.vera)).toEqual([200, 403, 403]);
  expect(await statuses(team.zoe)).toEqual([403, 403, 403]);
  const rubbish = Buffer.from('esto no es un estado').toString('base64');
  expect((await yjs(item, 'save', { state: rubbish })).status).toBe(400);
});

test('a text written back from outside takes out nothing that came since it was read', async () => {
  const item = await makeDocument('<p>uno</p>');
  const { entity_id: id } = item;
  const { claim } = (await yjs(item, 'claim')).body;
  await yjs(item, 'seed', { state: copyOf(FIRST_BLOCKS).whole(), claim });
  const write = (person: TestPerson, content: string, fields = {}) =>
    person.call('update-document', { id, content, ...fields }, 'PUT');

  await team.ana.call('get-document', { id }, 'GET');
  await write(team.bruno, '<p>uno</p><p>dos</p>', { from_editor: ['document'] });
  await write(team.ana, '<p>uno</p><p>tres</p>');
  await write(team.ana, '<p>uno</p><p>tres</p><p>cuatro</p>');
  const first = (await yjs(item, 'get')).body;
  const content = '<p>uno</p><p>tres</p><p>cuatro</p>';
  expect(first).toMatchObject({ stale: true, base: '<p>uno</p>', content });

  // An editor is bringing that in when more is written.
  await write(team.ana, `${content}<p>cinco</p>`);
  const seed = { state: copyOf().whole(), outside: first.outside };
  expect((await yjs(item, 'seed', seed)).body.seeded).toBe(false);
  const longer = { stale: true, base: '<p>uno</p>', content: `${content}<p>cinco</p>` };
  expect((await yjs(item, 'get')).body).toMatchObject(longer);
});
