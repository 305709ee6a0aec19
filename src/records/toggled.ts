/** The list without the entry, or with it where it wasn't in it. */
export const toggled = <Entry>(list: readonly Entry[], entry: Entry): Entry[] =>
  list.includes(entry) ? list.filter((each) => each !== entry) : [...list, entry];

export function toggledIn<Entry>(set: ReadonlySet<Entry>, entry: Entry): Set<Entry> {
  const next = new Set(set);
  if (!next.delete(entry)) next.add(entry);
  return next;
}
