import { setTimeout as wait } from 'node:timers/promises';

const PAUSE = 5_000;
/** Where a token is wrong or a service can't be reached, nothing changes soon. */
const LONGEST_PAUSE = 300_000;

/** Does something again and again until it says that it is done, with longer and longer pauses where it fails. */
export async function untilDone(
  label: string,
  stopping: AbortSignal,
  work: () => Promise<boolean>,
): Promise<void> {
  let pause = PAUSE;
  while (!stopping.aborted) {
    try {
      if (await work()) return;
      pause = PAUSE;
    } catch (error) {
      if (stopping.aborted) return;
      logFailure(label, error);
      await wait(pause, undefined, { signal: stopping }).catch(() => {});
      pause = Math.min(pause * 2, LONGEST_PAUSE);
    }
  }
}

export const logFailure = (label: string, error: unknown) =>
  console.error(`[${label}]`, error instanceof Error ? error.message : error);
