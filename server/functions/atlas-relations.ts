/*
 * Lists, saves and removes the relations between entities of a workspace. Listing asks for the
 * right to read, saving and removing for the right to write. These last two answer to the same
 * name, manage-entity-relation, and are told apart by the method; both take the pair of ids and
 * announce the rows concerned before they answer.
 */
import { z } from 'zod';
import { relationTypes } from '../../src/records/atlas';
import { requireEntities } from '../atlas/entities';
import { listRelations, relationsBetween, removeRelations, saveRelation } from '../atlas/relations';
import { serverFunction, topLevel } from '../frame';
import { inWorkspace, itemId, itemIds } from '../input';
import { refuse } from '../refusal';
import { can } from '../rights';

const pair = inWorkspace.extend({ from_entity_id: itemId, to_entity_id: itemId });

export const getWorkspaceRelations = serverFunction({
  name: 'get-workspace-relations',
  method: 'GET',
  input: inWorkspace.extend({ ids: itemIds.optional() }),
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, workspaceId, input: { ids } }) => listRelations(db, workspaceId, { ids }),
});

export const getEntityRelations = serverFunction({
  name: 'get-entity-relations',
  method: 'GET',
  input: inWorkspace.extend({ entity_id: itemId }),
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, workspaceId, input }) =>
    listRelations(db, workspaceId, { entityId: input.entity_id }),
});

/** Answers the relation, and beside it every row that now stands between the two. */
export const saveEntityRelation = serverFunction({
  name: 'manage-entity-relation',
  input: pair.extend({
    relation_type: z.enum(relationTypes).default('hierarchy'),
    action: z.enum(['add', 'update_type']).default('add'),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, workspaceId, input, announce }) {
    const ends = { from: input.from_entity_id, to: input.to_entity_id };
    // Comes before the look-up, so the pair 7 and 7 gets this answer whether or not there is an
    // entity 7.
    if (ends.from === ends.to) refuse(400, 'Una etiqueta no se relaciona consigo misma.');
    await requireEntities(db, workspaceId, [ends.from, ends.to]);
    if (input.action === 'update_type') {
      // Saving alone would not tell a change from an addition, so a change of type first makes
      // sure that something stands between the two.
      const known = await relationsBetween(db, workspaceId, ends);
      if (known.length === 0) refuse(404, 'Esa relación ya no está.');
    }
    const saved = await saveRelation(db, workspaceId, ends, input.relation_type);
    const { relations, replaced } = saved;
    // Relations with id 12 and a replaced list of 9 go out as one announcement of [12, 9].
    const ids = [...relations.map(({ id }) => id), ...replaced];
    announce('entity_relations', input.action === 'add' ? 'INSERT' : 'UPDATE', ids);
    // data is simply the first row, so saveRelation has to put the relation just saved at the head
    // of its list.
    return topLevel({ data: relations[0], relations });
  },
});

export const removeEntityRelation = serverFunction({
  name: 'manage-entity-relation',
  method: 'DELETE',
  input: pair,
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, workspaceId, input: { from_entity_id: from, to_entity_id: to }, announce }) {
    // The removal is awaited before announce is called, since its result is the list to announce.
    announce('entity_relations', 'DELETE', await removeRelations(db, workspaceId, { from, to }));
    return topLevel({ relations: [] });
  },
});
