/*
 * Shows the state of the dictation under the text field. While it listens there are level bars and
 * a button to finish; in the other steps but 'quieto' there is a spinner. At rest it shows a
 * notice if there is one, with a retry where that is possible, and otherwise nothing.
 */
import { BarrasDeNivel } from '../../capture/dictation';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import { Spinner } from '../../ui/Spinner';
import styles from './DictadoDeLaBarra.module.css';
import type { useTextoDictado } from './useTextoDictado';

/** What the microphone is doing, and what came of it. */
export function Escucha({ dictado }: { dictado: ReturnType<typeof useTextoDictado> }) {
  const { paso, analizador, aviso, nada, texto, puedeReintentar } = dictado;
  if (paso === 'escuchando') {
    return (
      <div className={styles.listening}>
        <BarrasDeNivel analysers={[analizador]} color="var(--blue)" barH={18} bars={14} />
        <span role="status">{traducir('Te escucho…')}</span>
        <Button size="sm" variant="primary" onClick={dictado.terminar}>
          {traducir('Listo')}
        </Button>
      </div>
    );
  }
  // A notice goes first. Having heard nothing is worth a word only while the field is empty: once
  // something is typed, it is left unsaid.
  const dicho = aviso ?? (nada && !texto ? traducir('No te escuché') : null);
  if (paso !== 'quieto') {
    // Shown only without a notice; whatever step is neither 'abriendo' nor at rest counts as
    // turning speech into text.
    const waiting =
      paso === 'abriendo' ? traducir('Abriendo el micrófono…') : traducir('Pasando a texto…');
    return (
      <div className={styles.listening}>
        <Spinner size="sm" />
        <span role="status">{dicho ?? waiting}</span>
      </div>
    );
  }
  if (!dicho) return null;
  return (
    <div className={styles.listening} data-aviso="">
      <span role="status">{dicho}</span>
      {puedeReintentar && (
        <Button size="sm" onClick={dictado.reintentar}>
          {traducir('Reintentar')}
        </Button>
      )}
    </div>
  );
}
