import { useEffect } from 'react';
import { refreshIgnoredMarks, setIgnoredMarks } from '../../backend/ignoredMarks';
import { useAuth } from '../../backend/session';
import { toggledIn } from '../../records/toggled';
import { useIgnoradas } from '../lines/useIgnoradas';

/**
 * What somebody hid from the findings of a day, on whatever device. It is hidden on that day alone. Whoever may only
 * read hides nothing.
 */
export function useOcultos(workspaceId: string, date: string, isReadOnly: boolean) {
  const { getToken } = useAuth();
  const ocultos = useIgnoradas(date);
  useEffect(() => {
    void refreshIgnoredMarks(workspaceId, date, getToken());
  }, [workspaceId, date, getToken]);

  const alternar = (key: string) => setIgnoredMarks(workspaceId, date, toggledIn(ocultos, key));
  return { ocultos, alternar: isReadOnly ? null : alternar };
}

export type Ocultos = ReturnType<typeof useOcultos>;
