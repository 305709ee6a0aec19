/*
 * Checks who may read the console and how much a person may send in by reporting. Both tests use
 * one server and one team, and ana stays an administrator after the first.
 */
import { randomBytes } from 'node:crypto';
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

test('only who runs the server reads what people reported', async () => {
  const { ana, bruno } = team;
  const report = {
    kind: 'bug',
    title: 'No abre',
    severity: 'alta',
    description: 'Nada',
    area: 'docs',
  };
  const { id } = (await bruno.call('report-bug', report)).body.data;
  const list = { seccion: 'reportes' };
  expect((await ana.call('admin-console', list)).status).toBe(403);

  // The settings are changed on the running server, and the very next call with the same session
  // is allowed.
  server.services.settings.adminEmails = [ana.email];
  const { data } = (await ana.call('admin-console', list)).body;
  expect(data).toMatchObject([{ id, title: 'No abre', area: 'docs', email: bruno.email }]);
  // The list carries the short form only; the description comes with the single report.
  expect(data[0]).not.toHaveProperty('description');
  const whole = await ana.call('admin-console', { seccion: 'reporte', id });
  expect(whole.body.data).toMatchObject({ id, description: 'Nada', attachments: [] });
  for (const seccion of ['errores', 'uso']) {
    expect((await ana.call('admin-console', { seccion })).status).toBe(200);
  }
  expect((await bruno.call('admin-console', { seccion: 'reporte', id })).status).toBe(403);
});

test('nobody fills the disk with reports', async () => {
  // 20,000,000 bytes become about 26.7 million characters in base64. One such report is accepted
  // and the next two from the same person get 429.
  const attachments = [
    { name: 'a.png', dataUrl: `data:${randomBytes(20_000_000).toString('base64')}` },
  ];
  const report = { kind: 'bug', title: 'No abre', severity: 'alta', attachments };
  const sent: number[] = [];
  for (let time = 0; time < 3; time += 1) {
    sent.push((await team.vera.call('report-bug', report)).status);
  }
  expect(sent).toEqual([200, 429, 429]);
  // Doubled, the attachments come to some 53 million characters, too much for a single report. Ana
  // sends it because vera would be refused for her earlier one.
  const twice = { ...report, attachments: [...attachments, ...attachments] };
  expect((await team.ana.call('report-bug', twice)).status).toBe(413);
  // Vera's refusals do not keep others from reporting.
  expect((await team.bruno.call('report-bug', { ...report, attachments: [] })).status).toBe(200);
});
