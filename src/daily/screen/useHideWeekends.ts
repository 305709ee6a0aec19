import { useState } from 'react';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { useWorkspace } from '../../backend/workspace';
import { hidesWeekends } from '../../records/workspace';

/** Whether the workspace leaves weekends out, as it does unless somebody said otherwise. */
export function useHideWeekends(workspaceId: string): boolean {
  const { userWorkspaces } = useWorkspace();
  const [chosen, setChosen] = useState<boolean | null>(null);
  useWindowEvents({
    'qv:hide-weekends-changed': ({ workspaceId: changed, enabled }) => {
      if (!changed || changed === workspaceId) setChosen(Boolean(enabled));
    },
  });
  const workspace = userWorkspaces.find(({ id }) => id === workspaceId);
  return chosen ?? hidesWeekends(workspace?.settings ?? {});
}
