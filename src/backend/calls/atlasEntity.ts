import {
  type AtlasHistoryEvent,
  type AtlasHistoryPage,
  type AtlasPage,
  CONCEPTOS_ASOCIABLES,
  type EntityInsights,
  type Namesakes,
} from '../../records/atlas';
import type { RelatedEntities } from '../../records/task';
import type { Fields, FunctionName, Sent } from '../contract';
import { callUntilAnswered } from '../untilAnswered';
import { callForData, changeForData, dataOf, sessionFetch, type Token } from './request';

/** What is known about one entity, and what is filed under it. */

type Id = number | string;

const get = async <Name extends FunctionName, Given extends object>(
  name: Name,
  fields: Sent<Name, Given>,
  token: Token,
) => dataOf<Name>(await sessionFetch(name, fields, token, 'GET'));

/** Limits that are null count as not given. */
const given = <Options extends object>(options: Options) =>
  Object.fromEntries(Object.entries(options).filter(([, value]) => value !== null)) as {
    [Key in keyof Options]: Exclude<Options[Key], null>;
  };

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
  return (await get('get-entity-dossier', fields, token)) || null;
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
  return get('get-entity-insights', fields, token);
}

export async function getAtlasPage(
  workspaceId: string,
  entityId: Id,
  token?: Token,
): Promise<AtlasPage> {
  const fields = { workspace_id: workspaceId, entity_id: entityId };
  return get('get-atlas-page', fields, token);
}

/** Writes the article anew. */
export async function generateEntityWiki(workspaceId: string, entityId: Id, token?: Token) {
  const fields = { workspace_id: workspaceId, entity_id: entityId };
  return (await callForData('generate-entity-wiki', fields, token)) || null;
}

/** A few words on an entity, and some more. They aren't stored. */
export async function generateEntityOverview(
  workspaceId: string,
  about: Omit<Fields<'generate-entity-overview'>, 'workspace_id'>,
  token?: Token,
) {
  const fields = { workspace_id: workspaceId, ...about };
  const { overview, description } = await callForData('generate-entity-overview', fields, token);
  return { overview: overview || '', description: description || '' };
}

/** How an item is called and how it begins. */
export const getVistazo = (
  workspaceId: string,
  tipo: Fields<'vistazo'>['tipo'],
  id: Id,
  token?: Token,
) => get('vistazo', { workspace_id: workspaceId, tipo, id }, token);

export const getDocumentEntities = (workspaceId: string, documentId: Id, token?: Token) =>
  get('get-document-entities', { workspace_id: workspaceId, document_id: documentId }, token);

export const getDocumentsByEntity = (workspaceId: string, entityId: Id, token?: Token) =>
  get('get-documents-by-entity', { workspace_id: workspaceId, entity_id: entityId }, token);

const documentLink =
  (name: 'associate-document-entity' | 'dissociate-document-entity', method?: 'DELETE') =>
  (workspaceId: string, documentId: Id, entityId: Id, token?: Token) => {
    const link = { document_id: documentId, knowledge_entity_id: entityId };
    return callUntilAnswered(name, { workspace_id: workspaceId, ...link }, token, method);
  };

export const associateDocumentEntity = documentLink('associate-document-entity');
export const dissociateDocumentEntity = documentLink('dissociate-document-entity', 'DELETE');

interface ConceptoYEntidad {
  concepto: { tipo: string; id: Id; workspace_id: string };
  entidad: { id: Id };
  token?: Token;
}

const conceptFields = ({ concepto, entidad }: ConceptoYEntidad) => {
  const { tipo, id, workspace_id } = concepto;
  if (!CONCEPTOS_ASOCIABLES.some((kind) => kind === tipo)) {
    throw new Error(`A ${tipo} can't be filed under an entity`);
  }
  return { workspace_id, tipo, id, entity_id: entidad.id } as Fields<'dissociate-item-entity'>;
};

/** Files anything that can be dragged under an entity. With `desde` it leaves that one. */
export const asociarConceptoAEntidad = ({
  desde,
  ...given
}: ConceptoYEntidad & { desde?: { id: Id } | null | undefined }) =>
  changeForData(
    'associate-item-entity',
    { ...conceptFields(given), desde: desde ? Number(desde.id) : null },
    given.token,
  );

export const quitarConceptoDeEntidad = (given: ConceptoYEntidad) =>
  changeForData('dissociate-item-entity', conceptFields(given), given.token, 'DELETE');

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
  const data = await callForData(
    'suggest-entities',
    { workspace_id: workspaceId, ...fields },
    token,
  );
  return data?.suggestions || null;
}

export async function getNamesakes(workspaceId: string, token?: Token): Promise<Namesakes> {
  const fields = { workspace_id: workspaceId };
  return get('get-entity-namesakes', fields, token);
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
    origen?: Exclude<AtlasHistoryEvent['origen'], 'desconocido'> | null;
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
  return callForData('atlas-historial', fields, token) as Promise<AtlasHistoryPage>;
}

/** The article as one event of the history left it. */
export async function atlasHistorialCuerpo(workspaceId: string, id: Id, token?: Token) {
  const fields = { workspace_id: workspaceId, accion: 'cuerpo' as const, id };
  const event = await callForData('atlas-historial', fields, token);
  return ('cuerpo' in event && event.cuerpo) || null;
}
