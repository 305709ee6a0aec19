import { z } from 'zod';
import { type EntityRelation, relationTypes } from '../../src/records/atlas';
import { requireEntities } from '../atlas/entities';
import { listRelations, relationFields } from '../atlas/relations';
import { sql } from '../database/sql';
import { serverFunction } from '../frame';
import { inWorkspace, itemId } from '../input';
import { refuse } from '../refusal';
import { can } from '../rights';

const pair = inWorkspace.extend({ from_entity_id: itemId, to_entity_id: itemId });

export const getWorkspaceRelations = serverFunction({
  name: 'get-workspace-relations',
  method: 'GET',
  input: inWorkspace,
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, workspaceId }) => listRelations(db, workspaceId),
});

export const getEntityRelations = serverFunction({
  name: 'get-entity-relations',
  method: 'GET',
  input: inWorkspace.extend({ entity_id: itemId }),
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, workspaceId, input }) => listRelations(db, workspaceId, input.entity_id),
});

/** Two entities have one relation in each direction. Saving it again changes its type. */
export const saveEntityRelation = serverFunction({
  name: 'manage-entity-relation',
  input: pair.extend({
    relation_type: z.enum(relationTypes).default('hierarchy'),
    action: z.enum(['add', 'update_type']).default('add'),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, workspaceId, input, announce }) {
    const { from_entity_id: from, to_entity_id: to, relation_type: type, action } = input;
    if (from === to) refuse(400, 'Una etiqueta no se relaciona consigo misma.');
    await requireEntities(db, workspaceId, [from, to]);
    if (action === 'update_type') {
      const changed = await db.maybe<EntityRelation>(sql`
        update entity_relations set relation_type = ${type}
        where from_entity_id = ${from} and to_entity_id = ${to} returning ${relationFields}`);
      if (!changed) return refuse(404, 'Esa relación ya no está.');
      announce('entity_relations', 'UPDATE', [changed.id]);
      return changed;
    }
    const saved = await db.one<EntityRelation>(sql`
      insert into entity_relations (workspace_id, from_entity_id, to_entity_id, relation_type)
      values (${workspaceId}, ${from}, ${to}, ${type})
      on conflict (from_entity_id, to_entity_id) do update set relation_type = excluded.relation_type
      returning ${relationFields}`);
    announce('entity_relations', 'INSERT', [saved.id]);
    return saved;
  },
});

export const removeEntityRelation = serverFunction({
  name: 'manage-entity-relation',
  method: 'DELETE',
  input: pair,
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, workspaceId, input: { from_entity_id: from, to_entity_id: to }, announce }) {
    const gone = await db.ids(sql`
      delete from entity_relations
      where workspace_id = ${workspaceId} and from_entity_id = ${from} and to_entity_id = ${to}
      returning id`);
    announce('entity_relations', 'DELETE', gone);
  },
});
