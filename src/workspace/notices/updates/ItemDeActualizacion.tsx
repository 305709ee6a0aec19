import { CloudDownload, Download, RefreshCw } from 'lucide-react';
import { traducir } from '../../../i18n';
import { descargarActualizacion, reiniciarParaActualizar } from './actions';
import styles from './ItemDeActualizacion.module.css';
import { motivoDeActualizacion } from './motivos';
import { Progreso } from './Progreso';
import { useEstadoDeActualizacion } from './store';

/** The update as an entry of the user's menu, where it stays after its bar was closed. */
export function ItemDeActualizacion({ onUsar }: { onUsar: () => void }) {
  const { fase, version, pct, motivo } = useEstadoDeActualizacion();
  if (!fase) return null;

  const ofVersion = version ? ` · v${version}` : '';
  const use = () => {
    if (fase === 'lista') reiniciarParaActualizar();
    else void descargarActualizacion();
    onUsar();
  };
  return (
    <button type="button" className={styles.entry} disabled={fase === 'bajando'} onClick={use}>
      {fase === 'lista' && <RefreshCw size={16} aria-hidden="true" />}
      {fase === 'bajando' && <CloudDownload size={16} aria-hidden="true" className={styles.busy} />}
      {fase === 'disponible' && <Download size={16} aria-hidden="true" />}
      <span className={styles.lines}>
        {fase === 'bajando' ? (
          <>
            <b>{traducir('Bajando la actualización')}</b>
            <span className={styles.detail}>
              <Progreso pct={pct} className={styles.progress} />
              {pct}%{ofVersion}
            </span>
          </>
        ) : (
          <>
            <b>
              {fase === 'lista'
                ? traducir('Actualizar y reiniciar')
                : traducir('Hay una versión nueva')}
              {ofVersion}
            </b>
            <span className={styles.detail}>
              {fase === 'lista'
                ? traducir('Se instala y la app se abre de nuevo sola')
                : motivoDeActualizacion(motivo)}
            </span>
          </>
        )}
      </span>
    </button>
  );
}
