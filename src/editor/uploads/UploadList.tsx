import { useSyncExternalStore } from 'react';
import { traducir } from '../../i18n';
import styles from './UploadList.module.css';
import type { Uploads } from './uploads';

/** What is being uploaded, and for a while what couldn't be. */
export function UploadList({ uploads }: { uploads: Uploads }) {
  const { running, error } = useSyncExternalStore(uploads.subscribe, uploads.getView);
  if (running.length === 0 && !error) return null;
  return (
    <div className={styles.list}>
      {running.map(({ id, name, progress }) => (
        <div key={id} role="status" className={styles.card}>
          <p>
            {traducir('Subiendo')} <span>{name}</span>
          </p>
          <div className={styles.progress}>
            <div className={styles.bar}>
              <div style={{ width: `${progress}%` }} />
            </div>
            {progress}%
          </div>
        </div>
      ))}
      {error && (
        <div role="alert" className={styles.error}>
          ⚠️ {error}
        </div>
      )}
    </div>
  );
}
