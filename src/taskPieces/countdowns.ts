import { createContext } from 'react';
import { createSignal } from '../platform/signal';
import { stoppable } from '../ui/kit';

/** Long enough to see the ring fill, and to change one's mind. */
export const DEMORA_DE_HECHA = 1400;

type Key = number | string;

/** Tasks that are about to be done. Each closes when its time is over, unless somebody stops it. */
export class Countdowns {
  private readonly running = new Map<
    Key,
    {
      since: number;
      timer: ReturnType<typeof setTimeout>;
      close: () => void;
      /** Ctrl+Z has nothing to stop any more. */
      settle: () => void;
    }
  >();
  private readonly changed = createSignal();
  readonly subscribe = this.changed.listen;

  /** When it began, or null where none runs. */
  readonly since = (key: Key): number | null => this.running.get(key)?.since ?? null;

  start(key: Key, close: () => void) {
    const timer = setTimeout(() => {
      const ended = this.running.get(key);
      this.stop(key);
      ended?.close();
    }, DEMORA_DE_HECHA);
    const settle = stoppable(() => this.stop(key));
    this.running.set(key, { since: Date.now(), timer, close, settle });
    this.changed.tell();
  }

  stop(key: Key) {
    const one = this.running.get(key);
    clearTimeout(one?.timer);
    one?.settle();
    if (this.running.delete(key)) this.changed.tell();
  }

  /** How the task is closed by what shows it now. */
  closeBy(key: Key, close: () => void) {
    const one = this.running.get(key);
    if (one) one.close = close;
  }

  readonly stopAll = () => {
    for (const key of [...this.running.keys()]) this.stop(key);
  };
}

/** Those of a whole screen: there a tick outlives its row, which a search or a colleague may take away. */
export const CountdownsContext = createContext<Countdowns | null>(null);
