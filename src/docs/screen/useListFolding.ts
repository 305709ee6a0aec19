import { useState } from 'react';
import { isPhone } from '../../platform/detect';
import { useToggleGuardado } from '../../ui/kit';
import type { DocsTabs } from '../contexts';

export interface ListFolding {
  isFolded: boolean;
  /** Missing where there would be nothing else to see. */
  toggle: (() => void) | undefined;
  /** The list takes all the room, and none while it is folded. */
  covers: boolean;
  /** Leads back to the list from what covers it. */
  showList: () => void;
}

/**
 * Whether the list is folded: as it was left, though while nothing is open it always shows at first.
 * In a narrow section there is no room beside what is open: the list covers that until something else is opened.
 * A phone begins with the list, whatever was open the last time.
 */
export function useListFolding(isNarrow: boolean, { activeTab, openings }: DocsTabs): ListFolding {
  const [isFolded, toggle] = useToggleGuardado('qv_docs_list_collapsed', false, !activeTab);
  const [askedAt, setAskedAt] = useState(isPhone() ? 0 : -1);
  const showList = () => setAskedAt(openings);
  if (!isNarrow) return { isFolded, toggle, covers: false, showList };
  if (!activeTab) return { isFolded: false, toggle: undefined, covers: true, showList };
  const isAsked = askedAt === openings;
  return {
    isFolded: !isAsked,
    toggle: isAsked ? () => setAskedAt(-1) : showList,
    covers: true,
    showList,
  };
}
