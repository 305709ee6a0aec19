import type { SyncStats } from '../../records/outsideTools';
import { callForData, type Token } from './request';

const syncWith =
  (name: string) =>
  (workspaceId: string, token?: Token, options: { catalogo?: boolean } = {}) =>
    callForData<{ stats: SyncStats }>(name, { workspace_id: workspaceId, ...options }, token);

export const sincronizarClickUp = syncWith('clickup-sync');

/** `catalogo` also reads the projects of the site anew, with their statuses. */
export const sincronizarJira = syncWith('jira-sync');
