export interface Repeated {
  /** Resolves when a task that is running has ended. */
  stop(): Promise<void>;
}

/** Does something again and again, with a pause before each time. A failure is logged and tried again. */
export function repeat(
  label: string,
  pause: number,
  task: (isStopped: () => boolean) => Promise<unknown>,
): Repeated {
  let timer: NodeJS.Timeout;
  let running: Promise<void> = Promise.resolve();
  let stopped = false;

  async function run(): Promise<void> {
    await task(() => stopped).catch((error) => console.error(`[${label}]`, error));
    if (!stopped) wait();
  }
  function wait(): void {
    timer = setTimeout(() => {
      running = run();
    }, pause);
    timer.unref();
  }

  wait();
  return {
    stop() {
      stopped = true;
      clearTimeout(timer);
      return running;
    },
  };
}
