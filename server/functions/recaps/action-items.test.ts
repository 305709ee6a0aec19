/*
 * Runs the recap functions end to end against one test server and one team, started once and
 * shared by the whole run. Before each test a fresh recap is made and its id put in `meeting`,
 * which the helpers read when called, so a test that assigns `meeting` turns them to another
 * recap. Nothing is cleaned up between tests: entities, tasks and decisions pile up in the same
 * workspace, and some expectations lean on that. The usual path is to write notes or a
 * transcription, extract, act through a call, and read the leftovers again.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { ActionItem, RecapLeftovers } from '../../../src/records/actionItem';
import { sql } from '../../database/sql';
import { entity } from '../../testing/atlas';
import { startTestServer, type TestPerson, type TestServer } from '../../testing/server';
import { makeTeam, type Team } from '../../testing/team';

let server: TestServer;
let team: Team;
let meeting: number;

beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
  await entity(server, team.workspaceId, 'Acme', 'organization');
});
afterAll(() => server.stop());

/**
 * Calls as Ana and expects success, so it suits only calls that should work. The body is compared
 * before the status, so a failed call shows what it answered and not just a number.
 */
const call = async (name: string, input: object, method?: string) => {
  const { status, body } = await team.ana.call(name, { ...input }, method);
  expect(body).toMatchObject({ success: true });
  expect(status).toBe(200);
  return body.data;
};
const leftovers = (): Promise<RecapLeftovers> =>
  call('get-recap-leftovers', { meeting_id: meeting }, 'GET');
/**
 * Throws on an empty list, so a test stops here with a plain message and not later on an undefined
 * field.
 */
const first = async (): Promise<ActionItem> => {
  const [row] = (await leftovers()).rows;
  if (!row) throw new Error('Nothing is left');
  return row;
};

/**
 * Each line of the notes becomes its own paragraph, and the search has already run once when the
 * id comes back. It leaves `meeting` alone: whoever wants the helpers to look at the new recap
 * must assign it.
 */
async function makeRecap(notes: string): Promise<number> {
  const user_notes = notes
    .split('\n')
    .map((line) => `<p>${line}</p>`)
    .join('');
  const fields = { workspace_id: team.workspaceId, date: '2026-03-11T15:00:00Z', user_notes };
  const { id } = await call('create-meeting', fields);
  await call('extract-recap-actionables', { meeting_id: id });
  return id;
}

// One line gives a proposal and the other a decision. As the workspace is shared, every test after
// the first finds this same decision already there.
beforeEach(async () => {
  meeting = await makeRecap(
    '✅ Mandar la propuesta a Acme el viernes a las 3\n📌 Acme paga en dólares',
  );
});

test('a proposal becomes one task, whoever confirms it at the same moment, and comes back whole', async () => {
  const { actionable_id, org, due_date, remind_time, accepted } = await first();
  // The recap is dated Wednesday 11 March 2026, so "el viernes" becomes the 13th, and "a las 3" is
  // taken as 15:00.
  expect({ name: org?.canonical_name, due_date, remind_time, accepted }).toEqual({
    name: 'Acme',
    due_date: '2026-03-13',
    remind_time: '15:00',
    accepted: false,
  });
  const accept = () => call('accept-action-item', { actionable_id });
  // Both confirmations are sent without waiting for each other and must answer with the same task
  // id; a second task would make the two answers differ.
  const [one, other] = await Promise.all([accept(), accept()]);
  expect(one).toEqual(other);
  const { task_id } = one;
  expect(await first()).toMatchObject({ task_id, accepted: true, task_status: 'pending' });

  // What was changed on the task has to survive the way back: the proposal returns with the new
  // day and hour, not with those first read from the notes.
  const moved = { due_date: '2026-03-16', remind_time: '09:30' };
  await call('update-task', { task_id, ...moved });
  await call('unaccept-action-item', { actionable_id, task_id });
  expect(await first()).toMatchObject({ task_id: null, accepted: false, ...moved });
  const { tasks } = await call('get-tasks', { workspace_id: team.workspaceId }, 'GET');
  expect(tasks.flat.map(({ id }: { id: number }) => id)).not.toContain(task_id);
  // Confirming again gives back the task of before under its old id, although it had gone from the
  // list.
  expect(await accept()).toEqual({ task_id });
});

