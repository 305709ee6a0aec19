let arriving: Promise<unknown> = Promise.resolve();

/** What the person waits for now. */
export function comesFirst(load: Promise<unknown>): void {
  arriving = load.catch(() => {});
}

/** For what can wait: on a slow line it would take from what the person waits for. */
export const afterWhatComesFirst = () => arriving;
