const last = new Map<string, Promise<unknown>>();

/** Changes of one task are saved one after the other, so that the last one also arrives last. */
export function enSuTurno<Saved>(id: number | string, save: () => Promise<Saved>): Promise<Saved> {
  const key = String(id);
  const before = last.get(key) ?? Promise.resolve();
  const saved = before.then(save, save);
  last.set(key, saved);
  const leave = () => {
    if (last.get(key) === saved) last.delete(key);
  };
  saved.then(leave, leave);
  return saved;
}
