import { z } from 'zod';
import { ANNOUNCED_TABLES } from '../../src/records/kinds';
import { normalizarNombre } from '../../src/records/names';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { announceChange, serverFunction } from '../frame';
import { inWorkspace, itemId, itemName, whole } from '../input';
import { moveToWorkspace } from '../moving/move';
import { can, canWith } from '../rights';
import { workspacesWith } from '../sharing/rights';

const tables = { document: 'documents', recap: 'meetings', clip: 'web_clips' } as const;
const tipo = z.enum(['document', 'recap', 'clip']);

export const getItemWorkspaces = serverFunction({
  name: 'get-item-workspaces',
  method: 'GET',
  input: z.discriminatedUnion('tipo', [
    z.object({ tipo, id: itemId }),
    z.object({ tipo: z.literal('entidad'), id: itemName }),
    /** Below zero stand watchlists. */
    z.object({ tipo: z.literal('workstream'), id: whole }),
  ]),
  run: ({ db, user, input }) =>
    input.tipo === 'entidad' || input.tipo === 'workstream'
      ? workspacesOfPage(db, user.id, input)
      : workspacesWith(db, user.id, tables[input.tipo], input.id),
});

/** Where a person finds a page that its address names: by the name of an entity, or the number of a project. */
async function workspacesOfPage(
  db: Database,
  userId: string,
  { tipo, id }: { tipo: 'entidad'; id: string } | { tipo: 'workstream'; id: number },
): Promise<string[]> {
  const pages =
    tipo === 'workstream' && id < 0
      ? sql`watchlists where id = ${-id}`
      : sql`knowledge_entities where deleted_at is null and ${
          tipo === 'workstream' ? sql`id = ${id}` : sql`name_key = ${normalizarNombre(id)}`
        }`;
  const rows = await db.many<{ workspace_id: string }>(sql`
    select distinct workspace_id from (select workspace_id from ${pages}) pages
    join workspace_members using (workspace_id) where user_id = ${userId}`);
  return rows.map(({ workspace_id }) => workspace_id);
}

export const moveItemToWorkspace = serverFunction({
  name: 'move-to-workspace',
  /** `workspace_id` is where it goes. */
  input: inWorkspace.extend({ tipo, id: itemId }),
  right: ({ tipo, id }) => canWith('write', tables[tipo], id),
  async run({ db, services, user, workspaceId: from, input, announce, afterCommit }) {
    const { tipo, id, workspace_id: to } = input;
    await can('write', to)({ db, userId: user.id });
    if (to === from) return;
    const way = { table: tables[tipo], id, from, to, userId: user.id };
    const cargo = await moveToWorkspace(db, services, way);
    for (const [table, rows] of Object.entries(cargo)) {
      const told = ANNOUNCED_TABLES.find((name) => name === table);
      if (!told) continue;
      announce(told, 'DELETE', rows);
      afterCommit(() => announceChange(services, to, told, 'INSERT', rows));
    }
  },
});
