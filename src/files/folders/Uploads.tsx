import { Check, TriangleAlert } from 'lucide-react';
import { Spinner } from '../../ui/Spinner';
import type { UploadProgress } from '../changes/useUploads';
import styles from './FolderPanel.module.css';

/** Files on their way to the storage. */
export const Uploads = ({ progress }: { progress: readonly UploadProgress[] }) => (
  <ul className={styles.uploads} role="status">
    {progress.map(({ id, name, state }) => (
      <li key={id}>
        {state === 'waiting' ? (
          <Spinner size="xs" />
        ) : state === 'done' ? (
          <Check size={12} color="var(--green)" />
        ) : (
          <TriangleAlert size={12} color="var(--red)" />
        )}
        <span>{name}</span>
      </li>
    ))}
  </ul>
);
