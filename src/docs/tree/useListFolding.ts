import { useState } from 'react';
import { useToggleGuardado } from '../../ui/kit';
import { useDocsTabs } from '../contexts';

/**
 * Whether the list is folded: as it was left, though while nothing is open it always shows at first.
 * In a narrow section there is no room beside what is open: the list covers that until something else is opened.
 */
export function useListFolding(isNarrow: boolean) {
  const { activeTab, openings } = useDocsTabs();
  const covers = isNarrow && activeTab !== null;
  const [isFolded, toggle] = useToggleGuardado('qv_docs_list_collapsed', false, !activeTab);
  const [askedAt, setAskedAt] = useState(-1);
  if (!covers) return { isFolded, toggle, covers: isNarrow };
  const isAsked = askedAt === openings;
  return { isFolded: !isAsked, toggle: () => setAskedAt(isAsked ? -1 : openings), covers };
}
