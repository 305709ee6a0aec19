/*
 * Tests the digests from end to end: facts go in through the server's functions or straight into
 * the tables, a report is asked for, and its stored text is compared. Dates are fixed around
 * Thursday, 12 March 2026, so the results don't depend on the day of the run. Server and team are
 * shared, and tests that add facts make a team of their own, so that the counts of others stay
 * true. The order matters too, since the test of structures changes the settings of the shared
 * team.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { sql } from '../database/sql';
import { entity } from '../testing/atlas';
import { type FakeModel, startFakeModel } from '../testing/fakeModel';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
/**
 * Started only by the last test, so it can still be undefined when everything is stopped.
 */
let model: FakeModel | undefined;

beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
  const { ana, workspaceId } = team;
  const delta = await entity(server, workspaceId, 'Delta', 'project');
  const related_entities = { projects: [{ id: delta }] };
  const make = async (name: string, fields: object) =>
    (await ana.call(name, { workspace_id: workspaceId, ...fields })).body.data;
  // The title carries link markup on purpose. The digest must show it without square brackets, as
  // 'Mandar el plan(javascript:x)', so that it can't form a link inside the digest's own.
  const { id } = await make('create-task', {
    title: 'Mandar [el plan](javascript:x)',
    related_entities,
  });
  // Three due dates around the 12th: one before, one on the day and one after. Only the first may
  // count as overdue.
  await make('create-task', { title: 'Pagar el alquiler', due_date: '2026-03-10' });
  await make('create-task', { title: 'Llamar', due_date: '2026-03-12' });
  await make('create-task', { title: 'Firmar', due_date: '2026-03-14' });
  await make('create-meeting', { name: 'Semanal', date: '2026-03-10T15:00:00Z' });
  // Written straight into the table, to put the completion on a known day of the week under test.
  await server.services.db.run(sql`
    update tasks set status = 'completed', completed_at = '2026-03-11T12:00:00Z' where id = ${id}`);
  // The second decision lies outside the week and must not turn up in the digest.
  await server.services.db.run(sql`
    insert into definitions (workspace_id, title, date)
    values (${workspaceId}, 'Se sigue con Acme', '2026-03-11'), (${workspaceId}, 'De antes', '2026-01-01')`);
});
afterAll(async () => {
  await server?.stop();
  await model?.stop();
});

/**
 * Has a digest written and reads it back from storage, so the tests see what was kept and not just
 * what was answered. A refusal comes back as its status alone.
 */
async function report(
  fields: object = {},
  { ana, workspaceId }: Pick<Team, 'ana' | 'workspaceId'> = team,
) {
  // Spread before the fields, so that a test can override the type or the day.
  const week = { report_type: 'weekly', local_date: '2026-03-12' };
  const input = { workspace_id: workspaceId, ...week, ...fields };
  const { status, body } = await ana.call('generate-report', input);
  if (status !== 200) return { status };
  const id = { workspace_id: workspaceId, report_id: body.data.report_id, graficos: 1 };
  return (await ana.call('get-last-report', id, 'GET')).body.data;
}

/**
 * Chooses the template by which the workspace's reports are built; 'more' can bring the
 * workspace's own templates along in the same call.
 */
const structured = (report_template_id: string, more: object = {}, { ana, workspaceId } = team) =>
  ana.call(
    'update-workspace',
    { workspace_id: workspaceId, settings: { report_template_id, ...more } },
    'PUT',
  );

test('a digest tells the facts of its days, day after day', async () => {
  // A week is seven days with the last one included: from the 12th back to the 6th.
  const { content, report_date, word_count } = await report();
  // The whole text is compared, which also shows what is absent: days without facts get no
  // heading, and the task due on the 12th itself has no red mark and isn't in the overdue count.
  expect(content).toBe(
    [
      '# Del 06/03 al 12/03',
      '',
      '**1 cosa hecha, 1 reunión, 1 decisión, 1 tarea vencida.**',
      '',
      '## Martes, 10 de marzo',
      'Hubo una reunión: [Semanal](recap:1).',
      '',
      '## Miércoles, 11 de marzo',
      'Decisiones: Se sigue con Acme. Quedó hecho: [Mandar el plan(javascript:x)](tarea:1).',
      '',
      '## Lo que sigue',
      '- T 🔴 [Pagar el alquiler](tarea:2) → 10/03',
      '- T [Llamar](tarea:3) → 12/03',
      '- T [Firmar](tarea:4) → 14/03',
    ].join('\n'),
  );
  expect(report_date).toBe('2026-03-12');
  expect(word_count).toBeGreaterThan(20);
});

