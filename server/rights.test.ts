import { afterAll, beforeAll, expect, test } from 'vitest';
import { sql } from './database/sql';
import { loadFunctions } from './registry';
import { startTestServer, type TestPerson, type TestServer } from './testing/server';
import { makeTeam, type Team } from './testing/team';

/** Who may call each named function; behind some, the one of its actions that is meant. */
const callers = {
  anybody: `
    auth-login auth-logout auth-mfa-verify auth-oauth-callback auth-refresh auth-signup
    auth-signup-callback estado-del-alta get-shared-document registrar-apertura
    resend-confirmation-email send-magic-link`,
  /** What is the person's own, or where the answer and not the call depends on who asks. */
  signedIn: `
    account-flags auth-mfa create-workspace delete-account get-shares:with_me get-user-profile
    get-user-workspaces huella-de-voz link-entity-user:pending_for_me manage-shares:suggest
    manage-teams:list messaging-link pomodoro-log pomodoro-state registrar-consentimiento
    registrar-origen registrar-plataforma report-bug revoke-api-token update-user-profile
    upload-avatar
    speech-state`,
  /** What takes a form instead of JSON, or asks for another right with each method, has its own tests. */
  elsewhere: 'transcribe-audio sugerir-jerarquia',
  readers: `
    get-line-states get-provisional-tasks
    get-action-item-counts get-entity-suggestions get-own-part
    get-recap-leftovers save-own-part candidatas-de-sombra suggest-entities generate-entity-overview panel-proyectos
    app-assistant
    atlas-historial create-api-token document-yjs:get find-similar-tasks get-all-files
    get-associated-classes get-associated-instances get-atlas-graph-edges get-atlas-page
    get-canvas get-canvases get-completed-tasks get-daily-note get-definitions get-document
    get-document-entities get-document-files get-document-references get-documents-by-entity
    get-documents-with-associations get-entity-dossier get-entity-insights get-entity-relations
    get-entity-tasks get-knowledge get-knowledge-tags get-last-report get-meeting
    get-meeting-entities get-meetings get-note-closure-content get-shares:tree
    get-shares:workspace get-storage-usage get-task-detail get-tasks get-working-log get-workspace
    get-workspace-entities get-workspace-members get-workspace-prefs get-workspace-relations
    link-entity-user:list_workspace_links list-api-tokens manage-boards:own manage-boards:tasks
    manage-document-collaborators:set_placement manage-file-crop:get manage-publications:list
    manage-task-comments:listar manage-trash:list manage-voiceprints:list palette-names
    palette-search process-tasks recap-documentos:listar set-workspace-prefs sign-assets vistazo`,
  writers: `
    refresh-note-lines resolve-note-segment:done sync-note-lines
    accept-action-item close-finding-task discard-action-item discard-recap-finding
    extract-recap-actionables relate-action-item relate-recap-finding replace-recap-person
    summarize-meeting unaccept-action-item analyze-screenshot infer-speaker-names merge-speakers
    generate-report refactor-daily-note ordenar-atlas generate-entity-wiki
    clickup-sync jira-sync reanalyze-web-clip correct-spelling generate-document-content process-handwritten rewrite-text
    apply-entity-suggestion:accept associate-document-entity associate-item-entity close-day-note
    create-canvas create-completed-tasks create-document create-meeting create-task delete-canvas
    delete-completed-task delete-document delete-document-file delete-knowledge-entity
    delete-meeting delete-report delete-workspace dissociate-document-entity document-yjs:save
    duplicate-canvas link-entity-user:invite link-entity-user:unlink manage-boards:create_task
    manage-boards:decide manage-boards:save manage-boards:summary manage-entity-relation
    manage-file-crop:set manage-publications:get manage-publications:publish
    manage-publications:unpublish manage-shares:people manage-shares:set_tree manage-shares:share
    manage-shares:teams manage-shares:unshare manage-task-comments:crear manage-trash:purge
    manage-trash:restore manage-voiceprints:delete manage-voiceprints:upsert
    merge-knowledge-entities merge-recaps move-document-file move-to-workspace recap-documentos:quitar
    register-document-file rename-document-file reopen-day-note rollback-task
    save-daily-note-summary save-web-clip untag-recap-entity update-board-task update-canvas
    update-document update-knowledge-entity update-meeting update-meeting-order update-task
    update-task-relations update-workspace upsert-knowledge write-daily-note`,
};

