import { useMemo } from 'react';
import { useMayIn } from './useMayIn';
import { useWorkspace } from './WorkspaceContext';

/** What a section is given, with the workspace it shows and whether the person may write there. */
export function useSectionHost<Given extends object>(given: Given) {
  const { selectedWorkspaceId: workspaceId } = useWorkspace();
  const canWrite = useMayIn(workspaceId, 'write');
  return useMemo(
    () => (workspaceId ? { ...given, workspaceId, canWrite } : null),
    [given, workspaceId, canWrite],
  );
}
