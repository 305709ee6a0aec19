import { sql } from '../database/sql';
import { serverFunction } from '../frame';
import { flag, inWorkspace } from '../input';
import { panelReading, projectPanel } from '../projects/panel';
import { can } from '../rights';

/** The projects of a workspace with what goes on in them; with `lectura` also what the recaps say of their tasks. */
export const panelProyectos = serverFunction({
  name: 'panel-proyectos',
  input: inWorkspace.extend({ lectura: flag.default(false) }),
  right: ({ workspace_id }) => can('read', workspace_id),
  transaction: false,
  async run({ db, user, workspaceId, input }) {
    const { today } = await db.one<{ today: string }>(sql`
      select coalesce(today_in((select timezone from profiles where user_id = ${user.id})), current_date) as today`);
    const panel = await projectPanel(db, workspaceId, today);
    return input.lectura ? { panel, lectura: await panelReading(db, workspaceId) } : panel;
  },
});
