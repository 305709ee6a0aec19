import { useState } from 'react';
import { getIgnoredMarks } from '../../backend/ignoredMarks';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { useDailyScreen } from '../screen/context';

/** What somebody hid on that day. */
export function useIgnoradas(date: string): ReadonlySet<string> {
  const { workspaceId } = useDailyScreen();
  const [ignored, setIgnored] = useState(() => getIgnoredMarks(workspaceId, date));
  useWindowEvents({
    'qv:intel-ignored-changed': (changed) => {
      if (changed.workspaceId === workspaceId && changed.date === date) {
        setIgnored(getIgnoredMarks(workspaceId, date));
      }
    },
  });
  return ignored;
}
