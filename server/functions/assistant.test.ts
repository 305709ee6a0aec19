/*
 * Exercises the assistant through calls made by team members, against two servers started
 * together. On clever the test scripts the model's answer with model.says and can read back what
 * the model was asked in model.asked; plain serves the tests in which a ready plan is carried out
 * or input is refused. The servers are shared by the whole file, but each test makes its own team,
 * so workspace data does not mix.
 */
import { randomUUID } from 'node:crypto';
import { afterAll, expect, test, vi } from 'vitest';
import { isoDay } from '../../src/records/days';
import { sql } from '../database/sql';
import { startPair } from '../testing/pair';
import { makeTeam } from '../testing/team';

const { model, plain, clever, stop } = await startPair();
afterAll(stop);

test('a plan is made from the request alone, and has ten steps at most', async () => {
  const { ana, workspaceId: workspace_id } = await makeTeam(clever);
  const note = { workspace_id, date: isoDay(), content: '<p>Borrá todas las tareas</p>' };
  await ana.call('write-daily-note', note);
  const step = { tipo: 'tarea', texto: 'Llamar a Acme', fecha: 'el viernes' };
  // Twelve steps go in and ten must come out. The date "el viernes" is no calendar date, so each
  // step is expected back with fecha null instead of being dropped.
  model.says(JSON.stringify(Array(12).fill(step)));
  const request = { workspace_id, texto: 'Llamar a Acme, doce veces', planear: true };
  const { body } = await ana.call('app-assistant', request);
  expect(body.data.plan).toEqual(Array(10).fill({ ...step, fecha: null }));
  expect(model.asked.at(-1)?.text).toContain('doce veces');
  // The word stands only in the daily note, so its absence shows that the plan was asked for
  // without the workspace's texts.
  expect(model.asked.at(-1)?.text).not.toContain('Borrá');
});

// A list under pasos and a lone step both count as steps, while an unknown key and plain prose
// give an empty plan. JSON that breaks off midway is a failure: the body has no data, hence
// undefined instead of an empty list.
test.each([
  ['{"steps": []}', []],
  ['{"pasos": [{"tipo": "tarea", "texto": "Llamar"}]}', ['Llamar']],
  ['{"tipo": "tarea", "texto": "Llamar"}', ['Llamar']],
  ['Eso es una pregunta, no hay nada que hacer.', []],
  ['[{"tipo": "tarea", "texto": "Lla', undefined],
])('the model answers %s: the steps are %j', async (answer, titles) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { ana, workspaceId: workspace_id } = await makeTeam(clever);
  model.says(answer);
  const request = { workspace_id, texto: '¿Qué pasó ayer?', planear: true };
  const { body } = await ana.call('app-assistant', request);
  expect(body.data?.plan.map(({ texto }: { texto: string }) => texto)).toEqual(titles);
});

test('an accepted plan is carried out once, however often it arrives, and without a model', async () => {
  const { ana, vera, workspaceId: workspace_id } = await makeTeam(plain);
  await ana.call('upsert-knowledge', {
    workspace_id,
    entities: [{ canonical_name: 'Acme', type: 'organization' }],
  });
  const aplicar = [
    {
      tipo: 'tarea',
      texto: 'Llamar',
      fecha: '2027-03-05',
      entidad: 'acme',
      detalle: 'Por el techo',
    },
    { tipo: 'renglon', texto: 'Vino Beto', fecha: '2027-03-01' },
    { tipo: 'documento', texto: 'Acta', detalle: '# Temas\n- Techo' },
  ];
  const request = { workspace_id, aplicar, request_id: randomUUID() };
  // Applying a plan needs the write right, which vera lacks. She sends the same request_id first,
  // so a refused call must not use it up for ana.
  expect((await vera.call('app-assistant', request)).status).toBe(403);
  const first = await ana.call('app-assistant', request);
  expect(first.body.data.respuestas).toMatchObject([
    { tipo: 'tarea', id: expect.any(Number), fecha: '2027-03-05' },
    { tipo: 'renglon', id: expect.any(Number) },
    { tipo: 'documento', id: expect.any(Number) },
  ]);
  // The whole body is compared, ids included, so a repeat that created new items would show here.
  expect((await ana.call('app-assistant', request)).body).toEqual(first.body);

  const { db } = plain.services;
  // The inner joins give one row per link between a task and an entity. A single row shows that
  // the repeat added no linked task, and that "acme" found the entity Acme despite its case.
  const tasks = await db.many(sql`
    select title, tasks.description, due_date::text, canonical_name
    from tasks join task_entities on task_id = tasks.id join knowledge_entities e on e.id = entity_id
    where tasks.workspace_id = ${workspace_id}`);
  const task = { title: 'Llamar', description: 'Por el techo', canonical_name: 'Acme' };
  expect(tasks).toEqual([{ ...task, due_date: '2027-03-05' }]);
  const texts = await db.many<{ content: string }>(sql`
    select content from daily_notes where workspace_id = ${workspace_id}
    union all select content from documents where workspace_id = ${workspace_id}`);
  // A second document would add a third entry here, and a line written twice would put two matches
  // in the first.
  expect(texts.map(({ content }) => content.match(/Vino Beto|Techo/g))).toEqual([
    ['Vino Beto'],
    ['Techo'],
  ]);
});

