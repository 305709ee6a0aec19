/*
 * Declares the calls with which a recap's leftovers are read, counted, confirmed, discarded, taken
 * back and related to people, organizations and projects. Each one names the right it asks for and
 * leaves the work to the recap modules. The calls that change something settle which proposal and
 * task are meant, make the change, and then announce the task, if there is one, and the recaps it
 * shows in. Notices to people newly tied to a task are handed to `afterCommit`.
 */
import { z } from 'zod';
import { sql } from '../../database/sql';
import { serverFunction, type WorkspaceCall } from '../../frame';
import { inWorkspace, itemId } from '../../input';
import { acceptItem, discardItem, unacceptItem } from '../../recaps/items/decide';
import { changeEntities, type Target } from '../../recaps/items/entities';
import { countsOf, leftoversOf } from '../../recaps/items/list';
import { canWithLeftover } from '../../recaps/items/rights';
import { allows, can, canWith, roleIn } from '../../rights';
import { canOpen } from '../../sharing/rights';
import { newlyTied, tiedTo } from '../../tasks/notices';

/** Everything that a recap left behind: proposals, tasks, decisions, milestones, people who may be one. */
export const getRecapLeftovers = serverFunction({
  name: 'get-recap-leftovers',
  method: 'GET',
  input: z.object({ meeting_id: itemId }),
  right: ({ meeting_id }) => canOpen('read', 'meetings', meeting_id),
  // Reading is also open to people who are not in the workspace, so the list is told two things
  // apart: whether this user may edit the recap, and whether they have a role in the workspace at
  // all.
  async run({ db, user, workspaceId, input: { meeting_id: id } }) {
    const canEdit = await allows(canWith('write', 'meetings', id), { db, userId: user.id });
    const isMember = (await roleIn(db, user.id, workspaceId)) !== null;
    return leftoversOf(db, id, { canEdit, isMember });
  },
});

export const getActionItemCounts = serverFunction({
  name: 'get-action-item-counts',
  method: 'GET',
  input: inWorkspace,
  right: ({ workspace_id }) => can('read', workspace_id),
  run: ({ db, workspaceId }) => countsOf(db, workspaceId),
});

const proposal = z.object({ actionable_id: itemId });

/** Makes a task of a proposal. With `hecho` it was already done, and goes down in the history. */
export const acceptActionItem = serverFunction({
  name: 'accept-action-item',
  input: proposal.extend({ hecho: z.boolean().default(false) }),
  right: ({ actionable_id }) => canWithLeftover('action_items', actionable_id),
  async run(call) {
    const { db, services, user, workspaceId, input } = call;
    const acting = { workspaceId, userId: user.id };
    const taskId = await acceptItem(db, acting, input.actionable_id, input.hecho);
    // `newlyTied` is awaited here, inside the call, and only what it returns waits for the commit.
    // No earlier ties are passed, unlike when relations change.
    call.afterCommit(await newlyTied(db, services, user.id, taskId));
    await announceItem(call, { itemId: input.actionable_id, taskId });
    return { task_id: taskId };
  },
});

export const discardActionItem = serverFunction({
  name: 'discard-action-item',
  input: proposal,
  right: ({ actionable_id }) => canWithLeftover('action_items', actionable_id),
  async run(call) {
    const target = await targetOf(call);
    await discardItem(call.db, call.input.actionable_id);
    await announceItem(call, target);
  },
});

/** A proposal, or a task that the recap has without one. */
const row = z.object({ actionable_id: itemId.nullish(), task_id: itemId.nullish() });
type Row = z.infer<typeof row>;

/**
 * With both ids the proposal decides, and `targetOf` chooses the same way, so the right is asked
 * for the very thing that gets changed. A task id sent along with a proposal plays no part in
 * either.
 */
const canWithRow = ({ actionable_id, task_id }: Row) =>
  actionable_id
    ? canWithLeftover('action_items', actionable_id)
    : canWith('write', 'tasks', task_id ?? 0);

export const unacceptActionItem = serverFunction({
  name: 'unaccept-action-item',
  input: row,
  right: canWithRow,
  async run(call) {
    // Has to come before the change: `targetOf` finds the task only while the proposal is
    // accepted, and afterwards the task would go unannounced.
    const target = await targetOf(call);
    await unacceptItem(call.db, target);
    await announceItem(call, target);
  },
});

/** Whose it is and what it belongs to: the main one of a kind, those besides it, or projects in and out. */
export const relateActionItem = serverFunction({
  name: 'relate-action-item',
  input: row.extend({
    tipo: z.enum(['person', 'organization', 'project']),
    principal: itemId.nullable().optional(),
    extras: z.array(itemId).max(100).optional(),
    sacar: z.array(itemId).max(100).default([]),
    sumar: z.array(itemId).max(100).default([]),
  }),
  right: canWithRow,
  async run(call) {
    const { db, services, user, workspaceId, input } = call;
    const { tipo, principal, extras, sacar, sumar } = input;
    const target = await targetOf(call);
    // Taken before the change, so that those who were already tied can be told from the new ones.
    const before = target.taskId ? await tiedTo(db, target.taskId) : [];
    // The first of the list is the main one. From [7, 8], `sacar: [7]` gives [8], and 8 becomes
    // the main one; `principal: 9` gives [9, 8], since 9 takes the place of 7.
    await changeEntities(db, workspaceId, target, tipo, ([main, ...others]) => {
      // Left out, `principal` keeps the main one; null removes it, and the next in the list moves
      // up.
      const first = principal === undefined ? main : principal;
      const all = [...(first ? [first] : []), ...(extras ?? others)];
      // What is in `sumar` is added after the filter, so an id that is in both lists stays, at the
      // end.
      return [...all.filter((id) => !sacar.includes(id)), ...sumar];
    });
    // A proposal that is not a task yet sends no notices.
    if (target.taskId) {
      call.afterCommit(await newlyTied(db, services, user.id, target.taskId, before));
    }
    await announceItem(call, target);
  },
});

/** The task counts where the proposal was confirmed; which one it is, the proposal knows best. */
async function targetOf({ db, input }: WorkspaceCall<Row>): Promise<Target> {
  const { actionable_id: id, task_id } = input;
  // Without a proposal the row is a task alone, and its id is taken as it came.
  if (!id) return { itemId: null, taskId: task_id ?? null };
  // `accepted` matters: a proposal that was taken back counts as having no task, so changes go to
  // the proposal.
  const item = await db.maybe<{ task_id: number | null }>(
    sql`select task_id from action_items where id = ${id} and accepted`,
  );
  return { itemId: id, taskId: item?.task_id ?? null };
}

async function announceItem(
  { db, announce }: Pick<WorkspaceCall<unknown>, 'db' | 'announce'>,
  { itemId: id, taskId }: Target,
): Promise<void> {
  if (taskId) announce('tasks', 'UPDATE', [taskId]);
  // A null id matches no row in SQL, so each half of the query may be empty, and `union` names a
  // recap once when both halves lead to it. The task's own recap is looked up because a row may
  // come without a proposal.
  announce(
    'meetings',
    'UPDATE',
    await db.ids(sql`
      select meeting_id as id from action_items where id = ${id}
      union select source_meeting_id from tasks where id = ${taskId} and source_meeting_id is not null`),
  );
}
