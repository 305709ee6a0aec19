import { useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import {
  confirmKnowledgeEntity,
  deleteKnowledgeEntity,
  mergeKnowledgeEntities,
  updateKnowledgeEntity,
} from '../../backend/calls/atlas';
import { useAuth } from '../../backend/session';
import { renombrarEntidad } from '../../entities/rename/renombrar';
import { traducir } from '../../i18n';
import type { KnowledgeEntity } from '../../records/entity';
import { mostrarError } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import type { AtlasActions } from '../contexts';
import type { PlaceActions } from '../screen/usePlace';
import { changeEntities, withChanged, without } from './changeEntities';
import { whileUnderWay } from './underWay';

type Operations = Pick<
  AtlasActions,
  'onRename' | 'onCambiarTipo' | 'onMerge' | 'onDelete' | 'onConfirmarSombra'
>;

/**
 * What can be done to an entity as a whole. Each answers whether it was done, and has told why not. Who has
 * opened somebody else meanwhile stays there.
 */
export function useEntityOperations(
  workspaceId: string,
  { replaceSelected }: PlaceActions,
): Operations {
  const client = useQueryClient();
  const { getToken } = useAuth();
  return useMemo(() => {
    const run = async (
      { id }: KnowledgeEntity,
      failure: string,
      change: () => Promise<unknown>,
    ): Promise<boolean> => {
      try {
        await whileUnderWay(`entity ${id}`, change);
        return true;
      } catch (error) {
        console.error('[Atlas]', failure, error);
        mostrarError([failure, textoDeError(error, traducir('Probá de nuevo.'))].join(' '));
        return false;
      }
    };
    /** Before the first one leaves the list, so that its page becomes the other's without a gap. */
    const becomes = (one: KnowledgeEntity, other: KnowledgeEntity) => {
      if (String(one.id) !== String(other.id)) replaceSelected(one.id, other);
      return other;
    };

    return {
      onRename: (entity, name, choice) =>
        run(entity, traducir('Error al renombrar:'), () =>
          changeEntities(client, workspaceId, {
            save: async () =>
              becomes(
                entity,
                await renombrarEntidad(workspaceId, entity, name, choice, getToken()),
              ),
            settle: (rows, now) => replaced(rows, entity, now),
          }),
        ),

      onCambiarTipo: (entity, type) =>
        run(entity, `${traducir('No se pudo cambiar el tipo')}:`, () =>
          changeEntities(client, workspaceId, {
            save: () => updateKnowledgeEntity(workspaceId, entity.id, { type }, getToken()),
            settle: (rows, { data }) => withChanged(rows, { ...entity, ...data, type }),
          }),
        ),

      onMerge(entity, other) {
        // The person of the user stays, whichever of the two was merged into the other.
        const [source, target] = entity.es_yo ? [other, entity] : [entity, other];
        return run(entity, traducir('Error al mergear:'), () =>
          changeEntities(client, workspaceId, {
            async save() {
              const token = getToken();
              const merged = await mergeKnowledgeEntities(workspaceId, source, target, token);
              return becomes(source, merged?.merged ?? target);
            },
            settle: (rows, now) => replaced(rows, source, now),
          }),
        );
      },

      onConfirmarSombra: (entity) =>
        run(entity, traducir('Error al confirmar:'), () =>
          changeEntities(client, workspaceId, {
            apply: (rows) =>
              rows.map((row) =>
                row.id === entity.id ? { ...row, confianza: 'confirmada' as const } : row,
              ),
            save: async () =>
              becomes(entity, await confirmKnowledgeEntity(workspaceId, entity.id, getToken())),
            settle: (rows, now) => replaced(rows, entity, { ...now, confianza: 'confirmada' }),
          }),
        ),

      onDelete: (entity) =>
        run(entity, traducir('Error al eliminar:'), async () => {
          await changeEntities(client, workspaceId, {
            async save() {
              await deleteKnowledgeEntity(workspaceId, entity.id, getToken());
              replaceSelected(entity.id, null);
            },
            settle: (rows) => without(rows, entity),
          });
        }),
    };
  }, [client, workspaceId, getToken, replaceSelected]);
}

/** An entity that became another one is gone. */
const replaced = (rows: KnowledgeEntity[], before: KnowledgeEntity, now: KnowledgeEntity) =>
  withChanged(String(before.id) === String(now.id) ? rows : without(rows, before), now);
