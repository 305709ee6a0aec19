import { isRefusal, saysSignedOut } from './caller';
import { KEPT_REQUEST, watchThePage } from './keptRequests';
import { sendAgain, TooOld } from './sendAgain';
import type { SentRequest } from './sentRequest';
import { enSuTurno } from './turns';
import { forgetDraft, type LeftDraft } from './typedText/drafts';
import { leaveAgain, takeLeft } from './typedText/open';

/**
 * Sends what pages that are gone had no answer to, in its order: the server knows what it has done already.
 * What is changed here meanwhile waits for its turn. Answers how many there were, and how many came to nothing.
 */
export async function sendLeftRequests(): Promise<{ left: number; lost: number }> {
  watchThePage();
  const drafts = await takeLeft(KEPT_REQUEST);
  drafts.sort((one, other) => requestOf(one).at - requestOf(other).at);
  let lost = 0;
  let before: Promise<unknown> = Promise.resolve();
  for (const draft of drafts) {
    const earlier = before;
    before = enSuTurno(requestOf(draft).turn ?? draft.id, async () => {
      await earlier;
      try {
        if (!(await isDone(requestOf(draft)))) lost += 1;
        await forgetDraft(draft.id);
      } catch {
        // Its person may be back later.
        leaveAgain(draft);
      }
    });
  }
  await before;
  return { left: drafts.length, lost };
}

const requestOf = ({ value }: LeftDraft) => value as SentRequest;

async function isDone(request: SentRequest): Promise<boolean> {
  try {
    await sendAgain(request);
    return true;
  } catch (error) {
    if (error instanceof TooOld) return false;
    // Of an ended session its person hears at once, and signs in again.
    if (!isRefusal(error) || saysSignedOut(error)) throw error;
    // What is gone needs no deleting.
    return request.method === 'DELETE' && error.status === 404;
  }
}
