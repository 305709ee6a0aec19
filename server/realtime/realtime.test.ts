import { once } from 'node:events';
import type { RealtimeChannel, SupabaseClient } from '@supabase/supabase-js';
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { signAccessToken } from '../auth/accessTokens';
import { sql } from '../database/sql';
import { listenTo, openPage, subscribed } from '../testing/realtime';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';

let server: TestServer;
let ana: TestPerson;
let bruno: TestPerson;
let carla: TestPerson;
/** Of Ana, who shares it with Bruno, a viewer. Carla is a stranger. */
let workspace: string;
const pages: SupabaseClient[] = [];

beforeAll(async () => {
  server = await startTestServer({ channelCheckSeconds: 0.05 });
  [ana, bruno, carla] = await Promise.all([
    server.person('ana'),
    server.person('bruno'),
    server.person('carla'),
  ]);
  workspace = (await ana.call('create-workspace', { name: 'Estudio' })).body.data.id;
  await addMember(bruno, 'viewer');
});
afterEach(async () => {
  await Promise.all(pages.splice(0).map((page) => page.removeAllChannels()));
});
afterAll(() => server.stop());

async function page(person: Pick<TestPerson, 'token'>): Promise<SupabaseClient> {
  const opened = await openPage(server, person);
  pages.push(opened);
  return opened;
}

async function addMember({ id }: TestPerson, role: string): Promise<void> {
  await server.services.db.run(sql`
    insert into workspace_members (workspace_id, user_id, role) values (${workspace}, ${id}, ${role})`);
}

async function addRow(table: 'documents' | 'meetings' | 'canvases'): Promise<number> {
  const { db } = server.services;
  const insert = {
    documents: sql`insert into documents (workspace_id) values (${workspace}) returning id`,
    meetings: sql`insert into meetings (workspace_id) values (${workspace}) returning id`,
    canvases: sql`insert into canvases (workspace_id) values (${workspace}) returning id`,
  };
  return (await db.one<{ id: number }>(insert[table])).id;
}

const settle = () => new Promise((resolve) => setTimeout(resolve, 50));

test('each kind of channel opens to those it belongs to, whatever they call it, and to no stranger', async () => {
  const [document, meeting, canvas] = await Promise.all([
    addRow('documents'),
    addRow('meetings'),
    addRow('canvases'),
  ]);
  const channels = {
    [`ws-cambios-${workspace}`]: [ana, bruno],
    [`ws-recording-${workspace}`]: [ana, bruno],
    [`yjs-document-${document}`]: [ana, bruno],
    [`yjs-meeting_transcription-${meeting}`]: [ana, bruno],
    [`canvas-${canvas}`]: [ana, bruno],
    [`presence-doc-${document}`]: [ana, bruno],
    [`presence-meeting-${meeting}`]: [ana, bruno],
    [`presence-canvas-${canvas}`]: [ana, bruno],
    [`pomodoro-${ana.id}`]: [ana],
    [`user-notify-${ana.id}`]: [ana],
    [`rec-session-${ana.id}`]: [ana],
    'yjs-document-999999': [],
    'yjs-documents-1': [],
    [`canvas-${canvas} or 1=1`]: [],
    presence: [],
    anything: [],
  };
  for (const person of [ana, bruno, carla]) {
    const opened = await page(person);
    const joined = await Promise.all(
      Object.keys(channels).map(async (name) => {
        const channel = opened.channel(name, { config: { private: name.startsWith('yjs') } });
        return [name, (await subscribed(channel)) === 'SUBSCRIBED'];
      }),
    );
    expect(Object.fromEntries(joined), person.email).toEqual(
      Object.fromEntries(
        Object.entries(channels).map(([name, welcome]) => [name, welcome.includes(person)]),
      ),
    );
  }
});

test('who received a document joins in on it, and writes if they may', async () => {
  const document = await addRow('documents');
  const name = `yjs-document-${document}`;
  const heard = await listenTo(await page(ana), name);
  const share = (permission: string) =>
    server.services.db.run(sql`
      insert into shares (document_id, user_id, permission, shared_by)
      values (${document}, ${carla.id}, ${permission}, ${ana.id})
      on conflict (recurso, recurso_id, user_id) do update set permission = excluded.permission`);
  await share('view');
  const ofCarla = await page(carla);
  await listenTo(ofCarla, name);
  await send(ofCarla, name, 'update', { u: 'refused' });
  await send(ofCarla, name, 'awareness', { a: 'here' });
  await vi.waitFor(() => expect(heard).toEqual([{ event: 'awareness', payload: { a: 'here' } }]));
  await share('edit');
  await vi.waitFor(async () => {
    await send(ofCarla, name, 'update', { u: 'taken' });
    expect(heard.at(-1)).toEqual({ event: 'update', payload: { u: 'taken' } });
  });
});

