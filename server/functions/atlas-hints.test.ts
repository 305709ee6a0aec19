/*
 * Checks what the atlas works out from recaps, links and tasks: unconfirmed entities for recurring
 * names, merges and splits to propose, entities to suggest for an item, and projects that may
 * belong to larger ones. One server runs for the whole file, but each test gets a fresh team, so
 * lists and counts start without leftovers. The helpers read the current team when they are
 * called, and so work only once beforeEach has run.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { entity } from '../testing/atlas';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());
beforeEach(async () => {
  team = await makeTeam(server);
});

/**
 * The default person is evaluated on each call, so it is the ana of the current team. The body is
 * spread beside the status, which lets tests read data directly.
 */
const ask = async (name: string, fields = {}, method = 'POST', person = team.ana) => {
  const input = { workspace_id: team.workspaceId, ...fields };
  const { status, body } = await person.call(name, input, method);
  return { status, ...body };
};
const add = (name: string, type?: string) => entity(server, team.workspaceId, name, type);
/**
 * Runs the extraction explicitly after creating the meeting, then files the recap under the given
 * entities and fails at once if a link is refused.
 */
const recap = async (transcription: string, entities: number[] = []) => {
  const { data } = await ask('create-meeting', { transcription, duration_minutes: 5 });
  await ask('extract-recap-actionables', { meeting_id: data.id });
  for (const entity_id of entities) {
    const item = { tipo: 'recap', id: data.id, entity_id };
    expect((await ask('associate-item-entity', item)).status).toBe(200);
  }
  return data.id as number;
};
/**
 * Filters the answer by confianza, so confirmed entities that come along are not counted.
 */
const shadows = async () => {
  const { data } = await ask('get-knowledge', { sombras: '1' }, 'GET');
  return data.filter(({ confianza }: { confianza: string }) => confianza === 'sombra');
};

// The recap exists before the entity and writes the name with an accent, while the entity has
// none, so the match must look back in time and ignore accents. The second recap does not name him
// and must stay out.
test('whoever is added to the atlas has the recaps that named them before', async () => {
  const named = await recap('Tomás Quiroga: Mañana mando el presupuesto corregido.');
  await recap('Yo: Ayer vimos el contrato.');
  const [tomas] = (
    await ask('upsert-knowledge', {
      entities: [{ canonical_name: 'Tomas Quiroga', type: 'person' }],
    })
  ).data;
  const { meetings } = (await ask('get-entity-dossier', { entity_id: tomas.id }, 'GET')).data;
  expect(meetings).toMatchObject([{ id: named }]);
});

test('names that come back in recaps are in the atlas, unconfirmed, until somebody says what they are', async () => {
  await recap('Yo: Ayer vimos con Renata Solís el contrato.');
  // One recap is not enough. The second brings the name in with evidencia 2, and the third makes
  // it probable. All three are made in one go, so occurrence_count is 3 while dias_con_mencion is
  // 1.
  expect(await shadows()).toEqual([]);
  await recap('Yo: Le pregunté a Renata Solís por el contrato nuevo.');
  expect(await shadows()).toMatchObject([{ canonical_name: 'Renata Solís', evidencia: 2 }]);
  await recap('Yo: Quedó todo firmado con Renata Solís ayer.');
  const [renata] = await shadows();
  expect(renata).toMatchObject({
    evidencia: 3,
    probable: true,
    occurrence_count: 3,
    dias_con_mencion: 1,
  });
  // Recaps carry no tag for the name while it is unconfirmed. Confirming it at the end must bring
  // all three at once, including those made before.
  const tagged = () => ask('get-meeting-entities');
  expect((await tagged()).data.items).toEqual([]);

  // A confirmed person with a similar name, without the accent and with one more surname, must be
  // offered both as a candidate and as a merge.
  const solis = await add('Renata Solis Paz', 'person');
  expect((await ask('candidatas-de-sombra', { id: renata.id })).data.candidatas).toMatchObject([
    { id: solis, motivo: 'nombre' },
  ]);
  expect((await ask('ordenar-atlas')).data.propuestas).toMatchObject([
    { accion: 'fusionar', motivo: 'nombre' },
  ]);

  await ask('update-knowledge-entity', { id: renata.id, confirmar: true }, 'PATCH');
  expect((await tagged()).data.items).toHaveLength(3);
});

test('a name that somebody deleted or dismissed stays away', async () => {
  // Each recap names both people, and two recaps are needed for them to appear. One is then
  // deleted and the other dismissed by name, so the third recap tests both ways of staying away.
  const say = () => recap('Yo: Vimos con Renata Solís y con Tomás Ferro el contrato.');
  await say();
  await say();
  const found = await shadows();
  expect(found).toHaveLength(2);
  await ask('delete-knowledge-entity', { id: found[0].id }, 'DELETE');
  const dismissed = { type: 'person', name: found[1].canonical_name, action: 'dismiss' };
  await ask('apply-entity-suggestion', dismissed);
  await say();
  expect(await shadows()).toEqual([]);
});

