import { z } from 'zod';
import { noteDefinition } from '../../atlas/history';
import { sql } from '../../database/sql';
import { serverFunction } from '../../frame';
import { itemId } from '../../input';
import { requireStaying } from '../../moving/staying';
import { replacePerson } from '../../recaps/items/people';
import { canWithLeftover } from '../../recaps/items/rights';
import { canWith } from '../../rights';
import { changeTask } from '../../tasks/changes';
import { relatedEntities, replaceLinks } from '../../tasks/relations';

const finding = z.object({ finding_id: itemId });

/** Takes a decision or milestone out of its recap, and out of the history where it only stood for that recap. */
export const discardRecapFinding = serverFunction({
  name: 'discard-recap-finding',
  input: finding,
  right: ({ finding_id }) => canWithLeftover('recap_findings', finding_id),
  async run({ db, user, workspaceId, input: { finding_id: id }, announce }) {
    const own = await db.one<{ definition_id: number | null; task_id: number | null }>(sql`
      update recap_findings set discarded = true where id = ${id}
      returning case when relation is distinct from 'existe' then definition_id end as definition_id,
        case when relation is distinct from 'existe' then task_id end as task_id`);
    // The finding stays, so that it isn't found again.
    await db.run(sql`update recap_findings set definition_id = null where id = ${id}`);
    if (own.definition_id) {
      const acting = { workspaceId, userId: user.id };
      await noteDefinition(db, acting, 'definicion_descartada', own.definition_id);
      await db.run(sql`delete from definitions where id = ${own.definition_id}`);
    }
    const tasks = await db.ids(
      sql`update tasks set deleted_at = now() where id = ${own.task_id} returning id`,
    );
    announce('tasks', 'DELETE', tasks);
  },
});

/** Whose a decision or milestone is, and what it belongs to. Only the lists that are given change. */
export const relateRecapFinding = serverFunction({
  name: 'relate-recap-finding',
  input: finding.extend({ related_entities: relatedEntities }),
  right: ({ finding_id }) => canWithLeftover('recap_findings', finding_id),
  async run({ db, workspaceId, input, announce }) {
    const { definition_id, task_id } = await db.one<{
      definition_id: number | null;
      task_id: number | null;
    }>(sql`select definition_id, task_id from recap_findings where id = ${input.finding_id}`);
    const { related_entities: related } = input;
    if (definition_id) await replaceLinks(db, workspaceId, 'definition', definition_id, related);
    if (!task_id) return;
    await replaceLinks(db, workspaceId, 'task', task_id, related);
    announce('tasks', 'UPDATE', [task_id]);
  },
});

/** The milestone says that an open task is done. */
export const closeFindingTask = serverFunction({
  name: 'close-finding-task',
  input: finding,
  right: ({ finding_id }) => canWithLeftover('recap_findings', finding_id),
  async run({ db, workspaceId, input, announce }) {
    const tasks = await db.ids(sql`
      select task_id as id from recap_findings where id = ${input.finding_id} and task_id is not null`);
    for (const id of tasks) await changeTask(db, workspaceId, id, { status: 'completed' });
    announce('tasks', 'UPDATE', tasks);
  },
});

/** Two people of a recap were one: whatever it says of the first, it says of the second. */
export const replaceRecapPerson = serverFunction({
  name: 'replace-recap-person',
  input: z.object({ meeting_id: itemId, sacar_id: itemId, queda_id: itemId }),
  right: ({ meeting_id }) => canWith('write', 'meetings', meeting_id),
  async run({ db, workspaceId, input, announce }) {
    const { meeting_id: id, sacar_id: from, queda_id: to } = input;
    await requireStaying(db, 'meetings', id, workspaceId);
    const tasks = await replacePerson(db, workspaceId, id, from, to);
    announce('meetings', 'UPDATE', [id]);
    announce('tasks', 'UPDATE', tasks);
  },
});
