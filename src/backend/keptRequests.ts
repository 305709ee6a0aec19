import { newUuid } from '../platform/uuid';
import { saysSignedOut } from './caller';
import type { FunctionName, Method } from './contract';
import { makersOf, withIdsNow } from './madeHere';
import type { SentRequest } from './sentRequest';
import { DraftPlace, presentPerson } from './typedText/drafts';
import { showPage } from './typedText/pages';

/** Among what the device keeps of a person's texts. */
export const KEPT_REQUEST = 'request';

/** Most are answered sooner. */
const KEEP_AFTER_MS = 400;

const unanswered = new Set<ReturnType<typeof keeping>>();

/**
 * Keeps a change on the device as long as nobody knows whether the server has it: a page that dies meanwhile
 * leaves it to the next one.
 */
export async function keptUntilAnswered<Reply>(
  request: SentRequest,
  send: () => Promise<Reply>,
): Promise<Reply> {
  const kept = keeping(() => request);
  kept.soon();
  try {
    const reply = await send();
    kept.forget();
    return reply;
  } catch (error) {
    if (saysSignedOut(error)) kept.leave();
    else kept.forget();
    throw error;
  }
}

/** Nothing of the person who signs out may stay on the device. */
export function forgetUnanswered(): void {
  for (const kept of unanswered) kept.forget();
}

/**
 * What the next page asks for where this one dies before it could itself. It may name what is being made here. `soon`
 * says that `read` tells something else by now.
 */
export function leaveToNextPage(name: FunctionName, method: Method, read: () => object) {
  const [request_id, at] = [newUuid(), nextMoment()];
  return keeping(() => {
    const body = withIdsNow({ ...read(), request_id });
    return { name, body, method, turn: undefined, at, after: makersOf(body) };
  });
}

function keeping(read: () => SentRequest) {
  const place = new DraftPlace<SentRequest | null>(presentPerson(), KEPT_REQUEST);
  const draft = () => ({ value: read(), base: null });
  let timer: ReturnType<typeof setTimeout> | undefined;
  const end = () => {
    clearTimeout(timer);
    return unanswered.delete(kept);
  };
  const kept = {
    now: () => void place.keepNow(draft()),
    soon() {
      timer ??= setTimeout(() => {
        timer = undefined;
        showPage();
        void place.keep(draft());
      }, KEEP_AFTER_MS);
    },
    forget() {
      end();
      place.forget();
    },
    /** For its person, whose session has ended by itself. */
    leave() {
      if (end()) place.keepNow(draft(), '');
    },
  };
  watchThePage();
  if (isGoing) kept.now();
  unanswered.add(kept);
  return kept;
}

let isWatching = false;
let isGoing = false;

/** What is still unanswered when the page goes, and what is asked for then, is kept at once. */
export function watchThePage(): void {
  if (isWatching) return;
  isWatching = true;
  const onHide = () => {
    isGoing = true;
    for (const kept of unanswered) kept.now();
  };
  // Before those who save something then.
  window.addEventListener('pagehide', onHide, true);
  window.addEventListener('pageshow', () => {
    isGoing = false;
  });
}

let last = 0;

/** Now, but never the same twice. */
export function nextMoment(): number {
  last = Math.max(last + 0.001, Date.now());
  return last;
}
