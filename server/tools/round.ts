import type { SyncStats } from '../../src/records/outsideTools';
import type { Services } from '../services';
import { ToolError } from './ask';
import type { Place } from './place';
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
  /** How often the tool has failed. */
  faults: number;
}

export const noStats = (): SyncStats => ({
  pulled_new: 0,
  pulled_upd: 0,
  pushed_new: 0,
  pushed_upd: 0,
  conflicts: 0,
  errors: [],
});

const MOST_FAULTS = 3;

/**
 * Whether a failure is about one task or list alone, so that the others can go on. A tool that fails again and
 * again is left in peace.
 */
export function isAboutOne(round: Round, error: unknown): error is ToolError {
  if (!(error instanceof ToolError) || error.trouble === 'caida') return false;
  if (error.trouble !== 'ocupada') return true;
  round.faults += 1;
  return error.isLost && !error.details.until && round.faults < MOST_FAULTS;
}
