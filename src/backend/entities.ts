import type { KnowledgeEntity } from '../records/entity';
import type { ResumenDeEntidad } from '../records/entitySummary';
import { limpiarNombre } from '../records/names';
import { forgetKnowledge, getKnowledge } from './calls/atlas';
import type { Token } from './calls/request';
import { freshCache } from './freshCache';
import { sendWindowEvent } from './windowEvents';

/** How long an entity list or summary counts as fresh. */
export const FRESCURA_DE_ENTIDADES = 60_000;

const lists = freshCache<KnowledgeEntity[]>(FRESCURA_DE_ENTIDADES);
const summaries = freshCache<ResumenDeEntidad>(FRESCURA_DE_ENTIDADES);

const keyOf = (workspaceId: string, entityId: number | string = '') => `${workspaceId}:${entityId}`;

export async function entidadesDelWorkspace(
  workspaceId: string | null | undefined,
  token?: Token,
): Promise<KnowledgeEntity[]> {
  if (!workspaceId) return [];
  return lists.read(keyOf(workspaceId), async () => {
    const list = await getKnowledge(workspaceId, null, token);
    return Array.isArray(list) ? list : [];
  });
}

/** The summary of an entity, which `build` makes where none is fresh. */
export const resumenGuardado = (
  workspaceId: string,
  entityId: number | string,
  build: () => Promise<ResumenDeEntidad>,
) => summaries.read(keyOf(workspaceId, entityId), build);

/** After a change of the atlas: whoever asks next gets it as it is now. */
export function olvidarEntidades(workspaceId: string) {
  forgetKnowledge(workspaceId);
  lists.forget(keyOf(workspaceId));
  summaries.forget(keyOf(workspaceId));
}

/** Asks the workspace screen to open an entity. Answers whether there was anything to ask for. */
export function abrirEnAtlas(name: string | null | undefined): boolean {
  const nombre = limpiarNombre(name);
  if (!nombre) return false;
  try {
    sendWindowEvent('qv:abrir-en-atlas', { nombre });
    return true;
  } catch {
    return false;
  }
}
