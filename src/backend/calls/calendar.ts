import { callServerFunction } from '../caller';
import type { Token } from './request';

/** Fetches what has changed in the calendars that are connected to the workspace. */
export const syncCalendars = (workspaceId: string, token?: Token) =>
  callServerFunction('calendar-sync', { workspace_id: workspaceId }, token);
