import { useQueryClient } from '@tanstack/react-query';
import { upsertKnowledge } from '../../../backend/calls/atlas';
import { changeRows, ENTITIES } from '../../../backend/lists';
import { useAuth } from '../../../backend/session';
import type { KnowledgeEntity } from '../../../records/entity';
import { useOpenRecap } from '../context';

/** Takes somebody or something into the atlas. Answers nothing where that fails. */
export function useAddEntity() {
  const client = useQueryClient();
  const { getToken } = useAuth();
  const { workspaceId } = useOpenRecap();
  return async (name: string, type: string): Promise<KnowledgeEntity | undefined> => {
    try {
      return await changeRows(client, ENTITIES, workspaceId, {
        apply: (entities) => entities,
        async save() {
          const wanted = [{ canonical_name: name, type }];
          const { data } = await upsertKnowledge(workspaceId, wanted, getToken());
          return data?.[0];
        },
        settle: (entities, added) =>
          added ? [...entities.filter(({ id }) => id !== added.id), added] : entities,
      });
    } catch (error) {
      console.error('Error creating entity:', error);
    }
  };
}
