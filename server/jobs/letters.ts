import type { Job } from '../jobRunner';
import { sendLeftLetters } from '../mail/waiting';

export const letters: Job = {
  name: 'letters',
  minutes: 1,
  run: (services) => sendLeftLetters(services),
};
