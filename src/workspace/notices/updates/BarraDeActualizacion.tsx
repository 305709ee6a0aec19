import { traducir } from '../../../i18n';
import { direccionSegura } from '../../../platform/safeAddress';
import { bottomNotice } from '../../../ui/bottomNotices';
import { LAYERS } from '../../../ui/layers';
import { Portal } from '../../../ui/Portal';
import { descargarActualizacion, reiniciarParaActualizar } from './actions';
import styles from './BarraDeActualizacion.module.css';
import { motivoDeActualizacion } from './motivos';
import { Progreso } from './Progreso';
import { ocultarBarraDeActualizacion, useEstadoDeActualizacion } from './store';

/** A newer version of the desktop application: that it comes, and what there is to do. */
export function BarraDeActualizacion() {
  const { fase, version, pct, url, motivo, barraOculta } = useEstadoDeActualizacion();
  if (!fase || barraOculta) return null;
  const boldVersion = <b>{version}</b>;
  return (
    <Portal>
      <div
        ref={bottomNotice}
        // Not every percent is worth reading out.
        role={fase === 'bajando' ? undefined : 'status'}
        className={styles.bar}
        style={{ zIndex: LAYERS.updateBar }}
      >
        {fase === 'bajando' && (
          <>
            <span>
              {traducir('Descargando')} v{boldVersion}…
            </span>
            <Progreso pct={pct} className={styles.progress} />
            <span className={styles.percent}>{pct}%</span>
          </>
        )}
        {fase === 'lista' && (
          <>
            <span>
              v{boldVersion} {traducir('lista')}
            </span>
            <button type="button" className={styles.restart} onClick={reiniciarParaActualizar}>
              {traducir('Reiniciar')}
            </button>
          </>
        )}
        {fase === 'disponible' && (
          <>
            <span className={styles.text} title={motivoDeActualizacion(motivo)}>
              {traducir('Nueva versión')} v{boldVersion}
              {motivo && ` · ${motivoDeActualizacion(motivo)}`}
            </span>
            <a
              href={direccionSegura(url) ?? undefined}
              className={styles.download}
              onClick={(event) => {
                event.preventDefault();
                void descargarActualizacion();
              }}
            >
              {traducir('Descargar')}
            </a>
          </>
        )}
        {fase !== 'bajando' && (
          <button
            type="button"
            className={styles.close}
            aria-label={traducir('Cerrar')}
            title={traducir('Queda en el menú de tu usuario')}
            onClick={ocultarBarraDeActualizacion}
          >
            ✕
          </button>
        )}
      </div>
    </Portal>
  );
}
