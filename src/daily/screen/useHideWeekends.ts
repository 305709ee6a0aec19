import { useState } from 'react';
import { useWindowEvents } from '../../backend/useWindowEvents';
import { useWorkspace } from '../../backend/workspace';

/** Whether the workspace leaves weekends out, as it does unless somebody said otherwise. */
export function useHideWeekends(workspaceId: string): boolean {
  const { userWorkspaces } = useWorkspace();
  const [chosen, setChosen] = useState<boolean | null>(null);
  useWindowEvents({
    'qv:hide-weekends-changed': ({ workspaceId: changed, enabled }) => {
      if (!changed || changed === workspaceId) setChosen(Boolean(enabled));
    },
  });
  const stored = userWorkspaces.find(({ id }) => id === workspaceId)?.settings.hide_weekends;
  return chosen ?? (stored === undefined || stored === true || stored === 'true');
}
