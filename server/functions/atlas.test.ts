/*
 * Calls the atlas functions on a test server as members and outsiders would: naming, renaming,
 * merging, separating, confirming, deleting and restoring entities. One server lasts for the whole
 * file, while beforeEach makes a new team, so each test has a workspace of its own and can expect
 * exact lists. The helpers look up team when they are called and thus follow the current one.
 * Where the functions offer no way, tests put rows in or read them back with SQL. changes gathers
 * what the server announces, and a test that compares it whole empties it first.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { noteRenaming, takeUpLeftRenamings } from '../atlas/renamings';
import { sql } from '../database/sql';
import { entity } from '../testing/atlas';
import { startTestServer, type TestPerson, type TestServer } from '../testing/server';
import { type Change, changesOf, makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
let changes: Change[];
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());
beforeEach(async () => {
  team = await makeTeam(server);
  changes = changesOf(server, team.workspaceId);
});

/**
 * The default person is worked out at each call, so it is ana of the team that beforeEach has just
 * made. The body is spread beside the status, which lets a test check either from one reply.
 */
const ask = async (name: string, fields = {}, method = 'POST', person: TestPerson = team.ana) => {
  const { status, body } = await person.call(
    name,
    { workspace_id: team.workspaceId, ...fields },
    method,
  );
  return { status, ...body };
};
/**
 * Asks as bruno, and reading the atlas gives the reader an entry of their own. That is why the
 * lists expected below hold bruno but not ana, as long as she hasn't read it herself in that test.
 */
const names = async (fields = {}) => {
  const { data } = await ask('get-knowledge', fields, 'GET', team.bruno);
  return data.map(({ canonical_name }: { canonical_name: string }) => canonical_name);
};
/**
 * Adding a name that an entity already answers to gives back the id of that entity; the merge test
 * relies on this to check an alias.
 */
const add = (name: string, type?: string) => entity(server, team.workspaceId, name, type);
const rename = (id: number, canonical_name: string, fields = {}) =>
  ask('update-knowledge-entity', { id, canonical_name, ...fields }, 'PATCH');
const write = async (table: string, fields: Record<string, unknown>, person = team.ana) =>
  (await person.call(`create-${table}`, { workspace_id: team.workspaceId, ...fields })).body.data
    .id;

test('a name is one entity, whoever writes it and however', async () => {
  // Four spellings of two names: accents, case and a doubled space make no difference.
  const all = ['José Pérez', 'jose  perez', 'Obra', 'OBRA'].map((canonical_name) => ({
    canonical_name,
    type: 'proyecto',
  }));
  // The calls run at once, two of them with the list turned round, so that the same names are
  // taken up in opposite order by calls that overlap.
  const replies = await Promise.all(
    [team.ana, team.bruno, team.ana, team.bruno].map((person, index) =>
      ask('upsert-knowledge', { entities: index % 2 ? all : all.toReversed() }, 'POST', person),
    ),
  );
  // Sorted because the replies follow different orders. The replies must agree on their ids, and
  // among the four ids of a reply there are two different ones, one for each name.
  const ids = replies.map(({ data }) => data.map(({ id }: { id: number }) => id).toSorted());
  expect(new Set(ids.map(String)).size).toBe(1);
  expect(new Set(ids[0]).size).toBe(2);
  // The type was sent as proyecto and comes back as project.
  expect(replies[0]?.data[0]).toMatchObject({ type: 'project', confianza: 'confirmada' });
  const list = (await ask('get-knowledge', { type: 'project' }, 'GET')).data;
  expect(list).toHaveLength(2);
  expect((await ask('upsert-knowledge', { entities: [{ canonical_name: ' ' }] })).status).toBe(400);
});

