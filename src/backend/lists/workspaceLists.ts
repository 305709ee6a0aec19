import type { QueryClient } from '@tanstack/react-query';
import type { Artifact } from '../../records/artifact';
import type { EntityRelation } from '../../records/atlas';
import type { Canvas } from '../../records/canvas';
import type { WebClip } from '../../records/clip';
import type { Document, DocumentFile } from '../../records/document';
import { isUnconfirmed, type KnowledgeEntity } from '../../records/entity';
import type { Meeting } from '../../records/meeting';
import { claveSinAcentos } from '../../records/names';
import { listArtifacts } from '../calls/artifacts';
import {
  getKnowledge,
  getKnowledgeByIds,
  getRelationsByIds,
  getWorkspaceRelations,
} from '../calls/atlas';
import { getCanvases, getCanvasesByIds } from '../calls/canvases';
import { listWebClips } from '../calls/clips';
import { getAllDocuments, getDocumentsByIds } from '../calls/documents';
import { getAllFiles } from '../calls/files';
import { getMeetings } from '../calls/recaps';
import { FIRST_DOCUMENTS } from '../workspace/readWorkspaceData';
import type { WorkspaceData } from '../workspace/types';
import { lastTold } from './lastTold';
import { rememberedRows } from './memory';
import { comparedTexts, type List, type Reading, rowsKey } from './rows';

/** The lists that several sections show. A section's own list stands in the section. */

export const DOCUMENTS: List<Document> = {
  name: 'documents',
  read: getAllDocuments,
  readSome: (id, token, ids) => getDocumentsByIds(id, ids, token),
  event: 'workspace:documents:changed',
  kind: 'document',
};

export const ENTITIES: List<KnowledgeEntity> = {
  name: 'knowledge',
  read: async (id, token) => (await getKnowledge(id, null, token)) ?? [],
  readSome: (id, token, ids) => getKnowledgeByIds(id, ids, token),
  inOrder: (one, other) =>
    comparedTexts(claveSinAcentos(one.canonical_name), claveSinAcentos(other.canonical_name)),
  event: 'workspace:entities:changed',
  kind: 'entity',
  // Names are also wanted where there is no connection.
  memory: rememberedRows((id) => `kb_cache_${id}`),
};

/** The same with those that nobody has confirmed yet, which the device doesn't remember. */
export const ATLAS_ENTITIES: List<KnowledgeEntity> = {
  ...ENTITIES,
  name: 'atlas',
  read: async (id, token) => (await getKnowledge(id, null, token, { sombras: true })) ?? [],
  readSome: (id, token, ids) => getKnowledgeByIds(id, ids, token, { sombras: true }),
  memory: {
    load: (id) => ENTITIES.memory?.load(id) ?? null,
    save: (id, rows) =>
      ENTITIES.memory?.save(
        id,
        rows.filter((entity) => !isUnconfirmed(entity)),
      ),
  },
};

/** Who and what in the atlas belongs together. */
export const RELATIONS: List<EntityRelation> = {
  name: 'relations',
  read: getWorkspaceRelations,
  readSome: (id, token, ids) => getRelationsByIds(id, ids, token),
  event: 'workspace:relations:changed',
};

export const MEETINGS: List<Meeting> = {
  name: 'meetings',
  read: async (id, token) => (await getMeetings(id, { limit: 200, light: true }, token)) ?? [],
  readSome: (id, token, ids) => getMeetings(id, { light: true, ids }, token),
  most: 200,
  event: 'workspace:meetings:changed',
  kind: 'meeting',
};

export const CANVASES: List<Canvas> = {
  name: 'canvases',
  read: async (id, token) => (await getCanvases(id, token)) ?? [],
  readSome: (id, token, ids) => getCanvasesByIds(id, ids, token),
  event: 'workspace:canvases:changed',
  kind: 'canvas',
};

export const FILES: List<DocumentFile> = {
  name: 'files',
  read: async (id, token) => (await getAllFiles(id, token)) ?? [],
  readSome: (id, token, ids) => getAllFiles(id, token, { ids }),
  event: 'workspace:files:changed',
  kind: 'file',
};

export const CLIPS: List<WebClip> = {
  name: 'clips',
  read: (id, token) => listWebClips(id, token),
  readSome: listWebClips,
  event: 'workspace:clips:changed',
  kind: 'clip',
};

export const ARTIFACTS: List<Artifact> = {
  name: 'artifacts',
  read: (id, token) => listArtifacts(id, token),
  readSome: listArtifacts,
  event: 'workspace:artifacts:changed',
  kind: 'artifact',
};

// They are read with the workspace, and may change before a section shows them.
for (const list of [DOCUMENTS, ENTITIES, MEETINGS, CANVASES, FILES]) lastTold(list, '');

/** Rows that a list once had from here: it may have changed since. */
const seeded = new WeakSet<object>();

/** What was read with the workspace needs no second reading by the first section that shows it. */
export function seedLists(client: QueryClient, data: WorkspaceData) {
  const { workspaceId, incompleto, readAt, documents, knowledge, meetings, canvases, files } = data;
  const seed = <Row>(list: List<Row>, rows: Row[] | undefined) => {
    // An empty list may be one that could not be read.
    if (!rows || seeded.has(rows) || (rows.length === 0 && incompleto)) return;
    // Somebody changed it while it was on its way.
    if (lastTold(list, workspaceId) >= readAt) return;
    seeded.add(rows);
    client.setQueryData<Reading<Row>>(rowsKey(list, workspaceId), { rows });
    list.memory?.save(workspaceId, rows);
  };
  // Some of them would look like all, and references to the others like references to what is gone.
  if ((documents?.length ?? 0) < FIRST_DOCUMENTS) seed(DOCUMENTS, documents);
  seed(ENTITIES, knowledge);
  seed(MEETINGS, meetings);
  seed(CANVASES, canvases);
  // They come late: a section may have read them by now.
  if (!client.getQueryData(rowsKey(FILES, workspaceId))) seed(FILES, files);
}
