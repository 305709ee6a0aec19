import { useMemo } from 'react';
import { useMayIn, useWorkspace } from '../backend/workspace';
import type { FilesHost } from './contexts';
import { FilesScreen } from './screen/FilesScreen';

export type FilesManagerProps = Omit<FilesHost, 'workspaceId' | 'canWrite'>;

/** Everything that the workspace holds. Each workspace has a screen of its own. */
export function FilesManager(props: FilesManagerProps) {
  const { selectedWorkspaceId: workspaceId } = useWorkspace();
  const canWrite = useMayIn(workspaceId, 'write');
  const host = useMemo(
    () => ({ ...props, workspaceId: workspaceId ?? '', canWrite }),
    [props, workspaceId, canWrite],
  );
  return workspaceId && <FilesScreen key={workspaceId} host={host} />;
}