test('a further name finds its entity, until something new bears it', async () => {
  const id = await add('Portal', 'project');
  await rename(id, 'Plataforma');
  const portal = { entities: [{ canonical_name: 'Portal', type: 'organization' }] };
  // Portal is by now an alias of Plataforma, and it leads there even though the request names
  // another type.
  expect((await ask('upsert-knowledge', portal)).data).toMatchObject([{ id }]);
  // With son_nuevas the alias doesn't answer: a second entity is made, and the first one loses the
  // alias, since otherwise Portal would lead to two. The same request without the flag then finds
  // the new one.
  const made = (await ask('upsert-knowledge', { ...portal, son_nuevas: true })).data;
  expect(made).toMatchObject([{ canonical_name: 'Portal', type: 'organization' }]);
  const list = (await ask('get-knowledge', { type: 'project' }, 'GET')).data;
  expect(list).toMatchObject([{ id, canonical_name: 'Plataforma', aliases: [] }]);
  expect((await ask('upsert-knowledge', portal)).data).toMatchObject([{ id: made[0].id }]);

  // The same where something else is given the name.
  await rename(id, 'Base');
  const other = await add('Nueva', 'project');
  // Emptied in place, because the server's announcements keep arriving in this very array; a new
  // one assigned here would stay empty.
  changes.length = 0;
  // id is now Base with Plataforma as an alias. Giving that name to other takes the alias away
  // from id, so the announcement has to hold both rows.
  await rename(other, 'Plataforma');
  expect(changes).toContainEqual({ tabla: 'knowledge_entities', op: 'UPDATE', filas: [other, id] });
  expect((await ask('get-knowledge', { type: 'project' }, 'GET')).data).toMatchObject([
    { id, canonical_name: 'Base', aliases: [] },
    { id: other, canonical_name: 'Plataforma', aliases: ['Nueva'] },
  ]);
});

test('only members see the atlas, and only editors change it', async () => {
  const id = await add('Luz');
  const other = await add('Sol');
  const calls: [string, object, string?][] = [
    ['get-knowledge', {}, 'GET'],
    ['upsert-knowledge', { entities: [{ canonical_name: 'X' }] }],
    ['update-knowledge-entity', { id, context: 'x' }, 'PATCH'],
    ['merge-knowledge-entities', { source_id: id, target_id: other }],
    ['delete-knowledge-entity', { id }, 'DELETE'],
  ];
  // zoe is refused even the reading, while vera may read and nothing more. As the changes are all
  // refused, id and other are still there for the checks that follow.
  for (const [name, fields, method] of calls) {
    expect((await ask(name, fields, method, team.zoe)).status).toBe(403);
    expect((await ask(name, fields, method, team.vera)).status).toBe(method === 'GET' ? 200 : 403);
  }
  // Nor does the right to one workspace reach the entities of another one.
  const elsewhere = await makeTeam(server);
  const foreign = await entity(server, elsewhere.workspaceId, 'Ajena');
  // ana may write in the workspace that she names, so the right is granted and it's the look-up
  // that fails: 404 and not 403.
  expect((await rename(foreign, 'Mía')).status).toBe(404);
  expect((await ask('update-knowledge-entity', { id: foreign }, 'PATCH')).status).toBe(404);
  expect(
    (await ask('merge-knowledge-entities', { source_id: foreign, target_id: id })).status,
  ).toBe(404);
  expect((await ask('delete-knowledge-entity', { id: foreign }, 'DELETE')).status).toBe(404);
});

