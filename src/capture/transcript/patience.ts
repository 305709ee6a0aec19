import { classifyFailure, type Failure, PATIENCE } from './failures';

/** Shows the one message of the recorder, for some time or until another one comes. */
export type Say = (message: string, clearMs?: number) => void;

/** Waits after a failure, and says why. */
export function createPatience(say: Say) {
  let wake: (() => void) | null = null;
  /** The message stays until things are well again. */
  let isLasting = false;
  return {
    wait(failure: Exclude<Failure, 'final'>, error: unknown): Promise<void> {
      const { retryMs, clearMs, isStrict, message } = PATIENCE[failure];
      say(message(error), clearMs);
      isLasting = clearMs === undefined;
      return new Promise((resolve) => {
        const done = () => {
          clearTimeout(timer);
          wake = null;
          resolve();
        };
        const timer = setTimeout(done, retryMs);
        wake = isStrict ? null : done;
      });
    },
    recovered(): void {
      if (isLasting) say('');
      isLasting = false;
    },
    /** There is a reason to try again now. */
    hurry(): void {
      wake?.();
    },
  };
}

export type Patience = ReturnType<typeof createPatience>;

/** Until it works, or until it can't get better. */
export async function persist<Result>(
  action: () => Promise<Result>,
  patience: Patience,
): Promise<Result> {
  for (;;) {
    try {
      const result = await action();
      patience.recovered();
      return result;
    } catch (error) {
      const failure = classifyFailure(error);
      if (failure === 'final') throw error;
      await patience.wait(failure, error);
    }
  }
}