test.each([
  ['the public key', () => server.services.secrets.anonymousKey],
  ['a made-up token', () => 'a.b.c'],
])('%s opens no channel', async (_, token) => {
  const opened = await page({ token: token() });
  expect(await subscribed(opened.channel(`ws-cambios-${workspace}`))).toBe('CHANNEL_ERROR');
});

test('a change is heard by the members, the writer included, once it is committed', async () => {
  const heard = await Promise.all(
    [ana, bruno].map(async (person) => listenTo(await page(person), `ws-cambios-${workspace}`)),
  );
  server.services.channels.broadcast(`ws-cambios-${workspace}`, 'cambio', { tabla: 'tasks' });
  const change = { event: 'cambio', payload: { tabla: 'tasks' } };
  await vi.waitFor(() => expect(heard).toEqual([[change], [change]]));
});

test('people hear each other but not themselves; readers change nothing, and nobody speaks for the server', async () => {
  const canvas = `canvas-${await addRow('canvases')}`;
  const [ofAna, ofBruno] = [await page(ana), await page(bruno)];
  const [anaHears, brunoHears] = [await listenTo(ofAna, canvas), await listenTo(ofBruno, canvas)];
  await listenTo(ofAna, `ws-cambios-${workspace}`);
  const changes = await listenTo(ofBruno, `ws-cambios-${workspace}`);

  await send(ofBruno, canvas, 'scene', { elements: [] });
  await send(ofBruno, canvas, 'pointer', { x: 1 });
  await send(ofAna, canvas, 'scene', { elements: ['a'] });
  await send(ofAna, `ws-cambios-${workspace}`, 'cambio', { tabla: 'tasks' });

  await vi.waitFor(() => {
    expect(anaHears).toEqual([{ event: 'pointer', payload: { x: 1 } }]);
    expect(brunoHears).toEqual([{ event: 'scene', payload: { elements: ['a'] } }]);
  });
  await settle();
  expect(changes).toEqual([]);
});

async function send(opened: SupabaseClient, name: string, event: string, payload: object) {
  const channel = opened.getChannels().find(({ topic }) => topic === `realtime:${name}`);
  await channel?.send({ type: 'broadcast', event, payload });
}

test('a message sent before the channel is open arrives over HTTP, under the same rights', async () => {
  const canvas = `canvas-${await addRow('canvases')}`;
  const heard = await listenTo(await page(bruno), canvas);
  const early = async (person: TestPerson) =>
    (await page(person)).channel(canvas).send({ type: 'broadcast', event: 'scene', payload: {} });
  vi.spyOn(console, 'warn').mockImplementation(() => {});

  expect(await early(carla)).toBe('error');
  expect(await early(bruno)).toBe('error');
  expect(await early(ana)).toBe('ok');
  await vi.waitFor(() => expect(heard).toEqual([{ event: 'scene', payload: {} }]));
  vi.restoreAllMocks();
});

test('a renewed token keeps the channel open, a session that ended closes it', async () => {
  const { id, email } = ana;
  const session = await server.services.db.one<{ id: string }>(
    sql`insert into sessions (user_id, kind) values (${id}, 'app') returning id`,
  );
  const token = (accessTokenSeconds: number) =>
    signAccessToken(
      { ...server.services, settings: { ...server.services.settings, accessTokenSeconds } },
      { userId: id, sessionId: session.id, email },
    );
  // Long enough for a busy machine to open the channel with it.
  const opened = await page({ token: await token(4) });
  const statuses: string[] = [];
  const channel = opened.channel(`ws-cambios-${workspace}`);
  await new Promise((resolve) =>
    channel.subscribe((status) => {
      statuses.push(status);
      resolve(status);
    }),
  );
  await opened.realtime.setAuth(await token(60));
  await new Promise((resolve) => setTimeout(resolve, 4500));
  expect(statuses).toEqual(['SUBSCRIBED']);

  await server.services.db.run(
    sql`update sessions set revoked_at = now() where id = ${session.id}`,
  );
  await vi.waitFor(() => expect(statuses).toEqual(['SUBSCRIBED', 'CHANNEL_ERROR']));
});

test('who is removed from a workspace hears nothing more', async () => {
  await addMember(carla, 'editor');
  const opened = await page(carla);
  const heard = await listenTo(opened, `ws-cambios-${workspace}`);
  await server.services.db.run(
    sql`delete from workspace_members where workspace_id = ${workspace} and user_id = ${carla.id}`,
  );
  await vi.waitFor(() => expect(opened.getChannels()[0]?.state).toBe('errored'));
  server.services.channels.broadcast(`ws-cambios-${workspace}`, 'cambio', {});
  await settle();
  expect(heard).toEqual([]);
});