test('every member stands in the atlas under the name of their profile', async () => {
  // es_yo depends on who asks, so the same list gives each person a different entry.
  const own = async (person: TestPerson) => {
    const { data } = await ask('get-knowledge', {}, 'GET', person);
    return data.filter(({ es_yo }: { es_yo: boolean }) => es_yo);
  };
  // An entity with the member's name is there before she first reads the atlas. It becomes her own
  // entry: the id stays, and the name is written as in the profile, ana.
  const known = await add('Ana');
  // ana asks twice at the same time. Had each call made an entry for her, the list of one that is
  // expected after the change of profile would hold two.
  const [[ana], [bruno]] = await Promise.all([own(team.ana), own(team.bruno), own(team.ana)]);
  expect(ana).toMatchObject({ id: known, canonical_name: 'ana', type: 'person' });
  expect(bruno).toMatchObject({ canonical_name: 'bruno' });
  // The name of a member's entry follows the profile, so it can be neither renamed nor deleted
  // from the atlas while they belong to the team.
  expect((await rename(ana.id, 'Otra')).status).toBe(409);
  expect((await ask('delete-knowledge-entity', { id: ana.id }, 'DELETE')).status).toBe(409);

  // This entity already bears the name that ana is about to take. It is absorbed into her own
  // entry, which is why merging with written gives 404 further down. bruno comes second to the
  // same name and gets his address behind it.
  const written = await add('Ana Ruiz');
  await team.ana.call('update-user-profile', { full_name: 'Ana Ruiz' }, 'PUT');
  await team.bruno.call('update-user-profile', { full_name: 'Ana Ruiz' }, 'PUT');
  expect(await own(team.ana)).toMatchObject([{ id: ana.id, canonical_name: 'Ana Ruiz' }]);
  expect(await own(team.bruno)).toMatchObject([
    { id: bruno.id, canonical_name: `Ana Ruiz (${team.bruno.email})` },
  ]);

  // Whichever way round two entities are merged, the member's own survives.
  expect(
    (await ask('merge-knowledge-entities', { source_id: ana.id, target_id: written })).status,
  ).toBe(404);
  const luz = await add('Luz');
  // ana's entry is given as the source, the side that would otherwise vanish, and yet its id is
  // the one that stays.
  const merged = await ask('merge-knowledge-entities', { source_id: ana.id, target_id: luz });
  expect(merged.data.merged).toMatchObject({ id: ana.id, es_yo: true, aliases: ['ana', 'Luz'] });
  // Here both sides belong to members, so neither can give way.
  expect(
    (await ask('merge-knowledge-entities', { source_id: ana.id, target_id: bruno.id })).status,
  ).toBe(409);
});

test('who left the team can be deleted, and comes back as a new person', async () => {
  // Takes the first entry, which is bruno's because nobody else has been added or has read the
  // atlas in this test.
  const own = async () => (await ask('get-knowledge', {}, 'GET', team.bruno)).data[0];
  const { id } = await own();
  const { db } = server.services;
  // This is just the statement; it takes effect when db.run gets it, after the deletion.
  const join = sql`
    insert into workspace_members (workspace_id, user_id, role)
    values (${team.workspaceId}, ${team.bruno.id}, 'editor')`;
  // Without the membership the entry is no longer a member's own, and the deletion that would have
  // been a 409 goes through.
  await db.run(sql`delete from workspace_members where user_id = ${team.bruno.id}`);
  expect((await ask('delete-knowledge-entity', { id }, 'DELETE')).status).toBe(200);
  await db.run(join);
  const again = await own();
  expect(again).toMatchObject({ canonical_name: 'bruno', es_yo: true });
  expect(again.id).not.toBe(id);
  // The old entry bears the same name as the new one. Bringing it back must not take the place of
  // the entry that bruno has had since he returned.
  await ask('manage-trash', { action: 'restore', type: 'entity', id });
  expect(await own()).toMatchObject({ id: again.id, es_yo: true });
});

test('two who describe an entity at once both keep their words', async () => {
  const id = await add('Portal', 'project');
  // context_base is the text that the writer started from. Comparing with it tells what they
  // changed from what others have saved in the meantime.
  const describe = (context: string, context_base: string) =>
    ask('update-knowledge-entity', { id, context, context_base }, 'PATCH');
  await describe('Vence en marzo.', '');
  await describe('Vence en marzo.\nLo paga Acme.', 'Vence en marzo.');
  // Two lines are stored by now, but this writer began from the first alone. They changed line one
  // and the other person added line two, so both changes are kept; taking context as it came would
  // have lost the line about Acme.
  const { data } = await describe('Ojo: vence en marzo.', 'Vence en marzo.');
  expect(data.context).toBe('Ojo: vence en marzo.\nLo paga Acme.');
});

