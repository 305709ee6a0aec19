export { askForSummary } from './handOver';
export {
  clearSummaryJob,
  getSummaryJob,
  resumeSummaryJob,
  type SummaryJob,
  startSummaryJob,
  takeSummary,
  trackServerSummary,
} from './jobs';
export { useSummaryJob } from './useSummaryJob';
