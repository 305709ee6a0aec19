import { z } from 'zod';
import { readEntityRow, requireEntities } from '../atlas/entities';
import { candidatesFor, hierarchyHints } from '../atlas/likeness';
import { suggestEntities } from '../atlas/suggest';
import { tidyingProposals } from '../atlas/tidying';
import { sql } from '../database/sql';
import { serverFunction } from '../frame';
import { inWorkspace, itemId, text } from '../input';
import { can } from '../rights';
import { idsOf, relatedEntities } from '../tasks/relations';

/** Whom and what an item may be about besides what it names already. */
export const suggestEntitiesFor = serverFunction({
  name: 'suggest-entities',
  input: inWorkspace.extend({
    title: text.default(''),
    related_entities: relatedEntities.nullish(),
    exclude_task_id: itemId.nullish(),
    limit: z.number().int().min(1).max(20).default(2),
  }),
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  async run({ db, workspaceId, input }) {
    const { title, related_entities: related, exclude_task_id: excluded, limit } = input;
    const relatedIds = await idsOf(db, workspaceId, related);
    const asked = { title, relatedIds, excludedTask: excluded ?? null, limit };
    return { suggestions: await suggestEntities(db, workspaceId, asked) };
  },
});

/** The confirmed entities that an unconfirmed one may be. */
export const shadowCandidates = serverFunction({
  name: 'candidatas-de-sombra',
  input: inWorkspace.extend({ id: itemId }),
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  run: async ({ db, workspaceId, input }) => ({
    candidatas: await candidatesFor(db, workspaceId, input.id),
  }),
});

export const suggestHierarchy = serverFunction({
  name: 'sugerir-jerarquia',
  method: 'GET',
  input: inWorkspace.extend({ entity_id: itemId }),
  right: ({ workspace_id }) => can('read', workspace_id),
  async run({ db, workspaceId, input }) {
    const { id } = await readEntityRow(db, workspaceId, input.entity_id);
    return { sugerencias: await hierarchyHints(db, workspaceId, id) };
  },
});

/** The pair isn't suggested again. */
export const dismissHierarchy = serverFunction({
  name: 'sugerir-jerarquia',
  input: inWorkspace.extend({
    accion: z.literal('descartar'),
    hijo_id: itemId,
    padre_id: itemId,
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, workspaceId, input: { hijo_id: child, padre_id: parent } }) {
    await requireEntities(db, workspaceId, [child, parent]);
    await db.run(sql`
      insert into dismissed_hierarchies (child_id, parent_id) values (${child}, ${parent})
      on conflict do nothing`);
    return { descartada: true };
  },
});

/** Proposes what would put the atlas in order. The page carries out what somebody agrees to. */
export const tidyAtlas = serverFunction({
  name: 'ordenar-atlas',
  input: inWorkspace,
  right: ({ workspace_id }) => can('write', workspace_id),
  transaction: false,
  run: async ({ db, workspaceId }) => ({ propuestas: await tidyingProposals(db, workspaceId) }),
});