const listed = (names: string) => names.trim().split(/\s+/);
const functions = await loadFunctions();

let server: TestServer;
let team: Team;
let boardId: string;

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
  const board = await db.one<{ id: string }>(sql`
    insert into boards (workspace_id, owner_id, pref_id) values (${workspaceId}, ${ana.id}, 'a')
    returning id`);
  boardId = board.id;
});
afterAll(() => server.stop());

/** Something good for every field that any function asks for. */
const fieldsFor = (action: string | undefined) => ({
  workspace_id: team.workspaceId,
  board_id: boardId,
  ...{ action, accion: action },
  ...{ segment_id: 1, lines: [], dates: [] },
  ...{ transcript: 'x', image: 'AA==', second: 1 },
  ...{ actionable_id: 1, finding_id: 1, sacar_id: 1, queda_id: 1, related_entities: {} },
  ...{ type: 'document', tipo: 'documento', entity_type: 'document' },
  ...{ kind: 'document', recurso: 'document', recurso_id: 1, user_id: team.bruno.id },
  ...{ tablero: {}, include_tree: true },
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

/** Where one name means two things. */
const special: Record<string, object> = {
  'upsert-knowledge': { entities: [] },
  'move-to-workspace': { tipo: 'document' },
  'relate-action-item': { tipo: 'person' },
  'analyze-screenshot': { source: null },
  'save-own-part': { content: 'x' },
  'refactor-daily-note': { content: 'x' },
  'app-assistant': { texto: 'x' },
  'rewrite-text': { html: 'x', instruction: 'x' },
  'process-handwritten': { type: 'document', image_base64: 'AA==', mime_type: 'image/png' },
  'correct-spelling': { bloques: [], palabras: [] },
};

/** What the function answers, once for each of its methods. */
async function answers(entry: string, person?: TestPerson): Promise<number[]> {
  const [name = '', action] = entry.split(':');
  const replies = (functions.get(name) ?? []).map(({ method }) =>
    server.call(name, { ...fieldsFor(action), ...special[name] }, method, person?.token),
  );
  return (await Promise.all(replies)).map(({ status }) => status);
}

test('it is stated here who may call each function', () => {
  const stated = Object.values(callers)
    .flatMap(listed)
    .map((entry) => entry.split(':')[0]);
  const missing = [...functions.keys()].filter((name) => !stated.includes(name));
  expect(missing, 'add these to `callers` in server/rights.test.ts').toEqual([]);
});

test('strangers get nothing, readers change nothing, and members read everything', async () => {
  const { zoe, vera } = team;
  const readers = listed(callers.readers);
  const writers = listed(callers.writers);
  const refusals: [
    who: string,
    person: TestPerson | undefined,
    entries: string[],
    status: number,
  ][] = [
    ['nobody signed in', undefined, [...readers, ...writers], 401],
    ['a stranger', zoe, [...readers, ...writers], 403],
    ['a reader', vera, writers, 403],
  ];
  const surprises: string[] = [];
  for (const [who, person, entries, status] of refusals) {
    for (const entry of entries) {
      const given = await answers(entry, person);
      if (given.some((each) => each !== status)) surprises.push(`${entry}, ${who}: ${given}`);
    }
  }
  for (const entry of readers) {
    if ((await answers(entry, vera)).includes(403)) surprises.push(`${entry}, a reader: refused`);
  }
  expect(surprises).toEqual([]);
});
