import { afterAll, beforeAll, expect, test } from 'vitest';
import { rememberCompany } from '../atlas/company';
import { sql } from '../database/sql';
import { company } from '../jobs/company';
import { entity } from '../testing/atlas';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam, type Team } from '../testing/team';

let server: TestServer;
let team: Team;
beforeAll(async () => {
  server = await startTestServer();
  team = await makeTeam(server);
});
afterAll(() => server.stop());

test('who belongs to two workspaces sees whom both know, until they say that it is somebody else', async () => {
  const elsewhere = await makeTeam(server);
  const own = await entity(server, team.workspaceId, 'José Pérez');
  const other = await entity(server, elsewhere.workspaceId, 'jose  perez');
  const hidden = await makeTeam(server);
  await entity(server, hidden.workspaceId, 'José Pérez');
  await server.services.db.run(sql`
    insert into workspace_members (workspace_id, user_id, role)
    values (${elsewhere.workspaceId}, ${team.ana.id}, 'viewer'),
      (${elsewhere.workspaceId}, ${team.vera.id}, 'viewer')`);

  const ask = { workspace_id: team.workspaceId };
  const seenBy = async (person: Team['ana']) =>
    (await person.call('get-entity-namesakes', ask, 'GET')).body.data[own];
  const namesake = { id: other, workspace_id: elsewhere.workspaceId, workspace: 'Equipo' };
  expect(await seenBy(team.ana)).toEqual([{ ...namesake, canonical_name: 'jose  perez' }]);
  expect(await seenBy(team.bruno)).toBeUndefined();

  const pair = { ...ask, entity_id: own, other_id: other };
  const separate = (person: Team['ana']) => person.call('separate-entity-namesakes', pair);
  expect((await separate(team.bruno)).status).toBe(404);
  expect((await separate(team.ana)).status).toBe(200);
  expect((await separate(team.ana)).status).toBe(200);
  expect(await seenBy(team.ana)).toBeUndefined();
  expect(await seenBy(team.vera)).toHaveLength(1);
});

test('a project knows the people that it appears with', async () => {
  const { db } = server.services;
  const add = (name: string, type?: string) => entity(server, team.workspaceId, name, type);
  const [portal, eva, luz] = [await add('Portal', 'project'), await add('Eva'), await add('Luz')];
  for (const named of [[portal, eva], [portal, eva], [luz], [luz]]) {
    const fields = { workspace_id: team.workspaceId };
    const { id } = (await team.ana.call('create-meeting', fields)).body.data;
    for (const entity_id of named) {
      await team.ana.call('associate-item-entity', { ...fields, tipo: 'recap', id, entity_id });
    }
  }
  const knownTo = async (id: number) =>
    (
      await team.ana.call('get-knowledge', { workspace_id: team.workspaceId }, 'GET')
    ).body.data.find((each: { id: number }) => each.id === id).relations_cache;
  await company.run(server.services, new Date(), new AbortController().signal);
  expect(await knownTo(portal)).toEqual({
    relations: [{ entity_name: 'Eva', entity_type: 'person' }],
  });
  expect(await knownTo(eva)).toEqual({
    relations: [{ entity_name: 'Portal', entity_type: 'project' }],
  });
  expect(await knownTo(luz)).toBeUndefined();
  // What is known already is written no second time.
  expect(await rememberCompany(db, team.workspaceId)).toBe(0);
});