test('a second search repeats nothing and revives nothing', async () => {
  const { actionable_id } = await first();
  await call('discard-action-item', { actionable_id });
  await call('extract-recap-actionables', { meeting_id: meeting });
  // The discarded proposal still counts as found, so the second search does not bring it back, and
  // `buscado` tells an empty list from a recap that was never searched.
  expect(await leftovers()).toMatchObject({ rows: [], buscado: true });
  // Somebody had only slipped.
  await call('unaccept-action-item', { actionable_id });
  // The same call that undoes a confirmation also undoes a discard, and the row keeps its id.
  expect(await first()).toMatchObject({ actionable_id, accepted: false });
});

test('things that differ in a name or a month are all kept, and found once', async () => {
  const titles = ['a Marta', 'a Javier', 'a Lucía', 'de marzo'].map(
    (rest) => `Mandar el contrato ${rest}`,
  );
  // Five lines go in and four come out: "Enviar el contrato a Marta" says the same as "Mandar el
  // contrato a Marta", while another name or "de marzo" makes a different thing.
  meeting = await makeRecap([...titles, 'Enviar el contrato a Marta'].join('\n'));
  const found = async () => (await leftovers()).rows.map(({ title }) => title);
  expect(await found()).toEqual(titles);
  await call('extract-recap-actionables', { meeting_id: meeting });
  expect(await found()).toEqual(titles);
});

test('a thing is whose it was said to be, also of whoever recorded, and nobody’s where nothing tells', async () => {
  const { workspaceId } = team;
  await call('get-knowledge', { workspace_id: workspaceId }, 'GET');
  await entity(server, workspaceId, 'Gladys Núñez');
  await entity(server, workspaceId, 'Ricardo Rey');
  const transcription = `Simón: Gladys tiene que llamar al banco mañana.
Yo: Yo armo el cronograma de vacaciones.
Simón: Hay que avisarle a Ricardo Rey por el alquiler.`;
  // The parentheses are needed, since a statement that starts with a brace would be read as a
  // block.
  ({ id: meeting } = await call('create-meeting', { workspace_id: workspaceId, transcription }));
  await call('extract-recap-actionables', { meeting_id: meeting });
  const { rows } = await leftovers();
  // Gladys is the one who has to act, "Yo" is Ana, who recorded it, and "Hay que" names nobody.
  // Ricardo is only the one to be told, so the third row has no person.
  expect(rows.map(({ person }) => person?.canonical_name)).toEqual([
    'Gladys Núñez',
    'ana',
    undefined,
  ]);
});

test('whoever was missing in the atlas gets their things with the next search', async () => {
  meeting = await makeRecap('Renata: pedir los guantes');
  expect((await first()).person).toBeNull();
  await entity(server, team.workspaceId, 'Renata Ríos');
  await call('extract-recap-actionables', { meeting_id: meeting });
  const { rows } = await leftovers();
  // An array is matched with its length too, so this also proves that the second search filled in
  // the existing row and added none.
  expect(rows).toMatchObject([{ person: { canonical_name: 'Renata Ríos' } }]);
});

test('days count from the clocks of whoever recorded it, for everybody', async () => {
  // Goes straight to the table, for any person of the team.
  const setZone = (person: TestPerson, zone: string) =>
    server.services.db.run(
      sql`update profiles set timezone = ${zone} where user_id = ${person.id}`,
    );
  await setZone(team.ana, 'America/Argentina/Buenos_Aires');
  await setZone(team.bruno, 'Asia/Tokyo');
  // There it is still Friday, six minutes before midnight.
  const date = '2027-01-02T02:54:00Z';
  const user_notes = '<p>Pagar el gas hoy</p><p>Llamar a Sur el sábado</p>';
  const fields = { workspace_id: team.workspaceId, date, user_notes };
  ({ id: meeting } = await call('create-meeting', fields));
  // Bruno runs the search on purpose. In Tokyo it is already Saturday 2 January, so with his clock
  // "hoy" would give the 2nd; with Ana's, three hours behind UTC, it is 23:54 on Friday the 1st.
  await team.bruno.call('extract-recap-actionables', { meeting_id: meeting });
  const { rows } = await leftovers();
  expect(rows.map(({ due_date }) => due_date)).toEqual(['2027-01-01', '2027-01-02']);
  const { task_id } = await call('accept-action-item', { actionable_id: rows[0]?.actionable_id });
  // The day the task comes from follows the same clock: the 1st, though the recap's date in UTC is
  // the 2nd.
  const [task] = await server.services.db.many(
    sql`select source_date from tasks where id = ${task_id}`,
  );
  expect(task).toEqual({ source_date: '2027-01-01' });
  // The profile outlives the test, and the tests that follow read days and hours with it.
  await setZone(team.ana, 'UTC');
});

