import type { SyncStats } from '../../src/records/outsideTools';
import type { Services } from '../services';
import type { Place } from './places';
import type { Tool, ToolSession } from './tool';

/** One round for one ClickUp workspace or Jira site. */
export interface Round {
  services: Services;
  workspaceId: string;
  tool: Tool;
  session: ToolSession;
  places: Place[];
  stats: SyncStats;
  /** The tasks here that it changed. */
  touched: Set<number>;
}
