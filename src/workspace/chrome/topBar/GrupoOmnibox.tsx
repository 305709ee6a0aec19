import { Mic } from 'lucide-react';
import { traducir } from '../../../i18n';
import { BotonPomodoro } from '../pomodoro/BotonPomodoro';
import styles from './GrupoOmnibox.module.css';

interface GrupoOmniboxProps {
  conRiel: boolean;
  onGrabar?: () => void;
  grabando?: boolean;
  onDictar?: () => void;
}

/** Record, dictate and the Pomodoro timer, in one piece beside the omnibox. */
export function GrupoOmnibox({ conRiel, onGrabar, grabando, onDictar }: GrupoOmniboxProps) {
  const record = grabando ? traducir('Grabando: ver el recap') : traducir('Grabar reunión');
  const dictate = traducir('Decile a Quorvanelle');
  return (
    <div className={styles.group} data-riel={conRiel || undefined}>
      {onGrabar && (
        <button
          type="button"
          title={record}
          aria-label={record}
          className={styles.button}
          onClick={onGrabar}
        >
          <span className={styles.dot} data-progress={grabando || undefined} />
        </button>
      )}
      {onDictar && (
        <button
          type="button"
          title={dictate}
          aria-label={dictate}
          className={styles.button}
          onClick={onDictar}
        >
          <Mic size={14} aria-hidden="true" />
        </button>
      )}
      <BotonPomodoro className={styles.button} />
    </div>
  );
}
