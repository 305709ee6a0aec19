import { isChunkLoadError, serverAnswers } from './reload';

const BETWEEN_ATTEMPTS_MS = 2_000;

/** What can't be fetched without a network, or while the server restarts, comes by itself after that. */
export async function whenReachable<Loaded>(
  load: () => Promise<Loaded>,
  isFetchFailure = isChunkLoadError,
): Promise<Loaded> {
  // The server may have come back between the failure and the question.
  for (let answers = 0; ; ) {
    try {
      return await load();
    } catch (error) {
      if (!isFetchFailure(error)) throw error;
      if (!navigator.onLine) {
        await new Promise((resolve) => window.addEventListener('online', resolve, { once: true }));
      } else if (!(await serverAnswers())) {
        await new Promise((resolve) => setTimeout(resolve, BETWEEN_ATTEMPTS_MS));
      } else if (++answers === 2) {
        throw error;
      }
    }
  }
}
