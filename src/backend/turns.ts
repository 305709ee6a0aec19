import { HandedOver } from './handedOver';
import { nameNow } from './madeHere';

const last = new Map<string, Promise<unknown>>();

/**
 * Changes of one item are saved one after the other, so that the last one also arrives last. Where the page
 * goes away, all that still wait are sent at once.
 */
export function enSuTurno<Saved>(id: number | string, save: () => Promise<Saved>): Promise<Saved> {
  const key = nameNow(String(id));
  const before = turnAfter(key);
  return taken(key, before ? before.then(save) : save());
}

/** Where a change takes turns, and when it is its own. */
interface Turn {
  key: string;
  /** Null where it is now. */
  comes: Promise<void> | null;
}

const begun = new HandedOver<Turn>();

/**
 * The same for a change that begins by calling the server until it answers: the call is known at once, and waits
 * for its turn by itself. So the device can keep it meanwhile.
 */
export function changeInTurn<Saved>(
  id: number | string,
  change: () => Promise<Saved>,
): Promise<Saved> {
  const key = nameNow(String(id));
  return taken(key, begun.during({ key, comes: turnAfter(key) }, change));
}

/** For the call with which a change begins. */
export const takeTurn = () => begun.take();

function turnAfter(key: string): Promise<void> | null {
  const before = last.get(nameBefore(key));
  return before ? Promise.race([before, untilThePageGoes()]).then(noop, noop) : null;
}

/** The server may have given it another id since. */
const nameBefore = (key: string) => [...last.keys()].find((name) => nameNow(name) === key) ?? key;

function taken<Saved>(key: string, saved: Promise<Saved>): Promise<Saved> {
  last.delete(nameBefore(key));
  last.set(key, saved);
  const leave = () => {
    if (last.get(key) === saved) last.delete(key);
  };
  saved.then(leave, leave);
  return saved;
}

const noop = () => {};

let leaving: Promise<void> | undefined;

function untilThePageGoes(): Promise<void> {
  leaving ??= new Promise((resolve) => {
    const go = () => {
      resolve();
      // It may come back.
      leaving = undefined;
    };
    window.addEventListener('pagehide', go, { once: true });
  });
  return leaving;
}