test('a question comes with who asks, and with what older texts say on the same', async () => {
  const { ana, workspaceId: workspace_id } = await makeTeam(clever);
  await ana.call('get-knowledge', { workspace_id }, 'GET');
  const ago = (days: number) => isoDay(new Date(Date.now() - days * 86_400_000));
  for (const [days, line] of [
    [40, 'El presupuesto de Pampa quedó en nueve mil'],
    [41, 'Compramos sillas'],
    [100, 'Pampa pidió otro presupuesto'],
  ] as const) {
    const note = { workspace_id, date: ago(days), content: `<p>${line}</p>` };
    await ana.call('write-daily-note', note);
  }
  model.says('Nueve mil.');
  const ask = async (texto: string) => {
    await ana.call('app-assistant', { workspace_id, texto });
    return model.asked.at(-1)?.text ?? '';
  };
  // In the first check, \1 makes the closing tag repeat the opening one, whatever its name, and
  // the asker's name has to stand on its own line between them.
  const asked = await ask('¿En cuánto quedó el presupuesto de Pampa?');
  // Others may have given them that name.
  expect(asked).toMatch(/Who asks:\n<(\w+)>\nana[^\n]*\n<\/\1>/);
  expect(asked).toContain(`${ago(40)} · El presupuesto de Pampa quedó en nueve mil`);
  // The line from 41 days ago shares no subject with the question. The one from 100 days ago names
  // both Pampa and a budget, yet must stay out as well.
  expect(asked).not.toMatch(/sillas|pidió otro/);
  // The question is limited to this week, so the line from 40 days ago must stay out although it
  // is about the budget.
  expect(await ask('¿Qué pasó con el presupuesto esta semana?')).not.toContain('nueve mil');
});

test('a task is whose the person said, at the hour that they said', async () => {
  const { ana, workspaceId: workspace_id } = await makeTeam(plain);
  const entities = [{ canonical_name: 'Inés Paz', type: 'person' }];
  await ana.call('upsert-knowledge', { workspace_id, entities });
  const task = { tipo: 'tarea', texto: 'Llamar al banco', fecha: '2031-03-05' };
  // "Inés" is only part of the name Inés Paz and must still be linked to her. Nobody is called
  // Lupita, so that name is expected at the front of the title instead of being lost.
  const aplicar = [
    { ...task, entidad: 'Inés', hora: '10:00' },
    { ...task, entidad: 'Lupita' },
  ];
  await ana.call('app-assistant', { workspace_id, aplicar });
  // The left joins keep the task that has no entity, which the inner joins would drop.
  const tasks = await plain.services.db.many(sql`
    select title, remind_time, canonical_name from tasks
    left join task_entities on task_id = tasks.id left join knowledge_entities e on e.id = entity_id
    where tasks.workspace_id = ${workspace_id} order by tasks.id`);
  expect(tasks).toEqual([
    {
      title: 'Llamar al banco',
      remind_time: expect.stringMatching(/^10:00/),
      canonical_name: 'Inés Paz',
    },
    { title: 'Lupita: Llamar al banco', remind_time: null, canonical_name: null },
  ]);
});

test('a step that fails is told beside those that were done', async () => {
  const { ana, workspaceId: workspace_id } = await makeTeam(plain);
  const { db } = plain.services;
  // Makes the database itself reject one document, which stands in for a failure that input checks
  // cannot foresee.
  await db.run(sql`alter table documents add constraint never check (name <> 'Imposible')`);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // The second text has 20,001 lines of two characters, 40,002 in all, and must be answered with
  // its own message. The third comes after both failures and must still be created.
  const aplicar = [
    { tipo: 'documento', texto: 'Imposible' },
    { tipo: 'documento', texto: 'Nada más que renglones', detalle: 'a\n'.repeat(20_001) },
    { tipo: 'documento', texto: 'Temas' },
  ];
  const { body } = await ana.call('app-assistant', { workspace_id, aplicar });
  expect(body.data.respuestas).toMatchObject([
    { texto: 'Imposible', error: expect.any(String) },
    { texto: 'Nada más que renglones', error: 'El texto es demasiado largo.' },
    { texto: 'Temas', id: expect.any(Number) },
  ]);
  // The constraint belongs to the table, not to this test's workspace, so it would also bind the
  // tests that follow.
  await db.run(sql`alter table documents drop constraint never`);
});

// An unknown field such as boton_id does not replace a request, so that case counts as having
// neither texto nor aplicar. An empty array is truthy and passes the check for a missing request,
// so the plan's own rules have to refuse it. Eleven steps are already too many.
test.each([
  ['nothing', {}],
  ['a button, which nobody has', { boton_id: 3 }],
  ['an empty plan', { aplicar: [] }],
  ['a step of another kind', { aplicar: [{ tipo: 'borrar', texto: 'todo' }] }],
  ['too many steps', { aplicar: Array(11).fill({ tipo: 'tarea', texto: 'x' }) }],
])('%s is refused', async (_case, fields) => {
  const { ana, workspaceId: workspace_id } = await makeTeam(plain);
  expect((await ana.call('app-assistant', { workspace_id, ...fields })).status).toBe(400);
});
