import { Agent, request } from 'node:http';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestServer, type TestServer } from './testing/server';

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());

const large = JSON.stringify({ email: 'a@example.com', padding: 'x'.repeat(1024 * 1024) });

/** A stream has no length that could be told beforehand. */
const streamed = () => new Blob([large]).stream();

async function send(
  path: string,
  body: BodyInit,
  token?: string,
  method = 'POST',
): Promise<number> {
  const headers = token ? { authorization: `Bearer ${token}` } : undefined;
  const init = { method, headers, body, duplex: 'half' };
  return (await fetch(server.url + path, init as RequestInit)).status;
}

test.each(['/functions/v1/send-magic-link', '/rest/v1/client_errors', '/auth/v1/verify'])(
  'strangers send little to %s',
  async (path) => {
    expect(await send(path, large)).toBe(401);
  },
);

test.each(['nobody', 'a person'])(
  '%s whose long text is refused as a program can go on asking',
  async (who) => {
    const token = who === 'nobody' ? '' : (await server.person()).token;
    const agent = new Agent({ keepAlive: true, maxSockets: 1 });
    const ask = (body: string) =>
      new Promise((resolve, reject) => {
        const headers = token
          ? { authorization: `Bearer ${token}`, 'content-length': body.length }
          : { 'transfer-encoding': 'chunked' };
        const asked = request(`${server.url}/functions/v1/mcp`, { agent, method: 'POST', headers });
        asked.on('error', reject);
        asked.on('response', (reply) => {
          reply.resume().on('end', () => resolve(reply.statusCode));
        });
        asked.end(body);
      });
    expect([await ask(large), await ask('{}')]).toEqual([401, 401]);
    agent.destroy();
  },
);

test('people who are signed in send whole documents', async () => {
  const { token } = await server.person();
  const path = '/functions/v1/update-user-profile';
  expect(await send(path, large, token, 'PUT')).toBe(200);
  expect(await send(path, streamed(), token, 'PUT')).toBe(200);
  expect(await send(path, large, server.services.secrets.anonymousKey)).toBe(401);
});