test('a long time is told by weeks or months, with true figures', async () => {
  const { ana, workspaceId } = await makeTeam(server);
  // One task an hour, going back from noon on 11 March. 2100 hours are 87.5 days, so the oldest
  // falls on 14 December and the tasks fill every week of the month asked for below.
  await server.services.db.run(sql`
    insert into tasks (workspace_id, title, status, completed_at)
    select ${workspaceId}, 'Tarea ' || n, 'completed', '2026-03-11T12:00:00Z'::timestamptz - n * interval '1 hour'
    from generate_series(1, 2100) n`);
  const own = { ana, workspaceId };
  const month = await report({ report_type: 'monthly' }, own);
  // Weeks are named by their Monday. The first one, 9 February, may begin before the range does.
  expect(month.content.match(/^## .*/gm)).toEqual([
    ...['9 de febrero', '16 de febrero', '23 de febrero', '2 de marzo', '9 de marzo'].map(
      (monday) => `## Semana del ${monday}`,
    ),
  ]);
  const { content } = await report({ report_type: 'anual' }, own);
  // The full 2100 must be told, so a cap on the rows that are read may not lower the figure.
  expect(content).toContain('2100 cosas hechas');
  expect(content).toContain('## Marzo de 2026');
});

test('what notes of open days say was decided and done is in it, and leads to its day', async () => {
  const { ana, workspaceId: workspace_id } = await makeTeam(server);
  const date = '2026-03-12';
  // One line says something done, one something decided, and the last is a mere errand that
  // belongs to neither.
  const content = '<p>Mandé la factura a Acme</p><p>Decidimos esperar</p><p>Comprar pan</p>';
  await ana.call('write-daily-note', { workspace_id, date, content });
  const digest = await report({ report_type: 'daily' }, { ana, workspaceId: workspace_id });
  // No task stands behind the line, so its link leads to the day of the note. The full stop after
  // it shows that the errand wasn't added as done.
  expect(digest.content).toContain(
    'Decisiones: Decidimos esperar. Quedó hecho: [Mandé la factura a Acme](dia:2026-03-12).',
  );
});

test('a closed day says the same, but for what was left out of it, and nothing twice', async () => {
  const { ana, workspaceId: workspace_id } = await makeTeam(server);
  const date = '2026-03-12';
  const lines = ['Mandé la factura a Acme', 'Decidimos esperar', 'Decidimos callar'];
  const content = lines.map((line) => `<p>${line}</p>`).join('');
  await ana.call('write-daily-note', { workspace_id, date, content });
  // The person gives the worklog entry somebody to be about, unlike the definitions below.
  const people = [{ id: await entity(server, workspace_id, 'Eva Paz') }];
  // The defaults only satisfy the type checker; all three lines are there.
  const [factura = '', esperar = '', callar = ''] = lines;
  await ana.call('close-day-note', {
    workspace_id,
    date,
    worklog: [{ title: 'Factura mandada', line: factura, related_entities: { people } }],
    // About nobody: closing makes no record of it.
    definitions: [{ title: esperar }, { title: callar, selected: false }],
  });
  const digest = await report({ report_type: 'daily' }, { ana, workspaceId: workspace_id });
  // The note still holds the line about the invoice next to its worklog entry. Counting both would
  // give two things done.
  expect(digest.content).toContain('1 cosa hecha, 1 decisión');
  // 'Quedó hecho' must follow the first decision directly, so the deselected 'Decidimos callar'
  // can't stand between them.
  expect(digest.content).toMatch(
    /Decisiones: Decidimos esperar\. Quedó hecho: \[Factura mandada\]/,
  );
});

test('what was done late in the evening belongs to that day', async () => {
  const { ana, workspaceId } = await makeTeam(server);
  const { db } = server.services;
  await db.run(
    sql`update profiles set timezone = 'America/Argentina/Buenos_Aires' where user_id = ${ana.id}`,
  );
  // 01:30 UTC on the 13th is 22:30 on the 12th in Buenos Aires, three hours behind. Read in UTC,
  // the task would miss this digest.
  await db.run(sql`
    insert into tasks (workspace_id, title, status, completed_at)
    values (${workspaceId}, 'Apagar la luz', 'completed', '2026-03-13T01:30:00Z')`);
  const digest = await report({ report_type: 'daily' }, { ana, workspaceId });
  expect(digest.content).toContain('Apagar la luz');
});

