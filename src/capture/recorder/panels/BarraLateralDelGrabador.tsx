import type { ReactNode } from 'react';
import { traducir } from '../../../i18n';
import { nombreDeReunionPorDefecto } from '../../session/defaultName';
import { AvisoDeGrabacion } from './AvisoDeGrabacion';
import styles from './panels.module.css';

interface BarraLateralDelGrabadorProps {
  title: string;
  setTitle: (title: string) => void;
  recording: boolean;
  error: string | null;
  consola: ReactNode;
  seccionAudio: ReactNode;
  seccionResumen: ReactNode;
}

/** Everything about the recording itself, beside what it hears. */
export function BarraLateralDelGrabador(props: BarraLateralDelGrabadorProps) {
  const { title, setTitle, error, consola, seccionAudio, seccionResumen } = props;
  return (
    <aside className={styles.side}>
      <input
        className={styles.title}
        value={title}
        onChange={({ target }) => setTitle(target.value)}
        placeholder={nombreDeReunionPorDefecto()}
        title={traducir('Título')}
        aria-label={traducir('Título')}
      />
      <AvisoDeGrabacion />
      {consola}
      {error && (
        <p className={styles.error} role="alert">
          {error}
        </p>
      )}
      {seccionAudio}
      {seccionResumen}
    </aside>
  );
}
