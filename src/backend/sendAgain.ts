import { SENT_AGAIN_DAYS } from '../records/sentAgain';
import { callServerFunction } from './caller';
import { isKnownId, learnId, withIdsNow } from './madeHere';
import type { SentRequest } from './sentRequest';
import { untilAnswered } from './untilAnswered';

const LONGEST_MS = SENT_AGAIN_DAYS * 24 * 60 * 60 * 1000;

/** The server would do it a second time. */
export class TooOld extends Error {}

/**
 * Sends what a page that is gone had no answer to, and before it what makes the things that it names. The server
 * answers again what it has done already.
 */
export async function sendAgain(request: SentRequest): Promise<void> {
  const { name, body, method, at, makes, after = [] } = request;
  if (makes && isKnownId(makes)) return;
  if (Date.now() - at > LONGEST_MS) throw new TooOld();
  for (const maker of after) await sendAgain(maker);
  const reply = await untilAnswered(() =>
    callServerFunction(name, withIdsNow(body) as never, null, method),
  );
  if (makes) learnId(makes, reply);
}