test('a decision that changes an older one says so, and both are remembered', async () => {
  // Its id is not kept: this recap only has to exist before the next one, which is compared with
  // it.
  await makeRecap(
    '📌 El presupuesto del portal es de 100 mil\n📌 Seguir con el hosting de siempre',
  );
  meeting = await makeRecap(
    '📌 El presupuesto del portal es de 250 mil\n📌 No seguir con el hosting de siempre',
  );
  const { decisiones } = await leftovers();
  // Another amount is a change, and so is a "No" put before otherwise equal words.
  expect(decisiones.map(({ relation, ref_title }) => [relation, ref_title])).toEqual([
    ['cambia', 'El presupuesto del portal es de 100 mil'],
    ['cambia', 'Seguir con el hosting de siempre'],
  ]);
  const { definitions } = await call('get-definitions', { workspace_id: team.workspaceId }, 'GET');
  const [before, now] = ['100', '250'].map((much) => `El presupuesto del portal es de ${much} mil`);
  // The link goes from the new decision to the old one; the old one stays in the list and points
  // to nothing.
  expect(definitions).toContainEqual(
    expect.objectContaining({ title: now, supersedes_title: before }),
  );
  expect(definitions).toContainEqual(
    expect.objectContaining({ title: before, supersedes_title: null }),
  );
});

test('whose it is goes with it into the task, and changes there', async () => {
  const [ana, eva, delta, beta] = [
    await entity(server, team.workspaceId, 'Ana Paz'),
    await entity(server, team.workspaceId, 'Eva Luz'),
    await entity(server, team.workspaceId, 'Delta', 'project'),
    await entity(server, team.workspaceId, 'Beta', 'project'),
  ];
  const { actionable_id } = await first();
  const relate = (fields: object) => call('relate-action-item', { actionable_id, ...fields });
  // Set while it is still a proposal, to see that the confirmation carries them into the task;
  // what follows changes them after it.
  await relate({ tipo: 'person', principal: eva });
  await relate({ tipo: 'project', principal: delta, extras: [beta] });
  const { task_id } = await call('accept-action-item', { actionable_id });
  await relate({ tipo: 'person', principal: ana, extras: [eva] });
  await relate({ tipo: 'project', sacar: [delta] });
  const row = await first();
  // Taking out Delta, the main project, moves Beta up into its place.
  expect([row.person?.id, row.people_extra[0]?.id, row.project?.id]).toEqual([ana, eva, beta]);
  const { tasks } = await call('get-tasks', { workspace_id: team.workspaceId }, 'GET');
  const task = tasks.flat.find(({ id }: { id: number }) => id === task_id);
  expect(task).toMatchObject({ assignee_entity_id: ana, source_type: 'recap' });
  expect(task.related_entities.projects).toEqual([{ id: beta, name: 'Beta' }]);
  // The other direction: a new assignee set on the task itself shows in the recap.
  await call('update-task', { task_id, assignee_entity_id: eva });
  expect((await first()).person?.id).toBe(eva);
});