test('merging moves everything that pointed to the first entity', async () => {
  // Added one after the other, so that target gets a lower id than sur; the order of the relations
  // checked at the end rests on it.
  const [source, target, sur] = [await add('Pepe'), await add('José'), await add('Sur', 'project')];
  const { db } = server.services;
  const document = await write('document', { name: 'Acta' });
  const meeting = await write('meeting', { name: 'Reunión' });
  // The document is tied to both entities. Moving the tie of the source would repeat the one of
  // the target, so a single row must be left.
  await db.run(sql`
    insert into document_entities values (${document}, ${source}), (${document}, ${target})`);
  await db.run(sql`insert into meeting_entities values (${meeting}, ${source})`);
  // Four pairs become two. source to sur turns into target to sur, which is there already; source
  // to target would tie target to itself and goes; sur to source becomes sur to target.
  await db.run(sql`
    insert into entity_relations (workspace_id, from_entity_id, to_entity_id)
    select ${team.workspaceId}, * from (
      values (${source}::bigint, ${sur}::bigint), (${source}, ${target}), (${sur}, ${source}),
        (${target}, ${sur})) as pairs`);
  await db.run(sql`
    insert into voiceprints (workspace_id, knowledge_entity_id, embedding)
    values (${team.workspaceId}, ${source}, '[1, 0]')`);
  await ask('update-knowledge-entity', { id: source, context: 'Del taller' }, 'PATCH');
  await ask('update-knowledge-entity', { id: target, context: 'Del banco' }, 'PATCH');
  // Clears what the preparation announced, because the comparison below is with the whole list.
  changes.length = 0;

  const { data } = await ask('merge-knowledge-entities', { source_id: source, target_id: target });
  // The target keeps its name and its words come first; those of the source follow after a blank
  // line, and its name becomes an alias.
  expect(data.merged).toMatchObject({
    id: target,
    canonical_name: 'José',
    aliases: ['Pepe'],
    context: 'Del banco\n\nDel taller',
  });
  expect(
    await db.many(sql`select entity_id from document_entities where document_id = ${document}`),
  ).toEqual([{ entity_id: target }]);
  expect(
    await db.many(sql`select entity_id from meeting_entities where meeting_id = ${meeting}`),
  ).toEqual([{ entity_id: target }]);
  const relations = await db.many(sql`
    select from_entity_id as a, to_entity_id as b from entity_relations
    where workspace_id = ${team.workspaceId} order by a, b`);
  expect(relations).toEqual([
    { a: target, b: sur },
    { a: sur, b: target },
  ]);
  const voices = await ask('manage-voiceprints', { action: 'list' });
  expect(voices.items).toMatchObject([{ knowledge_entity_id: target }]);
  expect(changes).toEqual([
    { tabla: 'knowledge_entities', op: 'DELETE', filas: [source] },
    { tabla: 'knowledge_entities', op: 'UPDATE', filas: [target] },
  ]);
  // The alias leads to it from now on.
  expect(await add('pepe')).toBe(target);
});

test('a wrong merge can be undone: each gets its own tasks back, whatever they say', async () => {
  const [marta, maria] = [await add('Marta'), await add('María')];
  const task = (title: string, ...people: number[]) =>
    write('task', { title, related_entities: { people: people.map((id) => ({ id })) } });
  // None of these first four titles names a person, so a separation that went by the text could
  // not tell whose they were.
  const own = await task('Pagar', marta);
  const both = await task('Firmar', marta, maria);
  const hers = await task('Cobrar', maria);
  // This one is tied to María as the person in charge and not as a tag; both kinds of tie have to
  // come back to her.
  const charged = await task('Ordenar');
  await ask('update-task', { task_id: charged, assignee_entity_id: maria });
  await ask('merge-knowledge-entities', { source_id: maria, target_id: marta });
  const later = await task('Saludar', marta);
  await add('María Paz');
  // The title holds María, but as part of the name of someone else, and the task was tied to marta
  // after the merge. It has to stay with her.
  const longer = await task('Llevar a María Paz', marta);
  const { data } = await ask('separate-knowledge-entity', { id: marta, alias: 'María' });
  // Sorted by number, so the lists can be compared with the ids in the order in which the tasks
  // were made.
  const tasksOf = async (entity_id: number) => {
    const { tasks } = (await ask('get-entity-tasks', { entity_id }, 'GET')).data;
    return tasks.map(({ id }: { id: number }) => id).sort((a: number, b: number) => a - b);
  };
  // The task that named both before the merge belongs to both again. The separated entity is
  // reached through the id in the reply, not through maria.
  expect(await tasksOf(data.id)).toEqual([both, hers, charged]);
  expect(await tasksOf(marta)).toEqual([own, both, later, longer]);
});