test('presence: everybody sees who is there, what changed, and who left', async () => {
  const name = `ws-recording-${workspace}`;
  const joins: unknown[] = [];
  const enter = async (person: TestPerson, key: string): Promise<RealtimeChannel> => {
    const channel = (await page(person)).channel(name, { config: { presence: { key } } });
    channel.on('presence', { event: 'join' }, ({ newPresences }) => {
      if (key === 'tab-a') joins.push(...newPresences);
    });
    await subscribed(channel);
    return channel;
  };
  const shown = (channel: RealtimeChannel) =>
    Object.fromEntries(
      Object.entries(channel.presenceState()).map(([key, records]) => [
        key,
        records.map(({ presence_ref: _, ...record }) => record),
      ]),
    );

  const ofAna = await enter(ana, 'tab-a');
  expect(await ofAna.track({ recording: true })).toBe('ok');
  const ofBruno = await enter(bruno, 'tab-b');
  await vi.waitFor(() => expect(shown(ofBruno)).toEqual({ 'tab-a': [{ recording: true }] }));

  await ofBruno.track({ recording: false });
  await ofAna.track({ recording: true });
  await ofAna.track({ recording: true, muted: true });
  const both = { 'tab-a': [{ recording: true, muted: true }], 'tab-b': [{ recording: false }] };
  await vi.waitFor(() => expect([shown(ofAna), shown(ofBruno)]).toEqual([both, both]));
  // Showing the same again is not an arrival: a page that answers arrivals would never stop.
  expect(joins).toHaveLength(3);

  await pages[0]?.realtime.disconnect();
  await vi.waitFor(() => expect(shown(ofBruno)).toEqual({ 'tab-b': [{ recording: false }] }));
});

test('nobody takes the place of somebody else, nor shows what breaks the pages', async () => {
  const name = `ws-recording-${workspace}`;
  const enter = async (person: TestPerson, key: string, record: object) => {
    const channel = (await page(person)).channel(name, { config: { presence: { key } } });
    channel.on('presence', { event: 'sync' }, () => {});
    await subscribed(channel);
    await channel.track({ record });
    return () => Object.values(channel.presenceState<{ record: object }>()).flat();
  };
  const there = await enter(ana, 'tab-a', ['ana']);
  await enter(bruno, 'deep', JSON.parse('['.repeat(4000) + ']'.repeat(4000)));
  await enter(bruno, 'tab-a', ['bruno']);
  await enter(bruno, 'constructor', ['bruno']);
  await vi.waitFor(() =>
    expect(there().map(({ record }) => record)).toEqual([['ana'], ['bruno'], ['bruno']]),
  );
});

test('who looks at an item is who they signed in as, whatever their page says', async () => {
  const name = `presence-doc-${await addRow('documents')}`;
  const join = async (person: TestPerson, key: string) => {
    const channel = (await page(person)).channel(name, { config: { presence: { key } } });
    channel.on('presence', { event: 'sync' }, () => {});
    await subscribed(channel);
    return channel;
  };
  const [ofAna, ofBruno] = [await join(ana, 'a'), await join(bruno, 'b')];
  await ofBruno.track({ session: 'b', user_id: ana.id, email: ana.email, name: 'Ana' });
  const { id: user_id, email } = bruno;
  await vi.waitFor(() =>
    expect(ofAna.presenceState()).toMatchObject({
      b: [{ session: 'b', user_id, email, name: expect.stringMatching(/bruno/i) }],
    }),
  );
});

test('a second join of one channel on one socket ends the first', async () => {
  const topic = `realtime:rec-session-${ana.id}`;
  const socket = new WebSocket(`${server.url}/realtime/v1/websocket?vsn=1.0.0`);
  const frames: unknown[] = [];
  socket.on('message', (data) => frames.push(JSON.parse(String(data))));
  await once(socket, 'open');
  for (const ref of ['1', '2']) {
    const payload = { access_token: ana.token };
    socket.send(JSON.stringify({ topic, event: 'phx_join', payload, ref, join_ref: ref }));
  }
  await vi.waitFor(() => expect(frames).toHaveLength(3));
  server.services.channels.broadcast(`rec-session-${ana.id}`, 't', { text: 'hola' });
  await vi.waitFor(() => expect(frames).toHaveLength(4));
  expect(frames).toMatchObject([
    { event: 'phx_reply', ref: '1', payload: { status: 'ok' } },
    { event: 'phx_close', join_ref: '1' },
    { event: 'phx_reply', ref: '2', payload: { status: 'ok' } },
    { event: 'broadcast', payload: { event: 't', payload: { text: 'hola' } } },
  ]);
  socket.close();
});
