import { z } from 'zod';
import { sql } from '../database/sql';
import type { ServerFunction } from '../frame';
import { loadFunctions } from '../registry';
import type { TestServer } from './server';
import type { Team } from './team';

/**
 * Makes one thing of each kind, all with the id 1: each is the first of its table, or `first` where tables count on
 * from there. Answers what gives something good for every field that any function asks for.
 */
export async function makeOneOfEach(
  server: TestServer,
  { workspaceId, ana, bruno }: Team,
  first = 1,
) {
  const make = (name: string, fields: object = {}) =>
    ana.call(name, { workspace_id: workspaceId, ...fields });
  await make('create-document');
  await make('create-canvas');
  await make('save-web-clip', { source: 'captura', title: 'Tablero' });
  await make('create-meeting', { user_notes: '<p>✅ Llamar a Acme</p><p>📌 Acme sigue</p>' });
  await make('extract-recap-actionables', { meeting_id: first });
  await make('create-task', { title: 'Llamar' });
  await make('create-event', { title: 'Reunión', start_date: '2027-01-01' });
  await make('upsert-knowledge', { entities: [{ canonical_name: 'Beta' }] });
  await make('write-daily-note', { date: '2027-01-01', content: 'Hola' });
  await make('manage-voiceprints', { action: 'upsert', embedding: [1] });
  const { db } = server.services;
  await db.run(sql`insert into artifacts (workspace_id) values (${workspaceId})`);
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
    values (${workspaceId}, ${first}, 'jira', 'a', 'a')`);
  await db.run(
    sql`insert into tool_places (site_id, external_id, name) values (${first}, 'a', 'a')`,
  );
  await db.run(sql`
    insert into calendar_accounts (workspace_id, user_id, provider, external_id)
    values (${workspaceId}, ${ana.id}, 'ical', 'a')`);
  await db.run(
    sql`insert into calendar_collections (account_id, external_id) values (${first}, 'a')`,
  );
  const { id: boardId } = await db.one<{ id: string }>(sql`
    insert into boards (workspace_id, owner_id, pref_id) values (${workspaceId}, ${ana.id}, 'a')
    returning id`);
  await make('manage-task-comments', { action: 'crear', task_id: first, cuerpo: 'Hola' });
  const { body } = await make('manage-teams', { action: 'create', nombre: 'Ventas' });
  const { id: sharingTeam } = body.data.team;
  return (action: string | undefined) => ({
    workspace_id: workspaceId,
    board_id: boardId,
    team_id: sharingTeam,
    action,
    accion: action,
    segment_id: first,
    lines: [],
    dates: [],
    transcript: 'x',
    image: 'AA==',
    second: 1,

    actionable_id: first,
    finding_id: first,
    sacar_id: first,
    queda_id: first,
    related_entities: {},
    type: 'document',
    tipo: 'documento',
    entity_type: 'document',
    kind: 'document',
    recurso: 'document',
    recurso_id: first,
    user_id: bruno.id,
    tablero: {},
    include_tree: true,
    event_id: first,

    id: first,
    document_id: first,
    meeting_id: first,
    task_id: first,
    file_id: first,
    report_id: first,
    clip_id: first,
    type_id: first,
    artifact_id: first,
    version: 1,
    seguir: true,
    entity_id: first,
    knowledge_entity_id: first,
    from_entity_id: first,
    to_entity_id: first,

    source_id: first,
    target_id: first,
    daily_note_id: first,
    closure_id: first,
    meeting_ids: [first, first],
    order: 1,
    date: '2027-01-01',
    title: 'x',
    name: 'x',
    file_name: 'x',
    cuerpo: 'x',
    q: 'x',
    file_path: 'x',
    file_url: 'x',
    crop: null,
    cropped_url: null,
    cropped_path: null,
    content_hash: 'x',
    analysis_summary: {},
    state: 'AA==',
    embedding: [1],
    prefs: {},

    email: 'eva@example.com',
    source: 'captura',
    tasks: [],
    urls: [],
    definitions: [],
    worklog: [],
  });
}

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
export const calls = new Map<string, string[]>();
for (const each of [...(await loadFunctions()).values()].flat()) {
  for (const action of new Set(actionsOf(each))) {
    const call = action ? `${each.name}:${action}` : each.name;
    calls.set(call, [...(calls.get(call) ?? []), each.method]);
  }
}
