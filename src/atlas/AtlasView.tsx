import { useSectionHost } from '../backend/workspace';
import type { AtlasHost } from './contexts';
import { AtlasScreen } from './screen/AtlasScreen';
import type { Wanted } from './screen/useOpenedFromOutside';

type AtlasViewProps = Omit<AtlasHost, 'workspaceId' | 'canWrite'> & Wanted;

/** The people, organizations, projects and topics of the workspace. Each workspace has a screen of its own. */
export function AtlasView(props: AtlasViewProps) {
  const host = useSectionHost(props);
  return host && <AtlasScreen key={host.workspaceId} host={host} wanted={props} />;
}
