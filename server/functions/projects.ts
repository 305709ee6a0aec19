import { z } from 'zod';
import { sql } from '../database/sql';
import { serverFunction } from '../frame';
import { flag, inWorkspace, itemId, text } from '../input';
import { zoneOf } from '../localTime';
import { panelReading, projectPanel } from '../projects/panel';
import { saveWatchlist } from '../projects/watchlists';
import { can } from '../rights';

/** The projects of a workspace with what goes on in them; with `lectura` also what the recaps say of their tasks. */
export const panelProyectos = serverFunction({
  name: 'panel-proyectos',
  input: inWorkspace.extend({ lectura: flag.default(false) }),
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  async run({ db, user, workspaceId, input }) {
    const panel = await projectPanel(db, {
      workspaceId,
      userId: user.id,
      zone: await zoneOf(db, user.id),
    });
    return input.lectura ? { panel, lectura: await panelReading(db, workspaceId) } : panel;
  },
});

const watchlist = z.object({
  name: text.pipe(z.string().trim().min(1).max(200)),
  objective: text.pipe(z.string().trim().max(500)).default(''),
  entity_ids: z.array(itemId).min(1).max(100),
});

export const saveWatchlistOfProjects = serverFunction({
  name: 'save-watchlist',
  input: inWorkspace.extend({
    ...watchlist.shape,
    id: itemId.optional(),
    /** As it was when somebody began to change it. */
    base: watchlist.optional(),
  }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, user, workspaceId, input, announce }) {
    const id = await saveWatchlist(db, { workspaceId, userId: user.id }, input);
    // Whoever has the project panel open reads it anew with its entities.
    announce('knowledge_entities', 'UPDATE', input.entity_ids);
    return { id };
  },
});

/** What it was made of stays. */
export const deleteWatchlist = serverFunction({
  name: 'delete-watchlist',
  input: inWorkspace.extend({ id: itemId }),
  right: ({ workspace_id }) => can('write', workspace_id),
  async run({ db, workspaceId, input: { id }, announce }) {
    const members = await db.ids(
      sql`select entity_id as id from watchlist_entities where watchlist_id = ${id}`,
    );
    const deleted = await db.run(
      sql`delete from watchlists where id = ${id} and workspace_id = ${workspaceId}`,
    );
    if (deleted > 0) announce('knowledge_entities', 'UPDATE', members);
  },
});
