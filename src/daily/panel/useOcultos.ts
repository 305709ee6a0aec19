import { useState } from 'react';
import { getIgnoredMarks, setIgnoredMarks } from '../../backend/ignoredMarks';

/** What somebody hid from the findings of a day. It is hidden on that day alone. */
export function useOcultos(workspaceId: string, date: string) {
  const [ocultos, setOcultos] = useState<ReadonlySet<string>>(() =>
    getIgnoredMarks(workspaceId, date),
  );
  const alternar = (key: string) => {
    const next = new Set(ocultos);
    if (!next.delete(key)) next.add(key);
    setIgnoredMarks(workspaceId, date, next);
    setOcultos(next);
  };
  return { ocultos, alternar };
}

export type Ocultos = ReturnType<typeof useOcultos>;
