import type { Job } from '../jobRunner';
import { showHiddenSummaries } from '../recaps/hiddenSummaries';

/** Puts summaries into their recaps where whoever asked for them has left. */
export const hiddenSummaries: Job = {
  name: 'shown summaries',
  minutes: 1,
  run: showHiddenSummaries,
};
