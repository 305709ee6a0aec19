import { useQueryClient } from '@tanstack/react-query';
import { upsertKnowledge } from '../../backend/calls/atlas';
import { linkEntityUserInvite } from '../../backend/calls/entityLinks';
import { eventBus } from '../../backend/events';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { EntityTypeKey, KnowledgeEntity } from '../../records/entity';
import { mostrarError } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import { useAtlasHost } from '../contexts';
import { changeEntities, withChanged } from './changeEntities';

interface NewEntity {
  name: string;
  type: EntityTypeKey;
  /** Of a person's account, to tie the two. */
  email: string;
}

/** Makes an entity. Answers null where that failed. */
export function useCreateEntity() {
  const { workspaceId } = useAtlasHost();
  const client = useQueryClient();
  const { getToken } = useAuth();

  /** An invitation that fails takes back nothing: it can be sent again from the person's page. */
  async function invited(entity: KnowledgeEntity, email: string): Promise<KnowledgeEntity> {
    try {
      const link = await linkEntityUserInvite(workspaceId, entity.id, email, getToken());
      const { linked_email, link_status, linked_user_id, link_permission } = link;
      return { ...entity, linked_email, link_status, linked_user_id, link_permission };
    } catch (error) {
      console.error('[Atlas] link on create failed:', error);
      mostrarError(textoDeError(error, traducir('No se pudo vincular')));
      return entity;
    }
  }

  return async ({ name, type, email }: NewEntity): Promise<KnowledgeEntity | null> => {
    try {
      const entity = await changeEntities(client, workspaceId, {
        async save() {
          const wanted = [{ canonical_name: name, type }];
          const { data } = await upsertKnowledge(workspaceId, wanted, getToken(), {
            son_nuevas: true,
          });
          const [made] = data ?? [];
          if (!made?.id) throw new Error(traducir('No se pudo crear. Probá de nuevo.'));
          return email ? invited(made, email) : made;
        },
        settle: withChanged,
      });
      eventBus.emit('tasks:updated', { workspaceId });
      return entity;
    } catch (error) {
      console.error('[Atlas] Create entity failed:', error);
      mostrarError(textoDeError(error, traducir('No se pudo crear. Probá de nuevo.')));
      return null;
    }
  };
}
