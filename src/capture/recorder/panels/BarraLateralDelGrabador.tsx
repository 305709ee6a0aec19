import type { ReactNode } from 'react';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { traducir } from '../../../i18n';
import { nombreDeReunionPorDefecto } from '../../session/defaultName';
import { AvisoDeGrabacion } from './AvisoDeGrabacion';
import styles from './panels.module.css';

interface BarraLateralDelGrabadorProps {
  title: string;
  setTitle: (title: string) => void;
  recording: boolean;
  error: string | null;
  /** The person's voice isn't known, and could be. */
  sinHuella: boolean;
  onClose: () => void;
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
      {!props.recording && props.sinHuella && (
        <p className={styles.voice}>
          {traducir(
            'Registrá tu voz y tus recaps van a marcar lo que decís vos, con las tareas que te llevás a tu nombre.',
          )}{' '}
          <button
            type="button"
            onClick={() => {
              props.onClose();
              sendWindowEvent('qv:abrir-mi-voz');
            }}
          >
            {traducir('Configurar mi voz')} →
          </button>
        </p>
      )}
    </aside>
  );
}
