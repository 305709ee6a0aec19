import type { QueryClient } from '@tanstack/react-query';
import { notifyDataChanged } from '../../backend/dataChanged';
import { olvidarEntidades } from '../../backend/entities';
import { ATLAS_ENTITIES, changeRows, type RowsChange } from '../../backend/lists';
import type { KnowledgeEntity } from '../../records/entity';

/** Changes the atlas. Whatever shows entities elsewhere reads them anew. */
export async function changeEntities<Saved>(
  client: QueryClient,
  workspaceId: string,
  change: RowsChange<KnowledgeEntity, Saved>,
): Promise<Saved> {
  const saved = await changeRows(client, ATLAS_ENTITIES, workspaceId, {
    ...change,
    readsLater: true,
  });
  olvidarEntidades(workspaceId);
  notifyDataChanged('entity', workspaceId);
  return saved;
}

type Entities = readonly KnowledgeEntity[];

export const without = (rows: Entities, ...gone: Pick<KnowledgeEntity, 'id'>[]) =>
  rows.filter(({ id }) => !gone.some((each) => String(each.id) === String(id)));

/** The entity as the server has it now, in the place of the one that was changed. */
export const withChanged = (rows: Entities, changed: KnowledgeEntity): KnowledgeEntity[] => {
  const isIt = ({ id }: KnowledgeEntity) => String(id) === String(changed.id);
  return rows.some(isIt)
    ? rows.map((row) => (isIt(row) ? { ...row, ...changed } : row))
    : [changed, ...rows];
};