test('an item is offered what its words name, what belongs to it, and what similar tasks are about', async () => {
  const [acme, portal, eva, leo] = [
    await add('Acme', 'organization'),
    await add('Portal', 'project'),
    await add('Eva', 'person'),
    await add('Leo', 'person'),
  ];
  await ask('manage-entity-relation', {
    from_entity_id: portal,
    to_entity_id: acme,
    action: 'add',
  });
  // Gives the shape in which a task says which people it is about.
  const about = (id: number) => ({ related_entities: { people: [{ id }] } });
  const title = 'Armar el presupuesto de redes';
  const task = await ask('create-task', { title, ...about(leo) });
  const suggest = async (fields: object) =>
    (await ask('suggest-entities', fields)).data.suggestions;

  expect(await suggest({ title: 'Llamar a Eva' })).toMatchObject({
    person: [{ id: eva, reason: 'mention' }],
  });
  // The title is empty, so Acme can come only through its relation to Portal. Portal itself is
  // already on the item and must not be offered again.
  const related = { related_entities: { projects: [{ id: portal }] } };
  expect(await suggest({ title: '', ...related })).toMatchObject({
    organization: [{ id: acme, reason: 'graph', via: 'Portal' }],
    project: [],
  });
  // The title equals that of the stored task, which is about Leo. Excluding that task removes the
  // only source, and the suggestion goes with it.
  expect(await suggest({ title })).toMatchObject({ person: [{ id: leo, reason: 'simTask' }] });
  expect((await suggest({ title, exclude_task_id: task.data.id })).person).toEqual([]);
});

test('a project whose meetings are all of a larger one may be part of it, until somebody says no', async () => {
  const [portal, login] = [await add('Portal', 'project'), await add('Login', 'project')];
  // Login has 3 meetings, all shared with Portal, while Portal has 4. That makes Login the part
  // and Portal the whole, and gives juntas 3 and del_hijo 3.
  for (let meeting = 0; meeting < 3; meeting += 1) await recap('Hola a todos.', [portal, login]);
  await recap('Hola a todos.', [portal]);
  const hints = async () => (await ask('sugerir-jerarquia', { entity_id: login }, 'GET')).data;
  expect(await hints()).toMatchObject({
    sugerencias: [{ hijo: { id: login }, padre: { id: portal }, juntas: 3, del_hijo: 3 }],
  });
  const no = { accion: 'descartar', hijo_id: login, padre_id: portal };
  // Dismissing a hint is a change, which vera may not make. After ana does it, the same meetings
  // must no longer produce the hint.
  expect((await ask('sugerir-jerarquia', no, 'POST', team.vera)).status).toBe(403);
  expect((await ask('sugerir-jerarquia', no)).status).toBe(200);
  expect(await hints()).toEqual({ sugerencias: [] });
});

test('a further name that recaps tell apart becomes an entity of its own, with what names it', async () => {
  const [norte, sur] = [
    await add('Banco Norte', 'organization'),
    await add('Molino', 'organization'),
  ];
  // After the merge Molino is only a further name of Banco Norte, which is what the split later
  // undoes.
  await ask('merge-knowledge-entities', { source_id: sur, target_id: norte });
  const write = async (name: string, summary: string) => {
    const { data } = await ask('create-meeting', { name, summary });
    await ask('associate-item-entity', { tipo: 'recap', id: data.id, entity_id: norte });
    return data.id as number;
  };
  // All four recaps are filed under norte: two name both, one names only Molino and one only Banco
  // Norte.
  const both = [
    await write('1', 'Banco Norte con Molino.'),
    await write('2', 'Molino y Banco Norte'),
  ];
  const alone = await write('3', 'Sólo el molino');
  const first = await write('4', 'Banco Norte');
  const { propuestas } = (await ask('ordenar-atlas')).data;
  expect(propuestas).toMatchObject([
    { accion: 'separar', entidad: { id: norte }, alias: 'Molino', fuentes: 2 },
  ]);

  const split = { id: norte, alias: 'Molino' };
  const { data: molino } = await ask('separate-knowledge-entity', split);
  expect(molino).toMatchObject({ canonical_name: 'Molino', type: 'organization' });
  // The first split took the alias away from norte, so a repeat finds nothing to separate.
  expect((await ask('separate-knowledge-entity', split)).status).toBe(404);
  const { items } = (await ask('get-meeting-entities')).data;
  // An empty array adds nothing to a flatMap, so this filters and maps in one pass.
  const recapsOf = (id: number) =>
    items
      .flatMap((tag: { id: number; meeting_id: number }) => (tag.id === id ? tag.meeting_id : []))
      .sort();
  // Recaps that name both now carry both entities, the one that names only Molino has moved, and
  // the one that names only Banco Norte has stayed.
  expect(recapsOf(norte)).toEqual([...both, first]);
  expect(recapsOf(molino.id)).toEqual([...both, alone]);
  expect((await ask('ordenar-atlas')).data.propuestas).toEqual([]);
});
