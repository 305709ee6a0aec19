import { isoDay } from '../../records/days';
import type { Task } from '../../records/task';
import type { ServerReply } from '../caller';
import { retryingFetch, type Token } from './request';

export type TaskFilters = {
  status?: string;
  urgency?: string;
  sourceType?: string;
  limit?: number;
  offset?: number;
  sortBy?: string;
  sortOrder?: 'asc' | 'desc';
};

export type TaskLists = { tasks?: { byUrgency?: Record<string, Task[]>; flat?: Task[] } };

export function getTasks(workspaceId: string, filters: TaskFilters = {}, token?: Token) {
  const given = Object.fromEntries(Object.entries(filters).filter(([, value]) => value));
  const fields = { workspace_id: workspaceId, local_date: isoDay(), ...given };
  return retryingFetch<ServerReply<TaskLists>>('get-tasks', fields, token);
}
