import { afterAll, beforeAll, expect, test } from 'vitest';
import { z } from 'zod';
import { sql } from './database/sql';
import type { ServerFunction } from './frame';
import { loadFunctions } from './registry';
import { type Caller, callers } from './testing/callers';
import { startTestServer, type TestPerson, type TestServer } from './testing/server';
import { makeTeam, type Team } from './testing/team';

const functions = await loadFunctions();

let server: TestServer;
let team: Team;
let boardId: string;
let sharingTeam: string;

/** One thing of each kind, all with the id 1: each is the first of its table. */
beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
  const { workspaceId, ana } = team;
  const make = (name: string, fields: object = {}) =>
    ana.call(name, { workspace_id: workspaceId, ...fields });
  await make('create-document');
  await make('create-canvas');
  await make('save-web-clip', { source: 'captura', title: 'Tablero' });
  await make('create-meeting', { user_notes: '<p>✅ Llamar a Acme</p><p>📌 Acme sigue</p>' });
  await make('extract-recap-actionables', { meeting_id: 1 });
  await make('create-task', { title: 'Llamar' });
  await make('create-event', { title: 'Reunión', start_date: '2027-01-01' });
  await make('upsert-knowledge', { entities: [{ canonical_name: 'Beta' }] });
  await make('write-daily-note', { date: '2027-01-01', content: 'Hola' });
  await make('manage-voiceprints', { action: 'upsert', embedding: [1] });
  const { db } = server.services;
  await db.run(sql`
    insert into document_files (workspace_id, file_name, file_path, file_url)
    values (${workspaceId}, 'a', 'a', 'a')`);
  await db.run(sql`
    insert into reports (workspace_id, report_type, report_date, content)
    values (${workspaceId}, 'daily', '2027-01-01', 'x')`);
  await db.run(sql`
    insert into tool_grants (tool, user_id, workspace_id, account_id, sealed)
    values ('jira', ${ana.id}, ${workspaceId}, 'a', 'x')`);
  await db.run(sql`
    insert into tool_sites (workspace_id, grant_id, tool, external_id, name)
    values (${workspaceId}, 1, 'jira', 'a', 'a')`);
  await db.run(sql`insert into tool_places (site_id, external_id, name) values (1, 'a', 'a')`);
  const board = await db.one<{ id: string }>(sql`
    insert into boards (workspace_id, owner_id, pref_id) values (${workspaceId}, ${ana.id}, 'a')
    returning id`);
  boardId = board.id;
  await make('manage-task-comments', { action: 'crear', task_id: 1, cuerpo: 'Hola' });
  const { body } = await make('manage-teams', { action: 'create', nombre: 'Ventas' });
  sharingTeam = body.data.team.id;
});
afterAll(() => server.stop());

/** Something good for every field that any function asks for. */
const fieldsFor = (action: string | undefined) => ({
  workspace_id: team.workspaceId,
  board_id: boardId,
  team_id: sharingTeam,
  ...{ action, accion: action },
  ...{ segment_id: 1, lines: [], dates: [] },
  ...{ transcript: 'x', image: 'AA==', second: 1 },
  ...{ actionable_id: 1, finding_id: 1, sacar_id: 1, queda_id: 1, related_entities: {} },
  ...{ type: 'document', tipo: 'documento', entity_type: 'document' },
  ...{ kind: 'document', recurso: 'document', recurso_id: 1, user_id: team.bruno.id },
  ...{ tablero: {}, include_tree: true },
  ...{ event_id: 1 },
  ...{ id: 1, document_id: 1, meeting_id: 1, task_id: 1, file_id: 1, report_id: 1, clip_id: 1 },
  ...{ entity_id: 1, knowledge_entity_id: 1, from_entity_id: 1, to_entity_id: 1 },
  ...{ source_id: 1, target_id: 1, daily_note_id: 1, closure_id: 1, meeting_ids: [1, 1] },
  ...{ order: 1, date: '2027-01-01', title: 'x', name: 'x', file_name: 'x', cuerpo: 'x', q: 'x' },
  ...{ file_path: 'x', file_url: 'x', crop: null, cropped_url: null, cropped_path: null },
  ...{ content_hash: 'x', analysis_summary: {}, state: 'AA==', embedding: [1], prefs: {} },
  ...{
    email: 'eva@example.com',
    source: 'captura',
    tasks: [],
    urls: [],
    definitions: [],
    worklog: [],
  },
});

/** What a function takes for its action; empty where it takes a call without one. */
function actionsOf({ input }: ServerFunction): string[] {
  const actionsIn = ({ anyOf, oneOf, allOf, properties }: JsonSchema): string[] => {
    const parts = anyOf ?? oneOf ?? allOf;
    if (parts) return parts.flatMap(actionsIn);
    const { const: only, enum: some = [] } = properties?.action ?? properties?.accion ?? {};
    const named = [only, ...some].filter((action) => typeof action === 'string');
    return named.length > 0 ? named : [''];
  };
  return actionsIn(z.toJSONSchema(input, { io: 'input', unrepresentable: 'any' }) as JsonSchema);
}

interface JsonSchema {
  anyOf?: JsonSchema[];
  oneOf?: JsonSchema[];
  allOf?: JsonSchema[];
  properties?: Record<string, { const?: unknown; enum?: unknown[] }>;
}

/** Every call that the server takes, as "name" or "name:action", with the methods that it comes by. */
const calls = new Map<string, string[]>();
for (const each of [...functions.values()].flat()) {
  for (const action of new Set(actionsOf(each))) {
    const call = action ? `${each.name}:${action}` : each.name;
    calls.set(call, [...(calls.get(call) ?? []), each.method]);
  }
}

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
