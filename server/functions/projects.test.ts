import { afterAll, beforeAll, expect, test } from 'vitest';
import { addDays, isoDay } from '../../src/records/days';
import { sql } from '../database/sql';
import { entity } from '../testing/atlas';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam } from '../testing/team';

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());

test('the panel shares out the month among the projects, and tells what is left over', async () => {
  const { ana, workspaceId } = await makeTeam(server);
  const ask = async (name: string, fields = {}) => {
    const { status, body } = await ana.call(name, { workspace_id: workspaceId, ...fields });
    expect(status, body.error).toBe(200);
    return body.data;
  };
  const portal = await entity(server, workspaceId, 'Portal', 'project');
  const obra = await entity(server, workspaceId, 'Obra', 'project');
  const old = await entity(server, workspaceId, 'Viejo', 'project');
  const { hoy } = await ask('panel-proyectos');

  const recap = async (name: string, projects: number[]) => {
    const { id } = await ask('create-meeting', {
      name,
      duration_minutes: 60,
      date: `${hoy}T00:00:00Z`,
    });
    for (const entity_id of projects)
      await ask('associate-item-entity', { tipo: 'recap', id, entity_id });
    return id;
  };
  await recap('Semanal', [portal, obra]);
  const loose = await recap('Café', []);
  const tied = { related_entities: { projects: [{ id: portal }] } };
  const task = await ask('create-task', { title: 'Publicar el portal', ...tied });
  const orphan = await ask('create-task', { title: 'Comprar pan' });
  const note = '<p>Portal</p><ul><li>Probar todo</li></ul><p>Nada más</p>';
  await ask('write-daily-note', { date: hoy, content: note });
  const { db } = server.services;
  const long = await ask('create-meeting', { name: 'Hace mucho', date: '2020-01-01T10:00:00Z' });
  await ask('associate-item-entity', { tipo: 'recap', id: long.id, entity_id: old });
  const line = '- T [Publicar el portal](tarea:1) → hoy';
  await db.run(sql`
    insert into reports (workspace_id, report_type, report_date, content)
    values (${workspaceId}, 'weekly', ${hoy}, ${`# Portal\n${line}\n${line}`})`);

  const panel = await ask('panel-proyectos');
  expect(panel).toMatchObject({
    proyectos: [
      { id: obra, dedicacion_30d: 30, parte_30d: 22, dias_quieto: 0, tareas: [] },
      {
        id: portal,
        dedicacion_7d: 40,
        parte_30d: 30,
        desglose_30d: { reuniones: 30, diario: 10, renglones: 2, tareas: 0 },
        tareas: [{ id: task.id }],
      },
    ],
    abandonados: [{ id: old, dedicacion_30d: 0 }],
    huerfanas: [{ id: orphan.id }],
    sin_proyecto: { parte: 48, reuniones: 1, renglones: 1, ultimas_reuniones: [{ id: loose }] },
    digest: { por_tarjeta: { [portal]: ['Publicar el portal → hoy'] } },
  });
});

test('a repeated meeting is a project’s where nearly all of it was about that one', async () => {
  const { ana, workspaceId } = await makeTeam(server);
  const ask = async (name: string, fields = {}) =>
    (await ana.call(name, { workspace_id: workspaceId, ...fields })).body.data;
  const portal = await entity(server, workspaceId, 'Portal', 'project');
  const obra = await entity(server, workspaceId, 'Obra', 'project');
  const { hoy } = await ask('panel-proyectos');
  const repeated = { recurrence: { type: 'daily', interval: 7 } };
  const meetings: [title: string, repeats: object, recaps: number[][]][] = [
    ['Avance', repeated, [[portal], [portal], [portal], [portal], [portal, obra]]],
    ['Ronda', repeated, [[portal], [portal], [obra], [portal, obra]]],
    ['Única', {}, [[portal], [portal]]],
    ['Recién empezada', repeated, [[obra]]],
  ];
  for (const [title, repeats, recaps] of meetings) {
    const day = { start_date: hoy, end_date: hoy, all_day: true };
    const event = await ask('create-event', { title, ...day, ...repeats });
    for (const projects of recaps) {
      const { id } = await ask('create-meeting', { event_id: event.id, date: `${hoy}T09:00:00Z` });
      for (const entity_id of projects)
        await ask('associate-item-entity', { tipo: 'recap', id, entity_id });
    }
  }
  await ask('save-watchlist', { name: 'Todo', entity_ids: [portal, obra] });
  const { proyectos } = await ask('panel-proyectos');
  const series = proyectos.map((entry: { criterio_eventos: { series: string[] } }) => [
    ...entry.criterio_eventos.series,
  ]);
  expect(series).toEqual([['avance'], [], ['avance']]);
});

test('a watchlist has the tasks and the time of all that it follows', async () => {
  const { ana, vera, workspaceId } = await makeTeam(server);
  const ask = async (name: string, fields = {}, person = ana) => {
    const { status, body } = await person.call(name, { workspace_id: workspaceId, ...fields });
    return { status, data: body.data };
  };
  const [portal, obra] = await Promise.all(
    ['Portal', 'Obra'].map((name) => entity(server, workspaceId, name, 'project')),
  );
  const acme = await entity(server, workspaceId, 'Acme', 'organization');
  const { hoy } = (await ask('panel-proyectos')).data;
  const recap = async (...ids: (number | undefined)[]) => {
    const { data } = await ask('create-meeting', {
      duration_minutes: 60,
      date: `${hoy}T00:00:00Z`,
    });
    for (const entity_id of ids)
      await ask('associate-item-entity', { tipo: 'recap', id: data.id, entity_id });
  };
  await recap(portal, obra);
  await recap(acme);
  const task = await ask('create-task', {
    title: 'Llamar',
    related_entities: { organizations: [{ id: acme }] },
  });
  const fields = { name: 'Clientes', objective: 'Crecer', entity_ids: [portal, acme] };
  expect((await ask('save-watchlist', fields, vera)).status).toBe(403);
  const { id } = (await ask('save-watchlist', fields)).data;
  const watchlists = async () => {
    const { proyectos, huerfanas } = (await ask('panel-proyectos')).data;
    return { huerfanas, found: proyectos.filter(({ frente }: { frente: unknown }) => frente) };
  };
  expect(await watchlists()).toMatchObject({
    found: [
      {
        frente: {
          nombre: 'Clientes',
          objetivo: 'Crecer',
          miembros: [{ id: acme }, { id: portal }],
        },
        dedicacion_30d: 90,
        parte_30d: 75,
        tareas: [{ id: task.data.id }],
      },
    ],
    huerfanas: [],
  });

  await ask('merge-knowledge-entities', { source_id: portal, target_id: obra });
  await ask('save-watchlist', { ...fields, id, entity_ids: [obra] });
  expect((await watchlists()).found).toMatchObject([
    { frente: { miembros: [{ id: obra }] }, dedicacion_30d: 60 },
  ]);
  const casa = await entity(server, workspaceId, 'Casa', 'project');
  // Two changed it at once, one of them its name.
  const base = { ...fields, entity_ids: [obra] };
  await ask('save-watchlist', { ...fields, id, base, entity_ids: [obra, acme], name: 'Obras' });
  await ask('save-watchlist', { ...fields, id, base, entity_ids: [casa] });
  expect((await watchlists()).found).toMatchObject([
    { frente: { nombre: 'Obras', miembros: [{ id: acme }, { id: casa }] } },
  ]);
  await ask('delete-watchlist', { id });
  expect((await watchlists()).found).toEqual([]);
  expect((await ask('save-watchlist', { ...fields, id, entity_ids: [obra] })).status).toBe(404);
});

test('a task belongs to the projects that its title names, and an evening to its own day', async () => {
  const { ana, workspaceId } = await makeTeam(server);
  const ask = async (name: string, fields = {}, method = 'POST') =>
    (await ana.call(name, { workspace_id: workspaceId, ...fields }, method)).body.data;
  await entity(server, workspaceId, 'Portal', 'project');
  await entity(server, workspaceId, 'Portal Clientes', 'project');
  const client = await entity(server, workspaceId, 'Molinos', 'organization');
  const task = async (title: string) => ({ id: (await ask('create-task', { title })).id });
  const named = await task('Terminar el Portal');
  const longer = await task('Cerrar Portal Clientes');
  const clients = await task('Llamar a Molinos');
  await ask('save-watchlist', { name: 'Molinos', entity_ids: [client] });
  const panel = async () => {
    const { proyectos, huerfanas, sin_proyecto } = await ask('panel-proyectos');
    const tasks = proyectos.map((entry: { nombre: string; tareas: object[] }) => [
      entry.nombre,
      entry.tareas,
    ]);
    return { tasks: Object.fromEntries(tasks), huerfanas, sin_proyecto };
  };
  const own = { Portal: [named], 'Portal Clientes': [longer] };
  expect(await panel()).toMatchObject({ tasks: { ...own, Molinos: [clients] }, huerfanas: [] });
  await ask('delete-knowledge-entity', { id: client }, 'DELETE');
  expect(await panel()).toMatchObject({ tasks: { ...own, Molinos: [] }, huerfanas: [clients] });

  await server.services.db.run(
    sql`update profiles set timezone = 'America/Los_Angeles' where user_id = ${ana.id}`,
  );
  const today = isoDay(new Date());
  await ask('create-meeting', { name: 'Cena', date: `${today}T04:40:00Z` });
  expect((await panel()).sin_proyecto.ultimas_reuniones).toMatchObject([
    { nombre: 'Cena', fecha: addDays(today, -1) },
  ]);
});

test('its reading names the open tasks that a recap calls done', async () => {
  const { ana, workspaceId } = await makeTeam(server);
  const ask = async (name: string, fields = {}) =>
    (await ana.call(name, { workspace_id: workspaceId, ...fields })).body.data;
  const task = await ask('create-task', { title: 'Renovar el dominio del portal' });
  const user_notes = '<p>🏁 Ana renovó el dominio del portal</p>';
  const recap = await ask('create-meeting', { name: 'Semanal', user_notes });
  await ask('extract-recap-actionables', { meeting_id: recap.id });
  const hechas = async () => (await ask('panel-proyectos', { lectura: true })).lectura.hechas;
  expect(await hechas()).toEqual([
    {
      tarea_id: task.id,
      por_que: 'Ana renovó el dominio del portal',
      reunion: { id: recap.id, nombre: 'Semanal' },
    },
  ]);
  await ana.call('update-task', { task_id: task.id, status: 'completed' });
  expect(await hechas()).toEqual([]);
});
