import { afterAll, beforeAll, expect, test } from 'vitest';
import {
  cumpleCondiciones,
  type GrupoDeCondicion,
  type NodoDeCondicion,
  nuevaHoja,
  nuevoGrupo,
} from '../../src/records/conditions';
import { sql } from '../database/sql';
import { entity } from '../testing/atlas';
import { startTestServer, type TestServer } from '../testing/server';
import { makeTeam } from '../testing/team';
import { isInBoard } from './conditions';

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.stop());

test('a board holds the same tasks for its owner, whose page chooses them, and for its guests', async () => {
  const { ana, workspaceId } = await makeTeam(server);
  const ids = await Promise.all(
    ['Portal', 'Sitio', 'Tienda'].map((name) => entity(server, workspaceId, name, 'project')),
  );
  const [a, b, c] = ids.map((id) => nuevaHoja('project', String(id)));
  if (!a || !b || !c) throw new Error('No projects');

  const subsets = [0, 1, 2, 3, 4, 5, 6, 7].map((bits) => ids.filter((_, at) => bits & (1 << at)));
  const tasks = await Promise.all(
    subsets.map(async (about) => {
      const reply = await ana.call('create-task', {
        workspace_id: workspaceId,
        title: about.join(' y ') || 'Nada',
        related_entities: { projects: about.map((id) => ({ id })) },
      });
      return { id: reply.body.data.id as number, about: new Set(about.map(String)) };
    }),
  );

  const all = (...hijos: NodoDeCondicion[]) => nuevoGrupo('all', hijos);
  const any = (...hijos: NodoDeCondicion[]) => nuevoGrupo('any', hijos);
  const unset = nuevaHoja();
  const roots: [GrupoDeCondicion, number][] = [
    [all(), 8],
    [all(unset, any(unset), any()), 8],
    [all(a), 4],
    [all(a, b), 2],
    [any(a, b), 6],
    [any(a, unset), 4],
    [all(a, any(b, c)), 3],
    [any(all(a, b), c), 5],
    [all(a, any(unset, all())), 4],
    [all(nuevaHoja('project', 'x')), 0],
  ];
  for (const [raiz, count] of roots) {
    const shared = await server.services.db.ids(
      sql`select id from tasks where ${isInBoard({ condiciones: { raiz } })}`,
    );
    const own = tasks.filter(({ about }) => cumpleCondiciones({ raiz }, about));
    expect(own.map(({ id }) => id).sort()).toEqual([...shared].sort());
    expect(own).toHaveLength(count);
  }
});
