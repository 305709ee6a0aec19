import { z } from 'zod';
import { ANNOUNCED_TABLES } from '../../src/records/kinds';
import { announceChange, serverFunction } from '../frame';
import { inWorkspace, itemId } from '../input';
import { moveToWorkspace } from '../moving/move';
import { can, canWith } from '../rights';
import { workspacesWith } from '../sharing/rights';

const tables = { document: 'documents', recap: 'meetings', clip: 'web_clips' } as const;
const tipo = z.enum(['document', 'recap', 'clip']);

export const getItemWorkspaces = serverFunction({
  name: 'get-item-workspaces',
  method: 'GET',
  input: z.object({ tipo, id: itemId }),
  run: ({ db, user, input: { tipo, id } }) => workspacesWith(db, user.id, tables[tipo], id),
});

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
