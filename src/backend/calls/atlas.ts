import type { AtlasGraphEdges, EntityRelation, RelationType } from '../../records/atlas';
import { type KnowledgeEntity, type ToldOfMerge, toldOfMerge } from '../../records/entity';
import type { FunctionName, Sent } from '../contract';
import type { RowId } from '../events';
import { callUntilAnswered } from '../untilAnswered';
import {
  callForData,
  changeForData,
  dataOf,
  forgetInFlight,
  sessionFetch,
  shareInFlight,
  type Token,
} from './request';

type Id = number | string;

/** What a `GET` answers in `data`. */
async function readData<Name extends FunctionName, Fields extends object>(
  name: Name,
  fields: Sent<Name, Fields>,
  token: Token,
) {
  return dataOf<Name>(await sessionFetch(name, fields, token, 'GET'));
}

// Entities

const knowledgeKey = (workspaceId: string) => `getKnowledgeEntities:${workspaceId}:`;

/** `sombras` asks for the entities too that nobody has confirmed yet. */
export function getKnowledge(
  workspaceId: string,
  type?: string | null,
  token?: Token,
  { sombras = false } = {},
): Promise<KnowledgeEntity[]> {
  const key = `${knowledgeKey(workspaceId)}${type ?? ''}${sombras ? ':sombras' : ''}`;
  return shareInFlight(key, async () => {
    const fields = {
      workspace_id: workspaceId,
      type: type || undefined,
      sombras: sombras ? '1' : undefined,
    };
    return readData('get-knowledge', fields, token);
  });
}

/** Some of them, as the server has them now. */
export const getKnowledgeByIds = (
  workspaceId: string,
  ids: readonly RowId[],
  token?: Token,
  { sombras = false } = {},
) => {
  const fields = { workspace_id: workspaceId, ids, sombras: sombras ? '1' : undefined };
  return readData('get-knowledge', fields, token);
};

/** After a change of the atlas: the next reading asks anew, whatever is under way. */
export const forgetKnowledge = (workspaceId: string) => forgetInFlight(knowledgeKey(workspaceId));

/** Entities that nobody has confirmed, but that are likely real. */
export async function getKnowledgeProbables(workspaceId: string, token?: Token) {
  const fields = { workspace_id: workspaceId, probables: '1' };
  const list = await callForData('get-knowledge', fields, token, 'GET');
  return Array.isArray(list) ? list : [];
}

/** The confirmed ones alone. */
export const getWorkspaceEntities = (workspaceId: string, token?: Token) =>
  callForData('get-workspace-entities', { workspace_id: workspaceId }, token);

export const getKnowledgeTags = (workspaceId: string, token?: Token) =>
  readData('get-knowledge-tags', { workspace_id: workspaceId }, token);

/**
 * Creates the entities that don't exist yet; the reply holds those too that did. `son_nuevas` makes one also where
 * another one has its name as a further one, and takes it off that.
 */
export const upsertKnowledge = (
  workspaceId: string,
  entities: { canonical_name: string; type: string }[],
  token?: Token,
  options: { son_nuevas?: boolean } = {},
) =>
  callUntilAnswered('upsert-knowledge', { workspace_id: workspaceId, entities, ...options }, token);

export type EntityChanges = Partial<
  Pick<KnowledgeEntity, 'canonical_name' | 'context' | 'description' | 'is_favorite' | 'type'>
> &
  // Where the new name is taken.
  ToldOfMerge & {
    relations_cache?: KnowledgeEntity['relations_cache'];
    /** What `context` grew from: what somebody else wrote in it since stays. */
    context_base?: string;
    /** With a new name: false leaves what was written in the past as it is. */
    reescribir?: boolean;
  };

/** `fundida_en` is the entity that remains where the new name was taken; `refactor` tells what was rewritten. */
export type ChangedEntity = KnowledgeEntity & {
  fundida_en?: Id;
  refactor?: { texto?: { notas?: number } };
};

export const updateKnowledgeEntity = (
  workspaceId: string,
  id: Id,
  fields: EntityChanges,
  token?: Token,
) =>
  callUntilAnswered(
    'update-knowledge-entity',
    { workspace_id: workspaceId, id, ...fields },
    token,
    'PATCH',
  );

/** Makes an inferred entity real. It may turn out to be a part of another one, which is then answered. */
export async function confirmKnowledgeEntity(workspaceId: string, id: Id, token?: Token) {
  const fields = { workspace_id: workspaceId, id, confirmar: true };
  return changeForData('update-knowledge-entity', fields, token, 'PATCH');
}