test('decisions are kept at once, and one that was taken before points to it', async () => {
  const [decision] = (await leftovers()).decisiones;
  // It exists already because the recaps made before earlier tests wrote the same decision, so
  // this expectation needs those tests to have run.
  expect(decision).toMatchObject({ title: 'Acme paga en dólares', relation: 'existe' });

  meeting = await makeRecap('📌 Se cambia el logo de Acme\n🏁 Salió el portal de Acme');
  const { decisiones, hitos } = await leftovers();
  expect(decisiones).toMatchObject([{ title: 'Se cambia el logo de Acme', relation: null }]);
  expect(hitos).toMatchObject([{ title: 'Salió el portal de Acme', relation: null }]);
  const decisions = async () =>
    (await call('get-definitions', { workspace_id: team.workspaceId }, 'GET')).definitions;
  // Position 0 holds the latest decision, which is why it must come from this recap, and from
  // another one after the discard.
  expect((await decisions())[0]).toMatchObject({ source_type: 'recap', source_id: meeting });
  await call('discard-recap-finding', { finding_id: decisiones[0]?.id });
  expect((await decisions())[0]?.source_id).not.toBe(meeting);
  const asked = { workspace_id: team.workspaceId, limit: 2 };
  // The latest comes first: the discard, made by hand, and before it the decision, which the
  // search wrote by itself.
  expect((await call('atlas-historial', asked)).items).toMatchObject([
    { accion: 'definicion_descartada', origen: 'manual', propio: true },
    {
      accion: 'definicion',
      origen: 'automatico',
      detalle: { titulo: 'Se cambia el logo de Acme', fuente: 'recap', entidades: ['Acme'] },
    },
  ]);
});

test('a milestone that tells of an open task can close it', async () => {
  const title = 'Renovar el dominio del portal';
  const { id } = await call('create-task', { workspace_id: team.workspaceId, title });
  // The near miss comes first: the same verb and "dominio", but of the shop and not of the portal,
  // must not be tied to the task.
  meeting = await makeRecap('🏁 Ana renovó el dominio de la tienda');
  expect((await leftovers()).hitos).toMatchObject([{ relation: null }]);
  meeting = await makeRecap('🏁 Ana renovó el dominio del portal');
  const [milestone] = (await leftovers()).hitos;
  // The tie alone closes nothing; the task is still pending until the call below.
  expect(milestone).toMatchObject({ ref_title: title, ref_task_status: 'pending' });
  await call('close-finding-task', { finding_id: milestone?.id });
  expect((await leftovers()).hitos[0]?.ref_task_status).toBe('completed');
  expect(id).toBeGreaterThan(0);
});

test('two names of one speaker become one everywhere in the recap', async () => {
  const { workspaceId } = team;
  const [short, long] = [
    await entity(server, workspaceId, 'Tomás'),
    await entity(server, workspaceId, 'Tomás Quiroga'),
  ];
  const transcription =
    'Tomás: Hola a todos.\nTomás Quiroga: Hola.\nTomás: Tengo que mandar el plan.';
  const { id } = await call('create-meeting', { workspace_id: workspaceId, transcription });
  meeting = id;
  await call('extract-recap-actionables', { meeting_id: id });
  // `n` counts how often each name speaks: "Tomás" twice and "Tomás Quiroga" once.
  expect((await leftovers()).confusiones).toEqual([
    { a: { id: short, name: 'Tomás', n: 2 }, b: { id: long, name: 'Tomás Quiroga', n: 1 } },
  ]);
  // `sacar_id` goes and `queda_id` stays. The doubt, the person of the action item and the names
  // in the transcription must all follow.
  await call('replace-recap-person', { meeting_id: id, sacar_id: short, queda_id: long });
  const { confusiones, rows } = await leftovers();
  expect([confusiones, rows[0]?.person?.id]).toEqual([[], long]);
  const recap = await call('get-meeting', { id }, 'GET');
  expect(recap.transcription).toMatch(/^Tomás Quiroga: Hola a todos\.\nTomás Quiroga: Hola/);
});

test('what a recap left behind is counted, and goes with it when recaps are merged', async () => {
  const { workspaceId } = team;
  const counts = () => call('get-action-item-counts', { workspace_id: workspaceId }, 'GET');
  await call('accept-action-item', { actionable_id: (await first()).actionable_id });
  const other = await makeRecap('✅ Reservar la sala grande');
  // The counts cover the whole workspace, so other tests' recaps are there too and only these two
  // keys are compared.
  expect(await counts()).toMatchObject({
    [meeting]: { tasks: 1, pending: 0 },
    [other]: { tasks: 0, pending: 1 },
  });
  const ids = { workspace_id: workspaceId, meeting_ids: [meeting, other] };
  const merged = await call('merge-recaps', ids);
  // The merged recap gets the sum, one task and one proposal, under its own id.
  expect((await counts())[merged.id]).toEqual({ tasks: 1, pending: 1 });
});

