import { getWorkingLog } from '../../backend/calls/reports';
import type { List } from '../../backend/lists';
import type { ScreenTask } from '../../records/task';

const MOST = 300;

/** The tasks of a workspace that were closed last. */
export const CLOSED_TASKS: List<ScreenTask> = {
  name: 'closed tasks',
  async read(workspaceId, token) {
    const { data } = await getWorkingLog(workspaceId, token, MOST);
    return (data?.items ?? []).map((task) => ({ ...task, hecha: true }));
  },
  event: 'tasks:updated',
};
