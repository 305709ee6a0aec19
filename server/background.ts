/** Work that goes on after whoever asked for it has left, and that a stopping server waits for. */
export interface Background {
  /** A failure is logged: nobody waits for it. */
  run(label: string, work: (stopping: AbortSignal) => Promise<unknown>): void;
  /** Tells all work to end, and resolves when it has. */
  stop(): Promise<void>;
}

export function createBackground(): Background {
  const stopping = new AbortController();
  const running = new Set<Promise<void>>();
  return {
    run(label, work) {
      if (stopping.signal.aborted) return;
      const done = work(stopping.signal)
        .then(() => {})
        .catch((error) => {
          if (!stopping.signal.aborted) console.error(`[${label}]`, error);
        })
        .finally(() => running.delete(done));
      running.add(done);
    },
    async stop() {
      stopping.abort();
      await Promise.all(running);
    },
  };
}
