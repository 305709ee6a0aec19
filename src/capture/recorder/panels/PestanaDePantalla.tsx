import { traducir } from '../../../i18n';
import { ImagenDeCaptura } from '../../screen';
import type { ScreenDescription } from '../../screen/watch';
import { PuntosAnimados } from '../PuntosAnimados';
import styles from './panels.module.css';

interface PestanaDePantallaProps {
  isRecording: boolean;
  descriptions: readonly ScreenDescription[];
}

/** What the screen showed so far. */
export function PestanaDePantalla({ isRecording, descriptions }: PestanaDePantallaProps) {
  if (descriptions.length === 0) {
    return isRecording ? (
      <p>
        {traducir('Analizando pantalla')} <PuntosAnimados color="var(--blue)" />
      </p>
    ) : (
      <p>{traducir('Se arma al grabar compartiendo pantalla.')}</p>
    );
  }
  return (
    <ol className={styles.screens}>
      {descriptions.map(({ time, text, shot }) => (
        <li key={time}>
          <time>{time}</time>
          <ImagenDeCaptura src={shot} time={time} />
          {text}
        </li>
      ))}
    </ol>
  );
}
