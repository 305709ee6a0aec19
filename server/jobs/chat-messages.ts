import { answerLeft } from '../chat/hear';
import type { Job } from '../jobRunner';

/** Answers what people wrote to the bots when a server stopped. */
export const chatMessages: Job = {
  name: 'chat-messages',
  minutes: 0.5,
  run: (services, _round, stopping) => answerLeft(services, stopping),
};
