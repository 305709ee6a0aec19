import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
});
afterAll(() => server.stop());

test('people have devices of their own; one that is set up again is renewed', async () => {
  const name = 'manage-bluetooth-devices';
  const { ana, bruno } = team;
  const device = { mac_address: 'A1:B2', alias: 'Mini', wifi_ssid: 'Casa' };
  const { id } = (await ana.call(name, device)).body.data;
  expect((await ana.call(name, { ...device, wifi_ssid: 'Oficina' })).body.data.id).toBe(id);
  await ana.call(`${name}?id=${id}`, { alias: 'Sala' }, 'PUT');
  const list = async () => (await ana.call(name, {}, 'GET')).body.data;
  expect(await list()).toMatchObject([{ id, alias: 'Sala', wifi_ssid: 'Oficina' }]);

  const others = [
    await bruno.call(`${name}?id=${id}`, { alias: 'x' }, 'PUT'),
    await bruno.call(`${name}?id=${id}`, {}, 'DELETE'),
  ];
  expect(others.map(({ status }) => status)).toEqual([404, 404]);
  await ana.call(`${name}?id=${id}`, {}, 'DELETE');
  expect(await list()).toEqual([]);
});
