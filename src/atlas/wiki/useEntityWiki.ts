import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useMemo } from 'react';
import { updateKnowledgeEntity } from '../../backend/calls/atlas';
import {
  generateEntityWiki,
  getAtlasPage,
  getEntityInsights,
} from '../../backend/calls/atlasEntity';
import { showInReading } from '../../backend/lists';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import type { KnowledgeEntity } from '../../records/entity';
import { cambioOptimista, mostrarError } from '../../ui/kit';
import { textoDeError } from '../../ui/textoDeError';
import { useAtlasActions, useAtlasHost, useAtlasPlace } from '../contexts';
import { changeEntities } from '../operations/changeEntities';
import { useIsUnderWay, whileUnderWay } from '../operations/underWay';

/**
 * The article about an entity, and what was found out about it. All of it lies under the entity's id: an article
 * that is finished late is kept for its own entity, whoever is open by then.
 */
export function useEntityWiki(entity: KnowledgeEntity) {
  const { workspaceId } = useAtlasHost();
  const { wikiOpenId } = useAtlasPlace();
  const { openWiki } = useAtlasActions();
  const { getToken } = useAuth();
  const client = useQueryClient();
  const { id } = entity;
  const pageKey = ['atlas page', workspaceId, String(id)];
  const { data: wiki = null, isPending } = useQuery({
    queryKey: pageKey,
    queryFn: () => getAtlasPage(workspaceId, id, getToken()),
  });
  const { data: insights = null } = useQuery({
    queryKey: ['entity insights', workspaceId, String(id)],
    queryFn: () => getEntityInsights(workspaceId, id, getToken(), { limit: 8 }),
  });
  const coocById = useMemo(
    () => new Map(insights?.cooccurrence.map((other) => [String(other.id), other.together])),
    [insights],
  );
  const isWriting = useIsUnderWay(`wiki ${id}`);

  async function write() {
    const now = await generateEntityWiki(workspaceId, id, getToken());
    void showInReading(client, pageKey, now);
    const description = now.page?.summary.trim();
    if (!description) return;
    // The article is there already, whatever becomes of this.
    await cambioOptimista({
      guardar: () =>
        changeEntities(client, workspaceId, {
          save: () => updateKnowledgeEntity(workspaceId, id, { description }, getToken()),
          settle: (rows) => rows.map((row) => (row.id === id ? { ...row, description } : row)),
        }),
    });
  }
  return {
    wiki,
    insights,
    coocById,
    wikiOpen: wikiOpenId === String(id),
    setWikiOpen: (isOpen: boolean) => openWiki(isOpen ? entity : null),
    isRead: !isPending,
    wikiLoading: isWriting,
    /** Anew, out of what there is by now. */
    async handleGenerateWiki() {
      if (isWriting) return;
      try {
        await whileUnderWay(`wiki ${id}`, write);
      } catch (error) {
        console.error('[Atlas] wiki:', error);
        mostrarError(textoDeError(error, traducir('No se pudo generar la wiki.')));
      }
    },
  };
}
