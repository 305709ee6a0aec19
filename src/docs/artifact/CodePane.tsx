import { useSignedUrl } from '../../backend/assets';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { useTextAt } from '../../items/artifact';
import { NoSePudoLeer } from '../../ui/kit';
import { PaneReading } from '../panes/PaneNotice';
import styles from './ArtifactPane.module.css';

/** How a version is written. */
export function CodePane({ url, workspaceId }: { url: string; workspaceId: string }) {
  const { getToken } = useAuth();
  const signed = useSignedUrl(url, workspaceId, getToken);
  const address = signed.url === url ? '' : signed.url;
  const { text, error, again } = useTextAt(address);
  if (text !== undefined) return <pre className={styles.code}>{text}</pre>;
  if (error || !(address || signed.resolviendo)) {
    const texto = traducir('No se pudo leer el código.');
    return <NoSePudoLeer grande texto={texto} onReintentar={address ? again : undefined} />;
  }
  return <PaneReading />;
}
