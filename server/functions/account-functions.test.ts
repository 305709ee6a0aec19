/*
 * Exercises profile, workspace preferences, API tokens and the Pomodoro against one running test
 * server. Two people, ana and bruno, are created once and shared, so what ana stores in one test
 * is still there in the next. Most checks write through one call and read back through another,
 * which proves what was stored and not only what was answered.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';

let server: TestServer;
let ana: TestPerson;
let bruno: TestPerson;
beforeAll(async () => {
  server = await startTestServer();
  [ana, bruno] = [await server.person('ana'), await server.person('bruno')];
});
afterAll(() => server.stop());

test('profile and preferences keep what was not sent', async () => {
  await ana.call(
    'update-user-profile',
    { first_name: 'Ana', pomodoro_prefs: { focusMin: 50 } },
    'PUT',
  );
  // Sends neither first_name nor pomodoro_prefs, so the read that follows shows that a partial
  // update leaves both as they were.
  await ana.call('update-user-profile', { language: 'en', dark_theme_variant: 'black' }, 'PUT');
  expect((await ana.call('get-user-profile', {}, 'GET')).body.data).toMatchObject({
    first_name: 'Ana',
    language: 'en',
    dark_theme_variant: 'black',
    pomodoro_prefs: { focusMin: 50 },
    created_at: expect.any(String),
  });

  // The second round sends peak alone. The stored object is merged key by key: peak turns from
  // 'tarde' into 'manana', while cuota stays from the first round.
  for (const planner_prefs of [{ peak: 'tarde', cuota: { medio: 4 } }, { peak: 'manana' }]) {
    await ana.call('update-user-profile', { planner_prefs }, 'PUT');
  }
  expect((await ana.call('get-user-profile', {}, 'GET')).body.data.planner_prefs).toEqual({
    peak: 'manana',
    cuota: { medio: 4 },
  });

  // Parts that are each short enough add up.
  const part = (name: string) => ({ planner_prefs: { [name]: 'x'.repeat(60_000) } });
  // One part of 60,000 characters is accepted. A second under another key would bring the stored
  // object past 120,000, and that is refused, so the limit holds for the merged result. The
  // refused part must leave no trace.
  expect((await ana.call('update-user-profile', part('a'), 'PUT')).status).toBe(200);
  expect((await ana.call('update-user-profile', part('b'), 'PUT')).status).toBe(413);
  expect(
    (await ana.call('get-user-profile', {}, 'GET')).body.data.planner_prefs,
  ).not.toHaveProperty('b');

  const { id } = (await ana.call('create-workspace', { name: 'Uno' })).body.data;
  // A workspace without saved preferences answers with an empty object, not null.
  expect((await ana.call('get-workspace-prefs', { workspace_id: id })).body.data.prefs).toEqual({});
  await ana.call('set-workspace-prefs', { workspace_id: id, prefs: { tablero: 1 } });
  await ana.call('set-workspace-prefs', { workspace_id: id, prefs: { atlasFijadas: [7] } });
  expect((await ana.call('get-workspace-prefs', { workspace_id: id })).body.data.prefs).toEqual({
    tablero: 1,
    atlasFijadas: [7],
  });
  expect((await bruno.call('get-workspace-prefs', { workspace_id: id })).status).toBe(403);
});

test('a token is shown once, listed without its secret, and revoked by its owner alone', async () => {
  const { id } = (await ana.call('create-workspace', { name: 'Dos' })).body.data;
  const created = (await ana.call('create-api-token', { workspace_id: id, name: 'n8n' })).body.data;
  // The prefix is the literal start of the token, so an owner can tell tokens apart in a list that
  // never carries the whole one.
  expect(created.token.startsWith(created.token_prefix)).toBe(true);

  // The token was created without a type and got the default 'mcp', which is why this filter finds
  // it.
  const list = () => ana.call('list-api-tokens', { workspace_id: id, token_type: 'mcp' }, 'GET');
  expect(JSON.stringify((await list()).body)).not.toContain(created.token);
  // Somebody else's token gets 404, as a missing one would. Ana's own revocation succeeds right
  // after, so bruno's attempt removed nothing.
  expect((await bruno.call('revoke-api-token', { token_id: created.id })).status).toBe(404);
  expect((await ana.call('revoke-api-token', { token_id: created.id })).status).toBe(200);
  expect((await list()).body.data).toEqual([]);
});

test('the Pomodoro tells every device, stamps always grow, and a block is logged once', async () => {
  const told: unknown[] = [];
  // Listening starts before the first write, so the first message collected belongs to `first`.
  const stop = server.services.channels.listen((channel, event, payload) =>
    told.push([channel, event, payload]),
  );
  expect((await ana.call('pomodoro-state', {}, 'GET')).body.data).toBeNull();

  const row = {
    activo: true,
    origen: 'x',
    fase: 'foco',
    finMs: 9,
    focusMs: 5,
    breakMs: 1,
    pausado: false,
  };
  const first = (await ana.call('pomodoro-state', row, 'PUT')).body.data;
  const second = (await ana.call('pomodoro-state', { activo: false, origen: 'x' }, 'PUT')).body
    .data;
  stop();
  // The comparison is strict: two writes in quick succession still need different stamps, or a
  // device could not tell which state is newer.
  expect(second.actualizadoEn).toBeGreaterThan(first.actualizadoEn);
  expect(told[0]).toEqual([
    `pomodoro-${ana.id}`,
    'cambio',
    {
      fila: expect.objectContaining({
        fin_ms: 9,
        pausado: false,
        actualizado_en: first.actualizadoEn,
      }),
    },
  ]);

  // The two logged blocks differ in origen alone, so the origin does not make a block a different
  // one. Matching against an array also checks its length, so a second copy would fail here.
  const block = { fase: 'foco', inicioMs: 1000, finMs: 2000, pausaMs: 0, completado: true };
  await ana.call('pomodoro-log', { bloques: [{ ...block, origen: 'a' }] });
  await ana.call('pomodoro-log', { bloques: [{ ...block, origen: 'b' }] });
  const log = await ana.call('pomodoro-log', { desde: '0', hasta: '5000' }, 'GET');
  expect(log.body.data.bloques).toMatchObject([
    { fase: 'foco', inicio: 1000, fin: 2000, completado: true },
  ]);
});
