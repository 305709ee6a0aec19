import { sql } from '../database/sql';
import type { TestPerson, TestServer } from './server';

export interface Team {
  workspaceId: string;
  /** Owns the workspace. */
  ana: TestPerson;
  /** Edits in it. */
  bruno: TestPerson;
  /** Only reads. */
  vera: TestPerson;
  /** Isn't in it. */
  zoe: TestPerson;
}

/** A workspace and people of every standing in it. */
export async function makeTeam(server: TestServer): Promise<Team> {
  const [ana, bruno, vera, zoe] = await Promise.all(
    ['ana', 'bruno', 'vera', 'zoe'].map((name) => server.person(name)),
  );
  if (!ana || !bruno || !vera || !zoe) throw new Error('Nobody came');
  const created = await ana.call('create-workspace', { name: 'Equipo', workspace_type: 'team' });
  const workspaceId: string = created.body.data.id;
  await server.services.db.run(sql`
    insert into workspace_members (workspace_id, user_id, role)
    values (${workspaceId}, ${bruno.id}, 'editor'), (${workspaceId}, ${vera.id}, 'viewer')`);
  return { workspaceId, ana, bruno, vera, zoe };
}

export interface Change {
  tabla: string;
  op: string;
  filas: number[];
}

/** What the workspace is told from now on. */
export function changesOf(server: TestServer, workspaceId: string): Change[] {
  const changes: Change[] = [];
  server.services.channels.listen((channel, event, payload) => {
    if (channel === `ws-cambios-${workspaceId}` && event === 'cambio') {
      changes.push(payload as Change);
    }
  });
  return changes;
}
