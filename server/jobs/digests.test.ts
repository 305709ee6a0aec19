import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { json, sql } from '../database/sql';
import { takeRound } from '../jobRunner';
import { startFakeModel } from '../testing/fakeModel';
import { lettersTo } from '../testing/outbox';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';
import { digests } from './digests';

let server: TestServer;
let team: Team;

beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
});
afterAll(() => server.stop());

test('a digest is mailed at its hour to whoever switched it on, and kept', async () => {
  const { ana, workspaceId } = team;
  const settings = { momentum_email_enabled: true, momentum_email_time: '08:30' };
  await ana.call('update-workspace', { workspace_id: workspaceId, settings }, 'PUT');
  const at = (moment: string) =>
    digests.run(server.services, new Date(moment), new AbortController().signal);
  const reports = async () =>
    (await ana.call('get-last-report', { workspace_id: workspaceId }, 'GET')).body.data.reports;

  await at('2026-03-11T08:00Z');
  expect(await reports()).toEqual([]);
  await at('2026-03-11T08:30Z');
  const [report] = await reports();
  expect(report).toMatchObject({ report_type: 'daily', report_date: '2026-03-10' });
  const [mail] = await lettersTo(server, ana.email);
  expect(mail).toContain(`/workspace?digest=${report.report_id}`);
});

test('where a model fails for an hour, plain rules write the digest', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const model = await startFakeModel();
  const services = {
    ...server.services,
    settings: { ...server.services.settings, aiUrl: model.url },
  };
  const ida = await server.person('ida');
  const { id } = (await ida.call('create-workspace', { name: 'Sin clave' })).body.data;
  const settings = { momentum_email_enabled: true, momentum_email_time: '08:30' };
  await ida.call('update-workspace', { workspace_id: id, settings }, 'PUT');
  const letters = async (time: string) => {
    // Workspaces of other tests have theirs due, too.
    model.fails(...Array(5).fill(401));
    await digests.run(services, new Date(`2027-06-11T${time}Z`), new AbortController().signal);
    return (await lettersTo(server, ida.email)).length;
  };
  expect(await letters('08:30')).toBe(0);
  expect(await letters('09:00')).toBe(0);
  expect(await letters('09:30')).toBe(1);
  await model.stop();
});

test('a round that is overtaken by the next one sends no digest twice', async () => {
  const eva = await server.person('eva');
  const { id } = (await eva.call('create-workspace', { name: 'Lento' })).body.data;
  const settings = { momentum_email_enabled: true, momentum_email_time: '08:30' };
  await eva.call('update-workspace', { workspace_id: id, settings }, 'PUT');
  const at = (moment: string) =>
    digests.run(server.services, new Date(moment), new AbortController().signal);
  await Promise.all([at('2027-05-11T08:30Z'), at('2027-05-11T08:30Z'), at('2027-05-11T09:00Z')]);
  expect(await lettersTo(server, eva.email)).toHaveLength(1);
});

test('a second address gets one question, and digests only from a yes to a no', async () => {
  const leo = await server.person('leo');
  const { id } = (await leo.call('create-workspace', { name: 'Ganaste un premio' })).body.data;
  const email = 'equipo@example.org';
  const save = (momentum_extra_email: string) => {
    const settings = { momentum_email_enabled: true, momentum_email_time: '08:00' };
    const fields = { workspace_id: id, settings: { ...settings, momentum_extra_email } };
    return leo.call('update-workspace', fields, 'PUT');
  };
  expect((await save(`${email}, otra@example.org`)).status).toBe(400);
  const letters = () => lettersTo(server, email);
  const sendOn = async (day: number) => {
    const moment = new Date(`2027-03-${day}T08:00Z`);
    await digests.run(server.services, moment, new AbortController().signal);
    return (await letters()).length;
  };
  await save(email);
  await vi.waitFor(async () => expect(await letters()).toHaveLength(1));
  await save(email);
  expect(await sendOn(10)).toBe(1);
  const [question = ''] = await letters();
  expect(question).not.toContain('premio');
  const tokenIn = (letter = '') => decodeURIComponent(/baja\?t=(\S+)/.exec(letter)?.[1] ?? '');
  const yes = tokenIn(question);
  const asked = await server.call('get-digest-mail', { t: yes }, 'GET');
  expect(asked.body.data).toEqual({ wish: 'subscribe', email });
  expect(await sendOn(11)).toBe(1);
  // A link to stop it doesn't begin it, nor the other way round.
  expect((await server.call('cancel-digest-mail', { t: yes })).status).toBe(400);
  expect((await server.call('accept-digest-mail', { t: yes })).status).toBe(200);
  expect(await sendOn(12)).toBe(2);

  const no = tokenIn((await letters()).at(-1));
  const button = `${server.url}/functions/v1/cancel-digest-mail?t=${encodeURIComponent(no)}`;
  const body = new URLSearchParams({ 'List-Unsubscribe': 'One-Click' });
  for (const _ of [1, 2]) expect((await fetch(button, { method: 'POST', body })).status).toBe(200);
  expect(await sendOn(13)).toBe(2);
  await save(email);
  expect(await sendOn(14)).toBe(2);
});

test('it comes at the same hour in summer as in the winter when it was chosen', async () => {
  const zoe = team.zoe;
  await zoe.call('registrar-plataforma', { plataforma: 'web', timezone: 'Europe/Madrid' });
  const { id } = (await zoe.call('create-workspace', { name: 'Verano' })).body.data;
  // At eight in the morning.
  const chosen = { momentum_email_time: '07:00', momentum_chosen_at: '2026-01-15T10:00Z' };
  const settings = { momentum_email_enabled: true, ...chosen };
  await server.services.db.run(sql`
    update workspaces set settings = ${json(settings)} where id = ${id}`);
  const dates = async (moment: string) => {
    await digests.run(server.services, new Date(moment), new AbortController().signal);
    const { body } = await zoe.call('get-last-report', { workspace_id: id }, 'GET');
    return body.data.reports.map(({ report_date }: { report_date: string }) => report_date);
  };
  expect(await dates('2026-03-11T07:00Z')).toEqual(['2026-03-10']);
  expect(await dates('2026-07-01T05:30Z')).toEqual(['2026-03-10']);
  expect(await dates('2026-07-01T06:00Z')).toEqual(['2026-06-30']);

  const mails = async () => (await lettersTo(server, zoe.email)).length;
  const before = await mails();
  await dates('2026-07-01T07:00Z');
  expect(await mails()).toBe(before);
  // The server was away at the hour itself.
  expect(await dates('2026-07-02T07:30Z')).toEqual(['2026-07-01']);
  await dates('2026-07-02T08:00Z');
  expect(await mails()).toBe(before + 1);
});

test('each round is done once, whichever process comes first', async () => {
  const { db } = server.services;
  const take = (moment: string) => takeRound(db, { name: 'test' }, new Date(moment));
  const one = '2026-03-11T08:30Z';
  expect((await Promise.all([take(one), take(one)])).sort()).toEqual([false, true]);
  expect(await take('2026-03-11T08:00Z')).toBe(false);
  expect(await take('2026-03-11T09:00Z')).toBe(true);
});

test('a clock that was ahead for a moment holds up no later round', async () => {
  const { db } = server.services;
  const take = (moment: Date) => takeRound(db, { name: 'ahead' }, moment);
  expect(await take(new Date(Date.now() + 86_400_000))).toBe(true);
  const now = new Date();
  expect(await take(now)).toBe(true);
  expect(await take(now)).toBe(false);
});
