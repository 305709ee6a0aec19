import type { Job } from '../jobRunner';
import { takeUpLeftWork } from '../recaps/work';

/** Ends the summaries that a server was writing when it stopped. */
export const recapWork: Job = {
  name: 'recap-work',
  minutes: 0.5,
  run: (services, _round, stopping) => takeUpLeftWork(services, stopping),
};
