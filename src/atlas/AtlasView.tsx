import { useMemo } from 'react';
import { useMayIn, useWorkspace } from '../backend/workspace';
import type { AtlasHost } from './contexts';
import { AtlasScreen } from './screen/AtlasScreen';
import type { Wanted } from './screen/useOpenedFromOutside';

type AtlasViewProps = Omit<AtlasHost, 'workspaceId' | 'canWrite'> & Wanted;

/** The people, organizations, projects and topics of the workspace. Each workspace has a screen of its own. */
export function AtlasView(props: AtlasViewProps) {
  const { selectedWorkspaceId: workspaceId } = useWorkspace();
  const canWrite = useMayIn(workspaceId, 'write');
  const host = useMemo(
    () => ({ ...props, workspaceId: workspaceId ?? '', canWrite }),
    [props, workspaceId, canWrite],
  );
  if (!workspaceId) return null;
  return <AtlasScreen key={workspaceId} host={host} wanted={props} />;
}
