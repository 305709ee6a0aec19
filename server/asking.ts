import { AsyncLocalStorage } from 'node:async_hooks';

const asking = new AsyncLocalStorage<string>();

/** Does what a person asked for. */
export const askedBy = <Result>(userId: string, work: () => Result): Result =>
  asking.run(userId, work);

/** Whoever asked for what is being done, also where it goes on after the answer. The server's own work has nobody. */
export const whoAsks = (): string | undefined => asking.getStore();