test('renaming writes the new name over the past, and keeps the old one as an alias', async () => {
  const id = await add('Sur', 'project');
  const { db } = server.services;
  // surco starts with the same letters but is another word, and must come out unchanged.
  const document = await write('document', { name: 'Sur', content: '<p>Sur y surco</p>' });
  const meeting = await write('meeting', { name: 'Sobre Sur', transcription: 'Ana: Sur va bien' });
  await db.run(sql`
    insert into daily_notes (workspace_id, date, content)
    values (${team.workspaceId}, '2027-01-01', '<p>Hoy Sur</p>'),
      (${team.workspaceId}, '2027-01-02', '<p>Nada</p>')`);
  // Titles run from "1 veces Sur" to "250 veces Sur". A rewriting that stopped early would fail
  // the count below.
  await db.run(sql`
    insert into tasks (workspace_id, title, description)
    select ${team.workspaceId}, n || ' veces Sur', 'Como siempre' from generate_series(1, 250) n`);
  // The new name contains the old one, so going over a text twice would give "Sur 2 2". The exact
  // texts expected below rule that out.
  const { data } = await rename(id, 'Sur 2');
  expect(data).toMatchObject({ id, canonical_name: 'Sur 2', aliases: ['Sur'] });
  expect(data).not.toHaveProperty('fundida_en');
  // Of the two notes one names Sur, hence 1.
  expect(data.refactor).toEqual({ texto: { notas: 1 } });
  expect((await ask('get-document', { id: document }, 'GET')).data).toMatchObject({
    name: 'Sur 2',
    content: '<p>Sur 2 y surco</p>',
    backups: { v1: { content: '<p>Sur y surco</p>' } },
  });
  expect((await ask('get-meeting', { id: meeting }, 'GET')).data).toMatchObject({
    name: 'Sobre Sur 2',
    transcription: 'Ana: Sur 2 va bien',
  });
  // Selects no columns: each match still gives a row, and the number of rows is all that is
  // compared.
  const tasks = await db.many(sql`
    select from tasks
    where workspace_id = ${team.workspaceId} and title like '% veces Sur 2' and description = 'Como siempre'`);
  expect(tasks).toHaveLength(250);
  expect(changes).toContainEqual({ tabla: 'documents', op: 'UPDATE', filas: [document] });

  // With reescribir false the texts keep saying Sur 2, and that name isn't added to the aliases
  // either.
  const plain = await rename(id, 'Norte', { reescribir: false });
  expect(plain.data).toMatchObject({ canonical_name: 'Norte', aliases: ['Sur'] });
  expect((await ask('get-document', { id: document }, 'GET')).data.name).toBe('Sur 2');
});

test('two new names, one right after the other, end as the last one, also after a server stopped in between', async () => {
  const id = await add('Oeste', 'project');
  const { services } = server;
  const { db } = services;
  // Distinct names, so a single row means that all forty documents agree.
  const texts = () =>
    db.many<{ name: string }>(sql`
      select distinct name from documents where workspace_id = ${team.workspaceId}`);
  await db.run(sql`
    insert into documents (workspace_id, name, content)
    select ${team.workspaceId}, 'Plan de Oeste', '<p>Oeste ' || n || '</p>' from generate_series(1, 40) n`);
  // Which of the two ends up last isn't settled, so either will do. What counts is that no
  // document is left with the other name and that the atlas shows the same one as the texts.
  await Promise.all([rename(id, 'Poniente'), rename(id, 'Occidente')]);
  const [{ name = '' } = {}] = await texts();
  expect(name).toMatch(/^Plan de (Poniente|Occidente)$/);
  expect(await names()).toContain(name.slice('Plan de '.length));
  expect(await texts()).toHaveLength(1);

  // As it was left there.
  const renaming = { workspace_id: team.workspaceId, user_id: null };
  // Two renamings are noted but not carried out. Taken up in order, "Plan de Poniente" becomes
  // "Plan de Sol" and then "Plan de Luna". The other way round, the step from Sol would find
  // nothing and the texts would end as Sol.
  const noted = { ...renaming, old_name: name.slice('Plan de '.length), new_name: 'Sol' };
  await noteRenaming(db, noted);
  await noteRenaming(db, { ...noted, old_name: 'Sol', new_name: 'Luna' });
  await takeUpLeftRenamings(services, new AbortController().signal);
  expect(await texts()).toEqual([{ name: 'Plan de Luna' }]);
});

