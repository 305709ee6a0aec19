import { useEffect, useEffectEvent, useState } from 'react';
import type { RowId } from '../../backend/events';
import { useCloseItemOnNav, useReportOpenItem } from '../../backend/openItem';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { isRecapTab, type RecapTab } from '../view';

interface Wanted {
  id: RowId | null;
  tab: string | null;
  onTaken: () => void;
}

/** Which recap is open, and on which tab whoever opened it wants it. */
export function useOpenRecap({ id: wanted, tab, onTaken }: Wanted) {
  const [id, open] = useState<RowId | null>(null);
  const [pedida, setPedida] = useState<{ id: RecapTab; vez: number } | null>(null);

  const take = useEffectEvent(() => {
    if (wanted === null) return;
    open(wanted);
    if (isRecapTab(tab)) setPedida((last) => ({ id: tab, vez: (last?.vez ?? 0) + 1 }));
    onTaken();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: every new wish.
  useEffect(() => take(), [wanted, tab]);
  useWindowEvents({
    'qv:select-meeting': ({ id }) => open(id),
    'qv:meeting-moved': ({ id: moved }) => String(moved) === String(id) && open(null),
  });
  useReportOpenItem('recap', id);
  useCloseItemOnNav('recap', () => open(null));

  return { id, open, pestanaPedida: pedida };
}
