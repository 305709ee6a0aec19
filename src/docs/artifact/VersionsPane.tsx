import { useState } from 'react';
import { escribirFecha, traducir } from '../../i18n';
import type { ArtifactVersion } from '../../records/artifact';
import { Button } from '../../ui/Button';
import { RowName } from '../../ui/rowName';
import styles from './ArtifactPane.module.css';

interface VersionsPaneProps {
  versions: readonly ArtifactVersion[];
  /** The number of the one that is shown. */
  current: number;
  /** Without it, earlier ones can only be looked up. */
  onRestore: ((n: number) => Promise<unknown>) | undefined;
}

export function VersionsPane({ versions, current, onRestore }: VersionsPaneProps) {
  const [busy, setBusy] = useState(0);
  async function restore(n: number) {
    setBusy(n);
    await onRestore?.(n);
    setBusy(0);
  }
  return (
    <ul className={styles.versions}>
      {versions.map(({ n, nota, created_at, file_size }) => (
        <RowName key={n} value={`v${n}`}>
          <li data-current={n === current || undefined}>
            <b>v{n}</b>
            <div>
              <p>{nota || traducir('sin nota')}</p>
              <small>
                {escribirFecha(created_at, { dateStyle: 'short', timeStyle: 'short' })} ·{' '}
                {Math.max(1, Math.round(file_size / 1024))} KB
              </small>
            </div>
            {n === current ? (
              <span>{traducir('actual')}</span>
            ) : (
              onRestore && (
                <Button
                  size="sm"
                  busy={busy === n}
                  disabled={busy !== 0 && busy !== n}
                  onClick={() => restore(n)}
                >
                  {traducir('Restaurar')}
                </Button>
              )
            )}
          </li>
        </RowName>
      ))}
    </ul>
  );
}