test('renaming leaves alone what bears a longer name, and what was done to the lines of a day', async () => {
  const id = await add('Portal', 'project');
  // As an entity of its own, the longer name protects its mentions from the renaming of Portal.
  await add('Portal Clientes', 'project');
  const { db } = server.services;
  const document = await write('document', { content: '<p>Portal, y Portal Clientes</p>' });
  const date = new Date().toISOString().slice(0, 10);
  const lines = [
    'Ir por Portal',
    'Ver Portal Clientes',
    'Cerrar Portal',
    'Cerrar Plataforma en línea',
  ];
  await db.run(sql`
    insert into daily_notes (workspace_id, date, content)
    values (${team.workspaceId}, ${date}, ${lines.map((line) => `<p>- ${line}</p>`).join('')})`);
  // The lines are refreshed before each reading, so that the list follows the note as it stands,
  // also after the renaming.
  const provisional = async () => {
    await ask('refresh-note-lines');
    const { lines } = (await ask('get-provisional-tasks', {}, 'GET')).data;
    return lines as { id: number; text: string; due_date: string | null }[];
  };
  // By id the lines stand as in the note, so first is "Ir por Portal" and third is "Cerrar
  // Portal".
  const [first, , third] = (await provisional()).sort((a, b) => a.id - b.id);
  const resolve = (line: { id: number } | undefined, fields: object) =>
    ask('resolve-note-segment', { date, segment_id: line?.id, ...fields });
  await resolve(first, { action: 'dismiss' });
  await resolve(third, { action: 'set_day', due_date: '2030-05-05' });

  await rename(id, 'Plataforma en línea');
  expect((await ask('get-document', { id: document }, 'GET')).data.content).toBe(
    '<p>Plataforma en línea, y Portal Clientes</p>',
  );
  const left = await provisional();
  // Four lines leave two. The first was dismissed and stays so under its new wording. The third
  // now reads the same as the fourth, and the one line that remains keeps the day set on the
  // third. The second names Portal Clientes and is untouched.
  expect(left.map(({ text, due_date }) => [text, due_date]).sort()).toEqual([
    ['Cerrar Plataforma en línea', '2030-05-05'],
    ['Ver Portal Clientes', null],
  ]);
});

test('renaming to the name of another entity makes one of the two', async () => {
  const [id, other] = [await add('Pepe'), await add('José')];
  // jose matches José despite case and accent, so the renaming turns into a merge. The entity that
  // had the name survives, and fundida_en tells the caller which id to go on with.
  const { data } = await rename(id, 'jose');
  expect(data).toMatchObject({ id: other, fundida_en: other, aliases: ['Pepe'] });
  expect((await rename(id, 'X')).status).toBe(404);
  // One that nobody confirmed gives way instead.
  const shadow = await add('Luz');
  await server.services.db.run(
    sql`update knowledge_entities set confianza = 'sombra', probable = true where id = ${shadow}`,
  );
  // Shadows are left out unless sombras asks for them beside the rest; probables gives the
  // probable ones alone.
  expect(await names()).toEqual(['bruno', 'José']);
  expect(await names({ sombras: '1' })).toEqual(['bruno', 'José', 'Luz']);
  expect(await names({ probables: '1' })).toEqual(['Luz']);
  expect((await rename(other, 'Luz')).data).toMatchObject({ id: other, canonical_name: 'Luz' });
  // A single Luz, even with shadows listed: the unconfirmed entity is gone and the renamed one has
  // kept its id.
  expect(await names({ sombras: '1' })).toEqual(['bruno', 'Luz']);
});

