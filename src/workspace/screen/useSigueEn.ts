import { useCallback, useEffect, useRef } from 'react';

/** For answers that come late: whether the screen still shows the workspace that they are about. */
export function useSigueEn(workspaceId: string | null): (asked: string) => boolean {
  const shown = useRef(workspaceId);
  useEffect(() => {
    shown.current = workspaceId;
  });
  return useCallback((asked) => asked === shown.current, []);
}
