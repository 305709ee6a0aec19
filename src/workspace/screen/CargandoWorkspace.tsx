import { traducir } from '../../i18n';
import { LoadingScreen } from '../../ui/LoadingScreens';
import { LAYERS } from '../../ui/layers';
import styles from './CargandoWorkspace.module.css';

/** Covers everything while a workspace's data is loaded. A recording goes on underneath. */
export function CargandoWorkspace({ grabando }: { grabando: boolean }) {
  return (
    <>
      <LoadingScreen />
      {grabando && (
        <p role="status" className={styles.recording} style={{ zIndex: LAYERS.loading }}>
          <i className={styles.dot} data-progress="" />
          <span>
            <strong>{traducir('Se está grabando un recap.')}</strong>{' '}
            {traducir('Al terminar se va a guardar en el workspace que esté abierto.')}
          </span>
        </p>
      )}
    </>
  );
}
