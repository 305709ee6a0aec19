import {
  type AtlasHistoryEvent,
  type AtlasHistoryPage,
  type AtlasPage,
  CONCEPTOS_ASOCIABLES,
  type EntityDossier,
  type EntityInsights,
  type Namesakes,
} from '../../records/atlas';
import type { EntitySuggestions } from '../../records/entitySuggestions';
import type { RelatedEntities } from '../../records/task';
import type { ServerReply } from '../caller';
import { callUntilAnswered } from '../untilAnswered';
import { callForData, sessionFetch, type Token } from './request';

/** What is known about one entity, and what is filed under it. */

type Id = number | string;

const get = <Data>(name: string, fields: object, token: Token) =>
  sessionFetch<ServerReply<Data>>(name, fields, token, 'GET');

/** Limits that are null count as not given. */
const given = (options: object) =>
  Object.fromEntries(Object.entries(options).filter(([, value]) => value !== null));

export async function getEntityDossier(
  workspaceId: string,
  entityId: Id,
  token?: Token,
  options: {
    excerpt_chars?: number | null;
    note_limit?: number | null;
    task_limit?: number | null;
    doc_limit?: number | null;
    meeting_limit?: number | null;
  } = {},
) {
  const fields = { workspace_id: workspaceId, entity_id: entityId, ...given(options) };
  return (await get<EntityDossier>('get-entity-dossier', fields, token)).data || null;
}

export async function getEntityInsights(
  workspaceId: string,
  entityId: Id,
  token?: Token,
  options: {
    limit?: number | null;
    min_chunks?: number | null;
    min_npmi?: number | null;
    min_together?: number | null;
    only_new?: boolean | null;
  } = {},
): Promise<EntityInsights> {
  const fields = { workspace_id: workspaceId, entity_id: entityId, ...given(options) };
  const { data } = await get<EntityInsights>('get-entity-insights', fields, token);
  return data || { similar: [], relations: [], cooccurrence: [] };
}

export async function getAtlasPage(
  workspaceId: string,
  entityId: Id,
  token?: Token,
): Promise<AtlasPage> {
  const fields = { workspace_id: workspaceId, entity_id: entityId };
  const { data } = await get<AtlasPage>('get-atlas-page', fields, token);
  return data || { page: null, links: [], backlinks: [] };
}

/** Writes the article anew. */
export async function generateEntityWiki(workspaceId: string, entityId: Id, token?: Token) {
  const fields = { workspace_id: workspaceId, entity_id: entityId };
  return (await callForData<Partial<AtlasPage>>('generate-entity-wiki', fields, token)) || null;
}

/** Files anything that can be dragged under an entity; answers false for what can't be. */
export async function asociarConceptoAEntidad({
  concepto,
  entidad,
  token,
}: {
  concepto: { tipo: string; id: Id; workspace_id: string };
  entidad: { id: Id };
  token?: Token;
}): Promise<boolean> {
  const { tipo, id, workspace_id } = concepto;
  if (!CONCEPTOS_ASOCIABLES.some((kind) => kind === tipo)) return false;
  const fields = { workspace_id, tipo, id, entity_id: entidad.id };
  await callUntilAnswered('associate-item-entity', fields, token);
  return true;
}

/** Entities that a task of this title may be about, or null when nothing can be said. */
export async function suggestEntities(
  workspaceId: string,
  task: {
    title?: string;
    relatedEntities?: RelatedEntities;
    excludeTaskId?: Id | null;
    limit?: number;
  },
  token?: Token,
) {
  const { title = '', relatedEntities = {}, excludeTaskId = null, limit = 2 } = task;
  const fields = {
    title,
    related_entities: relatedEntities,
    // A task that is still being created has no number yet, and is like no other.
    exclude_task_id: Number(excludeTaskId) || null,
    limit,
  };
  const data = await callForData<{ suggestions?: Partial<EntitySuggestions> | null }>(
    'suggest-entities',
    { workspace_id: workspaceId, ...fields },
    token,
  );
  return data?.suggestions || null;
}

export async function getNamesakes(workspaceId: string, token?: Token): Promise<Namesakes> {
  const fields = { workspace_id: workspaceId };
  return (await get<Namesakes>('get-entity-namesakes', fields, token)).data || {};
}

/** They bear one name and aren't the same. */
export const separateNamesakes = (workspaceId: string, entityId: Id, otherId: Id, token?: Token) =>
  callUntilAnswered(
    'separate-entity-namesakes',
    { workspace_id: workspaceId, entity_id: entityId, other_id: otherId },
    token,
  );

/** `siguiente` is the `antesDe` of the page that comes after. */
export async function atlasHistorial(
  workspaceId: string,
  options: {
    antesDe?: number | null;
    origen?: AtlasHistoryEvent['origen'] | null;
    entityId?: Id | null;
    limit?: number;
  } = {},
  token?: Token,
): Promise<AtlasHistoryPage> {
  const { antesDe, origen, entityId, limit = 40 } = options;
  const fields = {
    workspace_id: workspaceId,
    limit,
    antes_de: antesDe || undefined,
    origen: origen || undefined,
    entity_id: entityId || undefined,
  };
  const page = await callForData<AtlasHistoryPage>('atlas-historial', fields, token);
  return page || { items: [], siguiente: null };
}

/** The article as one event of the history left it. */
export async function atlasHistorialCuerpo(workspaceId: string, id: Id, token?: Token) {
  const fields = { workspace_id: workspaceId, accion: 'cuerpo', id };
  return (await callForData<{ cuerpo?: string }>('atlas-historial', fields, token))?.cuerpo || null;
}
