import { Check, TriangleAlert } from 'lucide-react';
import { Spinner } from '../../ui/Spinner';
import type { UploadProgress } from '../changes/useUploads';
import styles from './FolderPanel.module.css';

const ORDER = ['waiting', 'failed', 'done'];

/** Files on their way to the storage, and above all those that aren't there yet. */
export const Uploads = ({ progress }: { progress: readonly UploadProgress[] }) => (
  <ul className={styles.uploads} role="status">
    {[...progress].sort(byState).map(({ id, name, state }) => (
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

const byState = (one: UploadProgress, other: UploadProgress) =>
  ORDER.indexOf(one.state) - ORDER.indexOf(other.state);
