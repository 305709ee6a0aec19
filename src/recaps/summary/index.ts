export { askForSummary, takeAskedSummary } from './handOver';
export {
  clearSummaryJob,
  getSummaryJob,
  type SummaryJob,
  type SummaryStart,
  startSummaryJob,
  takeSummary,
  trackServerSummary,
} from './jobs';
export { useSummaryJob } from './useSummaryJob';