/**
 * Replaces the whole summary with this single box, so a box written before is gone after the next
 * call.
 */
const writeBox = (text: string, checked: boolean) => {
  const box = { type: 'checkListItem', props: { checked }, content: [{ type: 'text', text }] };
  return call('update-meeting', { id: meeting, notes: JSON.stringify([box]) }, 'PUT');
};

test('a box that is ticked in the summary closes nothing that is another’s or about somebody else', async () => {
  const marta = await entity(server, team.workspaceId, 'Marta Sosa');
  meeting = await makeRecap('Mandar el contrato a Marta\nCompletar la encuesta');
  const [, survey] = (await leftovers()).rows;
  const { actionable_id } = survey ?? {};
  await call('relate-action-item', { actionable_id, tipo: 'person', principal: marta });
  const open = async () => (await leftovers()).rows.filter(({ accepted }) => !accepted).length;
  // Neither box may close anything: the first names Javier where the proposal says Marta, and the
  // second gives Javier the survey that was assigned to Marta.
  await writeBox('Mandar el contrato a Javier', true);
  await writeBox('Javier: completar la encuesta', true);
  expect(await open()).toBe(2);
  await writeBox('Marta: completar la encuesta', true);
  expect(await open()).toBe(1);
});

test('a box that is ticked in the summary closes its action item, and opens it again', async () => {
  // The text carries a name in front and a date behind that the proposal's title lacks, and must
  // be recognised all the same.
  const write = (checked: boolean) =>
    writeBox('Ana: mandar la propuesta a Acme (→ 13/03)', checked);
  await write(false);
  expect(await first()).toMatchObject({ accepted: false });
  await write(true);
  expect(await first()).toMatchObject({ accepted: true, task_status: 'completed' });
  await write(false);
  const { actionable_id } = await first();
  // Here the tick itself had confirmed the proposal, so clearing it takes the confirmation back as
  // well.
  expect(await first()).toMatchObject({ accepted: false });

  await call('accept-action-item', { actionable_id });
  await write(true);
  expect(await first()).toMatchObject({ accepted: true, task_status: 'completed' });
  await write(false);
  // This time it was confirmed by hand before the tick, so clearing the box only reopens the task
  // and the confirmation stays.
  expect(await first()).toMatchObject({ accepted: true, task_status: 'pending' });
});

test('a guest who writes in a recap learns nothing of what the workspace has that sounds like it', async () => {
  const { workspaceId, zoe } = team;
  const title = 'Renovar el contrato de alquiler de Juan Pérez';
  await call('create-task', { workspace_id: workspaceId, title });
  // This recap is the one Zoe has no share in; `meeting` still points to the first, the one shared
  // with her.
  await makeRecap('📌 La oficina se muda a Montevideo en el mes de marzo');
  const about = { recurso: 'meeting', recurso_id: meeting, email: zoe.email, permission: 'edit' };
  await call('manage-shares', { action: 'share', ...about });
  const user_notes =
    '<p>✅ Renovar el contrato de alquiler de Juan</p><p>📌 La oficina se muda a Montevideo en marzo</p>';
  await zoe.call('update-meeting', { id: meeting, user_notes }, 'PUT');
  await zoe.call('extract-recap-actionables', { meeting_id: meeting });

  // Gathers the titles that come from outside the recap, by either road: the duplicate of a
  // proposal and the older decision behind a new one.
  const elsewhere = ({ rows, decisiones }: RecapLeftovers) =>
    [
      ...rows.map(({ duplicate }) => duplicate?.title),
      ...decisiones.map((one) => one.ref_title),
    ].filter(Boolean);
  const { body } = await zoe.call('get-recap-leftovers', { meeting_id: meeting }, 'GET');
  expect(elsewhere(body.data)).toEqual([]);
  const known = [title, 'La oficina se muda a Montevideo en el mes de marzo'];
  // Ana reads the same recap and does see both, which proves that the matches exist and that the
  // empty list above is not for lack of them.
  expect(elsewhere(await leftovers())).toEqual(expect.arrayContaining(known));
});
