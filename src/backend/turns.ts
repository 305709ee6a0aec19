const last = new Map<string, Promise<unknown>>();

/**
 * Changes of one item are saved one after the other, so that the last one also arrives last. Where the page
 * goes away, all that still wait are sent at once.
 */
export function enSuTurno<Saved>(id: number | string, save: () => Promise<Saved>): Promise<Saved> {
  const key = String(id);
  const before = last.get(key);
  const saved = before ? Promise.race([before, untilThePageGoes()]).then(save, save) : save();
  last.set(key, saved);
  const leave = () => {
    if (last.get(key) === saved) last.delete(key);
  };
  saved.then(leave, leave);
  return saved;
}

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
