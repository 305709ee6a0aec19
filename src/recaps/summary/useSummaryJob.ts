import { useSyncExternalStore } from 'react';
import type { RowId } from '../../backend/events';
import { getSummaryJob, runningSummaryJob, type SummaryJob, subscribeSummaryJobs } from './jobs';

/** The summary that is being made of a recap, and whether another one's keeps it waiting. */
export function useSummaryJob(recapId: RowId | null | undefined): {
  resumen: SummaryJob | null;
  otroResumiendose: boolean;
} {
  const resumen = useSyncExternalStore(subscribeSummaryJobs, () => getSummaryJob(recapId));
  const running = useSyncExternalStore(subscribeSummaryJobs, runningSummaryJob);
  return { resumen, otroResumiendose: running !== null && running !== String(recapId) };
}
