import { traducir } from '../../i18n';
import styles from './pieces.module.css';

/** Which older decision another one takes the place of. */
export function Reemplaza({ titulo }: { titulo: string | null | undefined }) {
  if (!titulo) return null;
  return <span className={styles.supersedes}>{traducir('cambia: {{que}}', { que: titulo })}</span>;
}
