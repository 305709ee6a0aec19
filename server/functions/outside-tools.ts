/*
 * Offers the functions that clients call to sync with ClickUp or Jira, to see how a workspace or
 * person is connected, and to change that. Each validates its input, settles the right to act, and
 * hands the work to the modules under `tools`. Requests that carry a workspace are judged by it,
 * those about a connection or a place are first traced back to their workspace, and those about
 * the caller alone need none. Changes to connections are announced only after the commit.
 */
import { z } from 'zod';
import type { EstadoDeTarea } from '../../src/records/task';
import { CAMPOS_DE_ESTADO } from '../../src/records/task';
import { HERRAMIENTAS } from '../../src/records/taskReadOnly';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { announceChange, serverFunction } from '../frame';
import { inWorkspace, itemId } from '../input';
import { refuse } from '../refusal';
import { can, type Right } from '../rights';
import { accountsOf, changePlace, removeSite, toggleDefault } from '../tools/accounts';
import { ToolError } from '../tools/ask';
import { beginConnection } from '../tools/connecting';
import { TOOLS } from '../tools/grants';
import { matchTasks } from '../tools/match';

const syncWith = (tool: 'clickup' | 'jira') =>
  serverFunction({
    name: `${tool}-sync`,
    input: inWorkspace.extend({
      catalogo: z.boolean().default(false),
      /** Only the lists or projects that these tasks are about. */
      tareas: z.array(itemId).max(500).optional(),
    }),
    right: ({ workspace_id }) => can('write', workspace_id),
    transaction: false,
    // The round runs without a surrounding transaction, so a refusal at the end doesn't undo what
    // it has already stored. A round cut short at its third page keeps the tasks of the first two.
    async run({ services, workspaceId, input: { catalogo: catalogue, tareas: taskIds } }) {
      try {
        return { stats: await matchTasks(services, workspaceId, tool, { catalogue, taskIds }) };
      } catch (error) {
        // Only troubles with the tool become refusals. Any other error is passed on unchanged, so
        // a mistake in the program isn't shown as an outside failure.
        if (!(error instanceof ToolError)) throw error;
        // `ocupada` means that trying again later may help, hence 503. Every other trouble gets
        // 409.
        return refuse(error.trouble === 'ocupada' ? 503 : 409, error.message);
      }
    },
  });

export const clickupSync = syncWith('clickup');
export const jiraSync = syncWith('jira');

const herramienta = z.enum(HERRAMIENTAS);
/**
 * For requests that concern the caller alone. It looks at no workspace, so the code behind it has
 * to limit itself by the user's id.
 */
const own: Right = async () => '';

/** How a workspace, or the caller, is connected to an outside tool. */
export const getTools = serverFunction({
  name: 'get-tools',
  method: 'GET',
  input: z.discriminatedUnion('action', [
    inWorkspace.extend({ action: z.literal('accounts'), herramienta }),
    z.object({ action: z.enum(['configured', 'identity']), herramienta }),
  ]),
  right: (input) => ('workspace_id' in input ? can('read', input.workspace_id) : own),
  async run({ db, services, user, workspaceId, input: { action, herramienta: tool } }) {
    if (action === 'accounts') return { accounts: await accountsOf(db, workspaceId, tool) };
    // Tells whether the settings hold a client for this tool, which says nothing about anybody
    // being connected.
    if (action === 'configured') {
      return { configured: TOOLS[tool].client(services.settings) !== null };
    }
    // A row without a workspace is the person's own grant. Without that condition, one given for a
    // workspace could be mistaken for it.
    const grant = await db.maybe<{ failure: string | null }>(sql`
      select failure from tool_grants
      where user_id = ${user.id} and tool = ${tool} and workspace_id is null`);
    // Without a row both are false, because `undefined` isn't `null`. A null failure means
    // connected, and a failure text means lapsed.
    return { conectada: grant?.failure === null, caida: Boolean(grant?.failure) };
  },
});

/**
 * `Object.keys` is typed as plain strings, so the cast restores the names that the status map is
 * checked against.
 */
const estados = Object.keys(CAMPOS_DE_ESTADO) as EstadoDeTarea[];
const place = { place_id: itemId };

export const manageTools = serverFunction({
  name: 'manage-tools',
  input: z.discriminatedUnion('action', [
    inWorkspace.extend({ action: z.literal('connect'), herramienta }),
    z.object({ action: z.literal('connect_self'), herramienta }),
    z.object({ action: z.literal('disconnect'), account_id: itemId }),
    z.object({
      action: z.literal('change_place'),
      ...place,
      sync_enabled: z.boolean().optional(),
      sync_direction: z.enum(['both', 'in']).optional(),
      scope: z.enum(['all', 'mine']).optional(),
      status_map: z.record(z.string().max(200), z.enum(estados)).optional(),
    }),
    z.object({ action: z.literal('toggle_default'), ...place }),
  ]),
  right(input) {
    if ('workspace_id' in input) return can('write', input.workspace_id);
    if (input.action === 'connect_self') return own;
    // Account ids are site ids already, while a place has to be traced to its site. An unknown
    // place gives null, which equals no id, and so ends in the 404 of `workspaceOf`.
    const site =
      'account_id' in input
        ? sql`${input.account_id}`
        : sql`(select site_id from tool_places where id = ${input.place_id})`;
    // The lookup has to come before the check, since the input doesn't say which workspace is
    // concerned.
    return async (asked) => can('write', await workspaceOf(asked.db, site))(asked);
  },
  async run({ db, services, user, workspaceId, input, afterCommit }) {
    // Waits for the commit, because whoever reloads on hearing of the change would otherwise still
    // read the old rows.
    const tellSites = () =>
      afterCommit(() => announceChange(services, workspaceId, 'tool_sites', 'UPDATE', null));
    switch (input.action) {
      case 'connect':
      case 'connect_self':
        return beginConnection(services, {
          tool: input.herramienta,
          userId: user.id,
          workspaceId: input.action === 'connect' ? workspaceId : null,
        });
      case 'disconnect':
        await removeSite(db, input.account_id);
        // Tasks are announced too, since they lose their outside marks and can be edited again.
        afterCommit(() => announceChange(services, workspaceId, 'tasks', 'UPDATE', null));
        tellSites();
        return;
      case 'change_place': {
        // Takes the action and the id out, so that `changes` holds only settings that can be
        // stored.
        const { action: _, place_id, ...changes } = input;
        await changePlace(db, place_id, changes);
        tellSites();
        return;
      }
      case 'toggle_default':
        await toggleDefault(db, workspaceId, input.place_id);
        tellSites();
        return;
    }
  },
});

async function workspaceOf(db: Database, site: ReturnType<typeof sql>): Promise<string> {
  const found = await db.maybe<{ workspace_id: string }>(sql`
    select workspace_id from tool_sites where id = ${site}`);
  // `refuse` doesn't return, so callers can count on having a workspace id.
  return found?.workspace_id ?? refuse(404, 'Esa conexión ya no existe.');
}
