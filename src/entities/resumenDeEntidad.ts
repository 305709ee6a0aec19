import { getAtlasPage, getEntityDossier } from '../backend/calls/atlasEntity';
import type { Token } from '../backend/calls/request';
import { resumenGuardado } from '../backend/entities';
import { conteosDeEntidad, primeraOracion } from '../records/entitySummary';

/** More than this is told as "100+". */
const MOST = 100;

/** What a card tells of an entity: how much hangs from it, and how its page begins. */
export const resumenDeEntidad = (workspaceId: string, entityId: number | string, token?: Token) =>
  resumenGuardado(workspaceId, entityId, async () => {
    const limits = { task_limit: MOST, doc_limit: MOST, meeting_limit: MOST };
    const [dossier, page] = await Promise.all([
      getEntityDossier(workspaceId, entityId, token, {
        note_limit: 1,
        excerpt_chars: 1,
        ...limits,
      }),
      getAtlasPage(workspaceId, entityId, token).catch(() => null),
    ]);
    return {
      ...conteosDeEntidad(dossier, { limite: MOST }),
      linea: primeraOracion(page?.page?.summary),
    };
  });
