import { useMemo } from 'react';
import { useMayIn, useWorkspace } from '../backend/workspace';
import type { DocsHost } from './contexts';
import { DocsScreen } from './screen/DocsScreen';
import type { Wanted } from './screen/useOpenedFromOutside';

export type DocsManagerProps = Omit<DocsHost, 'workspaceId' | 'canWrite'> & Wanted;

/** The documents of the workspace. Each workspace has a screen of its own. */
export function DocsManager(props: DocsManagerProps) {
  const { selectedWorkspaceId: workspaceId } = useWorkspace();
  const canWrite = useMayIn(workspaceId, 'write');
  const host = useMemo(
    () => ({ ...props, workspaceId: workspaceId ?? '', canWrite }),
    [props, workspaceId, canWrite],
  );
  if (!workspaceId) return null;
  return <DocsScreen key={workspaceId} host={host} wanted={props} />;
}