test('confirming makes an inferred entity real, or a part of the one that it turns out to be', async () => {
  const [id, alias, known] = [await add('Luz'), await add('Lucita'), await add('Lucía')];
  const { db } = server.services;
  await db.run(sql`
    update knowledge_entities set confianza = 'sombra' where id in (${id}, ${alias})`);
  // Lucía is made to answer to Lucita, which also stands as a shadow of its own. aliases holds the
  // name as written and alias_keys its lower-case form, so the two are set together.
  await db.run(sql`
    update knowledge_entities set aliases = '{Lucita}', alias_keys = '{lucita}' where id = ${known}`);
  const confirm = (id: number) => ask('update-knowledge-entity', { id, confirmar: true }, 'PATCH');
  expect((await confirm(id)).data).toMatchObject({ id, confianza: 'confirmada' });
  // Confirming can thus end in another id than the one sent: Lucita becomes part of Lucía, whereas
  // Luz above, whose name nobody else bears, keeps its own.
  expect((await confirm(alias)).data).toMatchObject({ id: known, fundida_en: known });
});

test('a deleted entity comes back from the trash, even where its name is taken', async () => {
  const trash = async () =>
    (await ask('manage-trash', { action: 'list' })).data.entities.map(
      ({ id }: { id: number }) => id,
    );
  const restore = (id: number) => ask('manage-trash', { action: 'restore', type: 'entity', id });
  const id = await add('Luz');
  const document = await write('document', { name: 'Acta' });
  // This tie is followed through both deletions, to see where it points in the end.
  await server.services.db.run(sql`insert into document_entities values (${document}, ${id})`);
  await ask('delete-knowledge-entity', { id }, 'DELETE');
  expect(await names()).toEqual(['bruno']);
  expect(await trash()).toEqual([id]);
  await restore(id);
  expect(await names()).toEqual(['bruno', 'Luz']);

  await ask('delete-knowledge-entity', { id }, 'DELETE');
  // An entity in the trash doesn't answer to its name, so the same name gets a new id.
  const again = await add('LUZ');
  expect(again).not.toBe(id);
  // The name is taken, so what comes back is joined to the entity that bears it now, and ids names
  // that one.
  expect((await restore(id)).data.ids).toEqual([again]);
  expect(await names()).toEqual(['bruno', 'LUZ']);
  const tied = await server.services.db.many(
    sql`select entity_id from document_entities where document_id = ${document}`,
  );
  expect(tied).toEqual([{ entity_id: again }]);

  await ask('delete-knowledge-entity', { id: again }, 'DELETE');
  // The list is empty after this one purge, which also shows that the first entity didn't stay
  // behind in the trash when it was restored.
  await ask('manage-trash', { action: 'purge', type: 'entity', id: again });
  expect(await trash()).toEqual([]);
});

test('a name that recaps mention is taken in and tagged on them, or not proposed again', async () => {
  const meeting = await write('meeting', { name: 'A', transcription: 'Vino Inés al taller' });
  // vinesa contains the letters of Ines but isn't a mention, so this meeting must not be tagged.
  await write('meeting', { name: 'B', transcription: 'Una vinesa' });
  const apply = (action: string) =>
    ask('apply-entity-suggestion', { type: 'person', name: 'Ines', action });
  // Dismissing adds nothing to the atlas, and it doesn't stand in the way of accepting the same
  // name afterwards.
  expect((await apply('dismiss')).status).toBe(200);
  expect(await names()).toEqual(['bruno']);
  const [ines] = (await apply('accept')).data;
  const { items } = (await ask('get-meeting-entities')).data;
  // The talk says Inés and the suggestion Ines; the mention is found all the same.
  expect(items).toEqual([{ meeting_id: meeting, id: ines.id, type: 'person', name: 'Ines' }]);
});
