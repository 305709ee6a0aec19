import { traducir } from '../../i18n';
import styles from './Storage.module.css';
import { formatearTamano, type UsoDeWorkspace } from './usage';

const COLOURS = ['#0070F9', '#22c55e', '#f59e0b', '#ec4899', '#14b8a6', '#f97316'];

interface PorWorkspaceProps {
  usos: readonly UsoDeWorkspace[];
  total: number;
  actual: string | null;
}

export function PorWorkspace({ usos, total, actual }: PorWorkspaceProps) {
  return (
    <section>
      <h3>{traducir('Total global · todos los workspaces')}</h3>
      <ul className={styles.list}>
        {usos.map(({ id, name, totalBytes }, index) => {
          const colour = COLOURS[index % COLOURS.length];
          const percent = total ? Math.round((totalBytes / total) * 100) : 0;
          return (
            <li key={id} aria-current={id === actual || undefined}>
              <i style={{ background: colour }} />
              <span className={styles.name}>
                {name}
                {id === actual && <small> {traducir('· actual')}</small>}
              </span>
              <span className={styles.share} aria-hidden="true">
                <span style={{ width: `${percent}%`, background: colour }} />
              </span>
              <span className={styles.figure}>{percent}%</span>
              <span className={styles.size}>{formatearTamano(totalBytes)}</span>
            </li>
          );
        })}
      </ul>
    </section>
  );
}
