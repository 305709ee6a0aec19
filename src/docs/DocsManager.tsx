import { useSectionHost } from '../backend/workspace';
import type { DocsHost } from './contexts';
import { DocsScreen } from './screen/DocsScreen';
import type { Wanted } from './screen/useOpenedFromOutside';

export type DocsManagerProps = Omit<DocsHost, 'workspaceId' | 'canWrite'> & Wanted;

/** The documents of the workspace. Each workspace has a screen of its own. */
export function DocsManager(props: DocsManagerProps) {
  const host = useSectionHost(props);
  return host && <DocsScreen key={host.workspaceId} host={host} wanted={props} />;
}
