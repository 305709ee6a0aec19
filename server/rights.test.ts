import { afterAll, beforeAll, expect, test } from 'vitest';
import { API_TOKEN_TYPES } from '../src/records/apiToken';
import { type Caller, callers } from './testing/callers';
import { calls, makeOneOfEach } from './testing/everyCall';
import { startTestServer, type TestPerson, type TestServer } from './testing/server';
import { makeTeam, type Team } from './testing/team';

let server: TestServer;
let team: Team;
let fieldsFor: Awaited<ReturnType<typeof makeOneOfEach>>;
beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
  fieldsFor = await makeOneOfEach(server, team);
});
afterAll(() => server.stop());

test('it is stated who may call each function, and each of its actions', () => {
  const stated = Object.keys(callers).sort();
  expect([...calls.keys()].sort(), 'see server/testing/callers').toEqual(stated);
});

// Some hundreds of calls.
test('nobody gets what is not theirs, and members read everything', {
  timeout: 90_000,
}, async () => {
  const { zoe, vera, bruno } = team;
  const surprises: string[] = [];

  const oneOf =
    (...right: number[]) =>
    (status: number) =>
      right.includes(status);
  async function ask(
    who: string,
    person: TestPerson | null,
    kinds: Caller[],
    isRight: (status: number) => boolean,
  ) {
    for (const [call, stated] of Object.entries(callers)) {
      const [caller, fields = {}] = [stated].flat() as [Caller, object?];
      if (!kinds.includes(caller)) continue;
      const [name = '', action] = call.split(':');
      for (const method of calls.get(call) ?? []) {
        const given = { ...fieldsFor(action), ...fields };
        const { status } = await server.call(name, given, method, person?.token);
        if (!isRight(status)) surprises.push(`${method} ${call}, ${who}: ${status}`);
      }
    }
  }
  await ask('nobody signed in', null, ['signedIn', 'readers', 'writers', 'owner'], oneOf(401));
  await ask('a stranger', zoe, ['readers', 'writers'], oneOf(403));
  await ask('a reader', vera, ['writers'], oneOf(403));
  for (const person of [zoe, vera, bruno]) {
    await ask(`not the owner, ${person.email}`, person, ['owner'], oneOf(403, 404));
  }
  await ask('a reader', vera, ['readers'], (status) => status !== 403);
  expect(surprises).toEqual([]);
});

test('a personal token opens what it was made for and nothing else', {
  timeout: 60_000,
}, async () => {
  const { ana, workspaceId: workspace_id } = team;
  const opened: string[] = [];
  for (const token_type of API_TOKEN_TYPES) {
    const made = await ana.call('create-api-token', { workspace_id, name: 'x', token_type });
    const { token } = made.body.data;
    for (const [call, stated] of Object.entries(callers)) {
      const [caller, fields = {}] = [stated].flat() as [Caller, object?];
      if (caller === 'anybody' || caller === 'elsewhere') continue;
      const [name = '', action] = call.split(':');
      for (const method of calls.get(call) ?? []) {
        const given = { ...fieldsFor(action), ...fields };
        const { status } = await server.call(name, given, method, token);
        if (status !== 401) opened.push(`${token_type}: ${call}`);
      }
    }
  }
  // Assistants speak to an address of their own.
  expect(opened).toEqual([
    'clipper: save-web-clip',
    'atajo: add-to-daily-note',
    'atajo: app-assistant',
  ]);
});
