import { Maximize2 } from 'lucide-react';
import { traducir } from '../../i18n';
import styles from './GrabadorMinimizado.module.css';

/** What is left of the recorder while the person works elsewhere. */
export function GrabadorMinimizado({
  isRecording,
  aviso,
  onExpand,
}: {
  isRecording: boolean;
  /** What it has to say. */
  aviso: string | null;
  onExpand: () => void;
}) {
  return (
    <button
      type="button"
      title={traducir('Expandir')}
      aria-label={traducir('Expandir')}
      className={styles.recorder}
      data-recording={isRecording || undefined}
      data-aviso={aviso ? '' : undefined}
      onClick={onExpand}
    >
      <span className={styles.dot} data-progress="" />
      <span>
        {isRecording ? traducir('Grabando…') : traducir('Finalizando…')}
        {aviso && <small>{aviso}</small>}
      </span>
      <Maximize2 size={13} aria-hidden="true" className={styles.icon} />
    </button>
  );
}