/** To the trash of the atlas. */
export const deleteKnowledgeEntity = (workspaceId: string, id: Id, token?: Token) =>
  callUntilAnswered('delete-knowledge-entity', { workspace_id: workspaceId, id }, token, 'DELETE');

/** The source disappears. Whoever asks for it was told who sees what is of both afterwards. */
export const mergeKnowledgeEntities = (
  workspaceId: string,
  source: KnowledgeEntity,
  target: KnowledgeEntity,
  token?: Token,
) =>
  changeForData(
    'merge-knowledge-entities',
    {
      workspace_id: workspaceId,
      source_id: source.id,
      target_id: target.id,
      ...toldOfMerge(source, target),
    },
    token,
  );

/** A further name becomes an entity of its own, which is answered. */
export const separateKnowledgeEntity = (
  workspaceId: string,
  id: Id,
  alias: string,
  token?: Token,
) => changeForData('separate-knowledge-entity', { workspace_id: workspaceId, id, alias }, token);

/** The entities that an unconfirmed one may be. */
export async function candidatasDeSombra(workspaceId: string, id: Id, token?: Token) {
  const fields = { workspace_id: workspaceId, id };
  return (await callForData('candidatas-de-sombra', fields, token)).candidatas;
}

/** What would put the atlas in order. The changes themselves are the caller's, once somebody agreed. */
export const ordenarAtlas = (workspaceId: string, token?: Token) =>
  callForData('ordenar-atlas', { workspace_id: workspaceId }, token);

// Relations

export const getWorkspaceRelations = (workspaceId: string, token?: Token) =>
  shareInFlight(`getWorkspaceRelations:${workspaceId}`, async () => {
    const fields = { workspace_id: workspaceId };
    return (await readData('get-workspace-relations', fields, token)) || [];
  });

export const getEntityRelations = (workspaceId: string, entityId: Id, token?: Token) =>
  readData('get-entity-relations', { workspace_id: workspaceId, entity_id: entityId }, token);

/** Some of them, as the server has them now. */
export const getRelationsByIds = (workspaceId: string, ids: readonly RowId[], token?: Token) =>
  readData('get-workspace-relations', { workspace_id: workspaceId, ids }, token);

/**
 * Two entities are related in one way: saving one takes the place of any other, whichever way that ran.
 * Of a "client" the first entity is the provider. Answers what now stands between the two, the row that
 * tells the direction first.
 */
export async function manageEntityRelation(
  workspaceId: string,
  fromId: Id,
  toId: Id,
  action: 'add' | 'update_type' | 'remove',
  token?: Token,
  relationType: RelationType = 'hierarchy',
): Promise<EntityRelation[]> {
  const pair = { workspace_id: workspaceId, from_entity_id: fromId, to_entity_id: toId };
  const { relations } = await callUntilAnswered(
    'manage-entity-relation',
    action === 'remove' ? pair : { ...pair, relation_type: relationType, action },
    token,
    action === 'remove' ? 'DELETE' : 'POST',
  );
  return relations;
}

/** Projects that seem to be part of this one, or that this one seems to be part of. */
export async function sugerirJerarquia(workspaceId: string, entityId: Id, token?: Token) {
  const fields = { workspace_id: workspaceId, entity_id: entityId };
  const data = await callForData('sugerir-jerarquia', fields, token, 'GET');
  return 'sugerencias' in data ? data.sugerencias : [];
}

/** The pair isn't suggested again. */
export async function sugerirJerarquiaDescartar(
  workspaceId: string,
  childId: Id,
  parentId: Id,
  token?: Token,
) {
  const pair = { hijo_id: childId, padre_id: parentId };
  const fields = { workspace_id: workspaceId, accion: 'descartar' as const, ...pair };
  return callForData('sugerir-jerarquia', fields, token);
}

export function getAtlasGraphEdges(
  workspaceId: string,
  token?: Token,
  { minTogether = 3, minNpmi = 0.3, limit = 400 } = {},
): Promise<AtlasGraphEdges> {
  const key = `getAtlasGraphEdges:${workspaceId}:${minTogether}:${minNpmi}:${limit}`;
  return shareInFlight(key, async () => {
    const limits = { min_together: minTogether, min_npmi: minNpmi, limit };
    const fields = { workspace_id: workspaceId, ...limits };
    const edges = await readData('get-atlas-graph-edges', fields, token);
    return edges || { wiki: [], semantic: [] };
  });
}
