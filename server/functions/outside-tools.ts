import { serverFunction } from '../frame';
import { inWorkspace } from '../input';
import { can } from '../rights';

/** What a round of matching with an outside tool did. */
const NOTHING = {
  ...{ pulled_new: 0, pulled_upd: 0, pushed_new: 0, pushed_upd: 0, conflicts: 0 },
  errors: [],
};

/** No workspace is connected to an outside tool yet: there is nothing to match. */
const syncWith = (tool: 'clickup' | 'jira') =>
  serverFunction({
    name: `${tool}-sync`,
    input: inWorkspace,
    right: ({ workspace_id }) => can('write', workspace_id),
    run: async () => ({ stats: NOTHING }),
  });

export const clickupSync = syncWith('clickup');
export const jiraSync = syncWith('jira');
