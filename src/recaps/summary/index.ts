export { askForSummary, takeAskedSummary } from './handOver';
export {
  clearSummaryJob,
  getSummaryJob,
  resumeSummaryJob,
  type SummaryJob,
  type SummaryStart,
  startSummaryJob,
  takeSummary,
  trackServerSummary,
} from './jobs';
export { useSummaryJob } from './useSummaryJob';
