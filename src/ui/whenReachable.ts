import { isChunkLoadError, serverAnswers } from './reload';

const BETWEEN_ATTEMPTS_MS = 2_000;
/** For so long after an answer the server counts as there. The page itself was one. */
const ANSWER_LASTS_MS = 1_000;

let answeredAt = 0;

/** What can't be fetched without a network, or while the server restarts, comes by itself after that. */
export async function whenReachable<Loaded>(
  load: () => Promise<Loaded>,
  isFetchFailure = isChunkLoadError,
): Promise<Loaded> {
  // Firefox never asks again for a module that failed once: the first attempt has to succeed there.
  if (/Firefox\//.test(navigator.userAgent)) while (!(await isReachable())) await aMoment();
  // The server may have come back between the failure and the question.
  for (let answers = 0; ; ) {
    try {
      return await load();
    } catch (error) {
      if (!isFetchFailure(error)) throw error;
      if (!navigator.onLine || !(await serverAnswers())) await aMoment();
      else if (++answers === 2) throw error;
    }
  }
}

async function isReachable(): Promise<boolean> {
  if (!navigator.onLine) return false;
  if (performance.now() - answeredAt < ANSWER_LASTS_MS) return true;
  const isThere = await serverAnswers();
  if (isThere) answeredAt = performance.now();
  return isThere;
}

const aMoment = () =>
  new Promise((resolve) => {
    if (navigator.onLine) setTimeout(resolve, BETWEEN_ATTEMPTS_MS);
    else window.addEventListener('online', resolve, { once: true });
  });
