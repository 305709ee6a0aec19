import { useSectionHost } from '../backend/workspace';
import type { FilesHost } from './contexts';
import { FilesScreen } from './screen/FilesScreen';

export type FilesManagerProps = Omit<FilesHost, 'workspaceId' | 'canWrite'>;

/** Everything that the workspace holds. Each workspace has a screen of its own. */
export function FilesManager(props: FilesManagerProps) {
  const host = useSectionHost(props);
  return host && <FilesScreen key={host.workspaceId} host={host} />;
}
