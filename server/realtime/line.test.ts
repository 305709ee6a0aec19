import { once } from 'node:events';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';

const MB = 1024 * 1024;

let server: TestServer;
let ana: TestPerson;
beforeAll(async () => {
  server = await startTestServer();
  ana = await server.person();
});
afterAll(() => server.stop());

async function connect(): Promise<WebSocket> {
  const socket = new WebSocket(`${server.url}/realtime/v1/websocket?vsn=1.0.0`);
  await once(socket, 'open');
  return socket;
}

const heartbeat = (ref: string) =>
  JSON.stringify({ topic: 'phoenix', event: 'heartbeat', payload: {}, ref });

async function join(socket: WebSocket): Promise<void> {
  const topic = `realtime:rec-session-${ana.id}`;
  const payload = { access_token: ana.token };
  socket.send(JSON.stringify({ topic, event: 'phx_join', payload, ref: '1', join_ref: '1' }));
  const [reply] = await once(socket, 'message');
  expect(JSON.parse(String(reply)).payload.status).toBe('ok');
}

test('before a join only small frames are taken, afterwards whole documents', async () => {
  const stranger = await connect();
  stranger.send(heartbeat('x'.repeat(MB)));
  await once(stranger, 'close');

  const page = await connect();
  await join(page);
  const event = { topic: `realtime:rec-session-${ana.id}`, event: 'broadcast' };
  page.send(JSON.stringify({ ...event, payload: { event: 't', payload: 'x'.repeat(5 * MB) } }));
  page.send(heartbeat('2'));
  const [reply] = await once(page, 'message');
  expect(JSON.parse(String(reply)).ref).toBe('2');
  page.close();
});

test('whoever sends frame upon frame waits, and nobody else does', async () => {
  const socket = await connect();
  let answers = 0;
  socket.on('message', () => answers++);
  for (let ref = 0; ref < 20_000; ref++) socket.send(heartbeat(String(ref)));
  const other = await connect();
  await join(other);
  await new Promise((resolve) => setTimeout(resolve, 500));
  expect(answers).toBeGreaterThan(0);
  expect(answers).toBeLessThan(5000);
  socket.terminate();
  other.close();
});

test('a page that reads nothing is cut off before its messages fill the memory', async () => {
  const deaf = await connect();
  await join(deaf);
  deaf.pause();
  const payload = 'x'.repeat(4 * MB);
  for (let sent = 0; sent < 40; sent++) {
    server.services.channels.broadcast(`rec-session-${ana.id}`, 't', payload);
  }
  deaf.resume();
  await vi.waitFor(() => expect(deaf.readyState).toBe(WebSocket.CLOSED));
});
