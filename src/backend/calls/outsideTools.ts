import { callForData, type Token } from './request';

/** What matching the tasks with an outside tool did: here and there, new ones and changed ones. */
export type SyncStats = {
  pulled_new: number;
  pulled_upd: number;
  pushed_new: number;
  pushed_upd: number;
  conflicts: number;
  /** One for each change that didn't get through. */
  errors: string[];
};

const syncWith =
  (name: string) =>
  (workspaceId: string, token?: Token, options: { catalogo?: boolean } = {}) =>
    callForData<{ stats: SyncStats }>(name, { workspace_id: workspaceId, ...options }, token);

export const sincronizarClickUp = syncWith('clickup-sync');

/** `catalogo` also reads the projects of the site anew, with their statuses. */
export const sincronizarJira = syncWith('jira-sync');
