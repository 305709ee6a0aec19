import { type ItemToOpen, keyOf } from '../items';

/** An open item. Its name is what it was called last. */
export interface DocTab extends ItemToOpen {
  name: string;
}

export interface OpenTabs {
  tabs: readonly DocTab[];
  /** The key of the tab that is shown. */
  active: string | null;
  /** What the newest tab took the place of: the second press of a double click gives it back. */
  replaced?: { by: string; tab: DocTab } | null;
}

export const NO_TABS: OpenTabs = { tabs: [], active: null };

/**
 * Where an item without a tab opens, if not in a new one: a document in the "place" of the one that is
 * shown; at the second press of a double click in its "own", and the first gave way to nothing.
 */
export type TabPlace = 'place' | 'own';

/** Shows an item in its tab. Without one, it gets it where it is wanted. */
export function openTab(open: OpenTabs, tab: DocTab, where?: TabPlace): OpenTabs {
  const key = keyOf(tab);
  const { replaced } = open;
  if (where === 'own' && replaced?.by === key) {
    const before = open.tabs.map((each) => (keyOf(each) === key ? replaced.tab : each));
    return { tabs: [...before, tab], active: key };
  }
  if (open.tabs.some((each) => keyOf(each) === key)) {
    const named = (each: DocTab) => (keyOf(each) === key && tab.name ? tab : each);
    return { tabs: open.tabs.map(named), active: key };
  }

  const shown = open.tabs.find((each) => keyOf(each) === open.active);
  const takesPlace = where === 'place' && tab.type === 'document' && shown?.type === 'document';
  if (!takesPlace) return { tabs: [...open.tabs, tab], active: key };
  return {
    tabs: open.tabs.map((each) => (each === shown ? tab : each)),
    active: key,
    replaced: { by: key, tab: shown },
  };
}

/** Which tab is shown where the shown one closes: what moves into its "place", or else the last; or the "first". */
export type NextTab = 'place' | 'first';

export function closeTabs(
  { tabs, active }: OpenTabs,
  isClosed: (tab: DocTab) => boolean,
  shows: NextTab = 'place',
): OpenTabs {
  const left = tabs.filter((tab) => !isClosed(tab));
  const isShown = (tab: DocTab) => keyOf(tab) === active;
  if (active === null || left.some(isShown)) return { tabs: left, active };
  const place = tabs.slice(0, tabs.findIndex(isShown)).filter((tab) => !isClosed(tab)).length;
  const next = shows === 'first' ? left[0] : (left[place] ?? left.at(-1));
  return { tabs: left, active: next ? keyOf(next) : null };
}
