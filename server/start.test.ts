import { once } from 'node:events';
import { request } from 'node:http';
import { expect, test } from 'vitest';
import { startTestServer } from './testing/server';

test('a server that stops finishes what it has begun', async () => {
  const server = await startTestServer();
  const ana = await server.person();
  const save = request(`${server.url}/functions/v1/update-user-profile`, {
    method: 'PUT',
    headers: { authorization: `Bearer ${ana.token}`, expect: '100-continue' },
  });
  save.flushHeaders();
  await once(save, 'continue');
  save.write('{"first_name":');
  const stopped = server.stop();
  await new Promise((resolve) => setTimeout(resolve, 100));
  save.end('"Ana"}');
  const [response] = await once(save, 'response');
  expect(response.statusCode).toBe(200);
  response.resume();
  await stopped;
  await expect(fetch(server.url)).rejects.toThrow();
});
