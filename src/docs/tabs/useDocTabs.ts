import { useEffect, useMemo, useReducer, useState } from 'react';
import type { DocsActions, DocsLists, DocsTabs } from '../contexts';
import { keyOf } from '../items';
import { nameIn } from '../lists/find';
import { closeTabs, openTab } from './rules';
import { readTabs, writeTabs } from './stored';

/** The open tabs of a workspace, which stay from one visit to the next. */
export function useDocTabs(workspaceId: string, lists: DocsLists) {
  const [open, setOpen] = useState(() => readTabs(workspaceId));
  const [openings, countOpening] = useReducer((count: number) => count + 1, 0);

  const actions = useMemo(
    (): Pick<DocsActions, 'open' | 'close'> => ({
      open(item, where) {
        setOpen((tabs) => openTab(tabs, { ...item, name: item.name ?? '' }, where));
        countOpening();
      },
      close: (isClosed, shows) => setOpen((tabs) => closeTabs(tabs, isClosed, shows)),
    }),
    [],
  );

  // An item is called what its list calls it now.
  const tabs = useMemo(
    () => open.tabs.map((tab) => ({ ...tab, name: nameIn(lists, tab) ?? tab.name })),
    [open.tabs, lists],
  );
  const { active } = open;
  useEffect(() => writeTabs(workspaceId, { tabs, active }), [workspaceId, tabs, active]);

  const shown = useMemo((): DocsTabs => {
    const activeTab = tabs.find((tab) => keyOf(tab) === active) ?? null;
    const isDocument = activeTab?.type === 'document';
    return {
      openTabs: tabs,
      activeTab,
      openDocumentId: isDocument ? Number(activeTab.id) : null,
      openings,
    };
  }, [tabs, active, openings]);
  return [shown, actions] as const;
}