test('what was done in several projects can be compared', async () => {
  // The shared team has finished work in a single project, which leaves nothing to compare.
  expect((await report()).graficos).toEqual([]);
  const { ana, workspaceId } = await makeTeam(server);
  // 'Sur' comes twice, so its bar must reach 2.
  for (const name of ['Norte', 'Sur', 'Sur']) {
    const projects = [{ id: await entity(server, workspaceId, name, 'project') }];
    const task = { workspace_id: workspaceId, title: name, related_entities: { projects } };
    await ana.call('create-task', task);
  }
  await server.services.db.run(sql`
    update tasks set status = 'completed', completed_at = '2026-03-11T12:00:00Z'
    where workspace_id = ${workspaceId}`);
  // The larger bar comes first, although 'Norte' was made first.
  const datos = [
    { nombre: 'Sur', valor: 2 },
    { nombre: 'Norte', valor: 1 },
  ];
  expect((await report({}, { ana, workspaceId })).graficos).toEqual([
    { tipo: 'barras', titulo: 'Hecho por proyecto', datos },
  ]);
});

test('it follows the structure that the workspace has chosen', async () => {
  // This stays set on the shared team. The test that compares a whole digest has to run before it.
  await structured('by_project');
  expect((await report()).content).toContain('## Delta\n- M ✓ [Mandar el plan(javascript:x)]');
  // The model-free digest has to fill these headings from facts. It has none for 'Poema', so that
  // heading must vanish.
  const structure =
    '# [Período]\n## Lo que importa\n[x]\n## Avances\n- [x]\n## Trabado\n- [x]\n## Poema\n- [x]';
  await structured('own', { report_templates: [{ id: 'own', label: 'Mía', structure }] });
  const { content } = await report();
  expect(content.match(/^## .*/gm)).toEqual(['## Lo que importa', '## Avances', '## Trabado']);
  // The totals may appear once, not again under each heading.
  expect(content.match(/1 cosa hecha/g)).toHaveLength(1);
});

test('days that run backwards, and none at all, are refused', async () => {
  const backwards = { date_from: '2026-03-12', date_to: '2026-03-01' };
  expect(await report(backwards)).toEqual({ status: 400 });
  // 'custom' has no days of its own, so without date_from there is no range to write about.
  expect(await report({ report_type: 'custom' })).toEqual({ status: 400 });
});

test('a model writes it from the same facts, and nothing half-made is stored', async () => {
  model = await startFakeModel();
  // A second server, because the shared one was started without the model's address.
  const other = await startTestServer({ aiUrl: model.url });
  try {
    const own = await makeTeam(other);
    const { ana, workspaceId: workspace_id } = own;
    const talk = { name: 'Semanal', date: '2026-03-10T15:00:00Z' };
    // Summary and notes disagree on the figure, 7 against 9, which shows which of the two the
    // model was given. The picture's data must not reach it either.
    const texts = {
      summary: 'Sube a 7',
      notes: '<p>Sube a <b>9</b><img src="data:image/png;base64,AA"></p>',
    };
    await ana.call('create-meeting', { workspace_id, ...talk, ...texts });
    const content = '<table><tr><td>Molinos</td><td>300</td></tr></table>';
    await ana.call('write-daily-note', { workspace_id, date: '2026-03-10', content });
    // Set before the report is asked for, as the fake model answers with it.
    model.says('# La semana\nTodo bien.');
    const structure = '- Una línea por cliente';
    const report_templates = [{ id: 'own', label: 'Mía', structure }];
    await structured('own', { report_templates }, own);
    expect((await report({}, own)).content).toBe('# La semana\nTodo bien.');
    expect(model.asked[0]?.text).toContain('Facts:');
    // HTML arrives as Markdown: bold text with asterisks here, and the table's cells between bars
    // in the next check.
    expect(model.asked[0]?.text).toContain('Sube a **9**');
    expect(model.asked[0]?.text).toContain('| Molinos | 300 |');
    expect(model.asked[0]?.text).not.toMatch(/Sube a 7|base64/);
    expect(model.asked[0]?.text).toContain(structure);
    // Keeps the error expected below out of the test output.
    vi.spyOn(console, 'error').mockImplementation(() => {});
    // The model now breaks off midway. The request must fail with 502 and leave the earlier report
    // as the only one.
    model.fails('cut');
    expect(await report({}, own)).toEqual({ status: 502 });
    // The limit leaves room for more than one report, so a half-made second one would show up in
    // the list.
    const { body } = await own.ana.call(
      'get-last-report',
      { workspace_id: own.workspaceId, limit: '9' },
      'GET',
    );
    expect(body.data.reports).toHaveLength(1);
  } finally {
    // Stops this server even when a check fails; the fake model is left to afterAll.
    await other.stop();
  }
});
