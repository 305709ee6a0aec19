import { z } from 'zod';
import {
  type AtlasHistoryEvent,
  type AtlasHistoryPage,
  CONCEPTOS_ASOCIABLES,
} from '../../src/records/atlas';
import { readArticle } from '../atlas/article/read';
import { entityInsights, graphEdges } from '../atlas/company';
import { dossierOf } from '../atlas/dossier';
import { readEntityRow } from '../atlas/entities';
import { filings, isThere } from '../atlas/filing';
import { listEntities } from '../atlas/list';
import { column, sql } from '../database/sql';
import { serverFunction } from '../frame';
import { flag, inWorkspace, itemId, upTo } from '../input';
import { refuse } from '../refusal';
import { can } from '../rights';

const ofEntity = inWorkspace.extend({ entity_id: itemId });
const affinity = z.coerce.number().min(-1).max(1);

/** The confirmed entities alone. */
export const getWorkspaceEntities = serverFunction({
  name: 'get-workspace-entities',
  input: inWorkspace,
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  run: ({ db, user, workspaceId }) => listEntities(db, workspaceId, user.id, { shadows: 'none' }),
});

export const getKnowledgeTags = serverFunction({
  name: 'get-knowledge-tags',
  method: 'GET',
  input: inWorkspace,
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, user, workspaceId }) =>
    listEntities(db, workspaceId, user.id, { type: 'entity', shadows: 'none' }),
});

export const getEntityDossier = serverFunction({
  name: 'get-entity-dossier',
  method: 'GET',
  input: ofEntity.extend({
    excerpt_chars: upTo(5000).default(400),
    note_limit: upTo(500).default(30),
    task_limit: upTo(5000).default(100),
    doc_limit: upTo(500).default(100),
    meeting_limit: upTo(500).default(100),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  run: async ({ db, workspaceId, input }) =>
    dossierOf(db, workspaceId, await readEntityRow(db, workspaceId, input.entity_id), input),
});

export const getEntityInsights = serverFunction({
  name: 'get-entity-insights',
  method: 'GET',
  input: ofEntity.extend({
    limit: upTo(200).default(20),
    min_chunks: upTo(1000).default(1),
    min_npmi: affinity.default(0.1),
    min_together: upTo(1000).default(2),
    only_new: flag.default(false),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  run: async ({ db, workspaceId, input }) => {
    const entity = await readEntityRow(db, workspaceId, input.entity_id);
    return entityInsights(db, workspaceId, entity, input);
  },
});

export const getAtlasGraphEdges = serverFunction({
  name: 'get-atlas-graph-edges',
  method: 'GET',
  input: inWorkspace.extend({
    min_together: upTo(1000).default(3),
    min_npmi: affinity.default(0.3),
    limit: upTo(5000).default(400),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, workspaceId, input }) => graphEdges(db, workspaceId, input),
});

/** The article as it was last written, if it ever was. */
export const getAtlasPage = serverFunction({
  name: 'get-atlas-page',
  method: 'GET',
  input: ofEntity,
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, workspaceId, input }) {
    const { id } = await readEntityRow(db, workspaceId, input.entity_id);
    return readArticle(db, id);
  },
});

/** A quick look at one item: what it is called and how it begins. */
export const getVistazo = serverFunction({
  name: 'vistazo',
  method: 'GET',
  input: inWorkspace.extend({ tipo: z.enum(CONCEPTOS_ASOCIABLES), id: itemId }),
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, user, workspaceId, input: { tipo, id } }) {
    const { items, name, date, text } = filings[tipo];
    const item = await db.maybe<object>(sql`
      select item.id, ${name} as nombre, ${date} as fecha, ${text} as texto
      from ${column(items)} item
      where item.id = ${id} and item.workspace_id = ${workspaceId} and ${isThere(tipo, user.id)}`);
    return item ? { tipo, ...item } : refuse(404, 'No existe o ya no está.');
  },
});

/** What happened in the atlas, the latest first, or with "cuerpo" the article of one of those events. */
export const atlasHistorial = serverFunction({
  name: 'atlas-historial',
  input: z.union([
    inWorkspace.extend({ accion: z.literal('cuerpo'), id: itemId }),
    inWorkspace.extend({
      limit: upTo(200).default(40),
      antes_de: itemId.nullish(),
      origen: z.enum(['manual', 'mcp', 'automatico']).nullish(),
      entity_id: itemId.nullish(),
    }),
  ]),
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  async run({
    db,
    user,
    workspaceId,
    input,
  }): Promise<AtlasHistoryPage | { cuerpo: string | null }> {
    if ('accion' in input) {
      const event = await db.maybe<{ cuerpo: string | null }>(sql`
        select cuerpo from atlas_history where id = ${input.id} and workspace_id = ${workspaceId}`);
      return event ?? { cuerpo: null };
    }
    const { limit, antes_de: before, origen, entity_id: entityId } = input;
    const items = await db.many<AtlasHistoryEvent>(sql`
      select id, at, accion, origen, cliente, entity_id, entity_name, detalle,
        coalesce(origen = 'manual' and user_id = ${user.id}, false) as propio
      from atlas_history
      where workspace_id = ${workspaceId}
        ${before ? sql`and id < ${before}` : sql``}
        ${origen ? sql`and origen = ${origen}` : sql``}
        ${entityId ? sql`and entity_id = ${entityId}` : sql``}
      order by id desc limit ${limit}`);
    return { items, siguiente: items.length === limit ? (items.at(-1)?.id ?? null) : null };
  },
});
