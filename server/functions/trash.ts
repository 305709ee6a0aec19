import { z } from 'zod';
import type { TrashList } from '../../src/records/trash';
import { serverFunction } from '../frame';
import { inWorkspace, itemId } from '../input';
import { refuse } from '../refusal';
import { can, canWith } from '../rights';
import { trashKinds } from '../trash/kinds';

const type = z.enum(['document', 'canvas', 'meeting', 'clip', 'entity']);

export const manageTrash = serverFunction({
  name: 'manage-trash',
  input: z.discriminatedUnion('action', [
    inWorkspace.extend({
      action: z.literal('list'),
      types: z.array(type).optional(),
    }),
    z.object({ action: z.literal('purge'), type, id: itemId }),
    z.object({
      action: z.literal('restore'),
      type,
      id: itemId,
      // An entity whose name was taken meanwhile: who sees more, as the person was told.
      account: z.string().nullish(),
      guests: z.array(z.string()).optional(),
    }),
  ]),
  right: (input) =>
    input.action === 'list'
      ? can('read', input.workspace_id)
      : canWith('write', trashKinds[input.type].table, input.id),
  async run({ db, user, workspaceId, input, announce }) {
    if (input.action === 'list') {
      const list: TrashList = {
        documents: [],
        canvases: [],
        meetings: [],
        clips: [],
        entities: [],
      };
      for (const each of input.types ?? type.options) {
        const kind = trashKinds[each];
        list[kind.list] = await kind.items(db, workspaceId);
      }
      return list;
    }
    const kind = trashKinds[input.type];
    const restores = input.action === 'restore';
    const rows =
      input.action === 'restore'
        ? await kind.restore(db, input.id, user.id, input)
        : await kind.purge(db, input.id, user.id);
    if (!restores && rows.length === 0) refuse(409, 'Eso no está en la papelera.');
    if (kind.announcedAs) {
      announce(kind.announcedAs, restores ? 'INSERT' : 'DELETE', rows);
    }
    const along = restores && (await kind.along?.(db, rows));
    for (const [table, others] of along || []) announce(table, 'UPDATE', others);
    return { ids: rows };
  },
});
