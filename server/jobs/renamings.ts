import { takeUpLeftRenamings } from '../atlas/renamings';
import type { Job } from '../jobRunner';

/** Writes new names over the past where a server stopped in the middle of it. */
export const renamings: Job = {
  name: 'renamings',
  minutes: 0.5,
  run: (services, _round, stopping) => takeUpLeftRenamings(services, stopping),
};
