import { useEffect, useState } from 'react';
import { traducir } from '../../i18n';
import { NoSePudoLeer } from '../../ui/kit';
import { Spinner } from '../../ui/Spinner';
import { useOpenRecap } from './context';
import styles from './RecapView.module.css';

const LONG_MS = 10_000;

/** Stands where a text of the recap will, until that has been read. */
export function RecapLoading() {
  const { onRetry } = useOpenRecap();
  const [isLong, setLong] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLong(true), LONG_MS);
    return () => clearTimeout(timer);
  }, []);
  if (onRetry) {
    return (
      <div className={styles.loading}>
        <NoSePudoLeer texto={traducir('No se pudo leer este recap.')} onReintentar={onRetry} />
      </div>
    );
  }
  return (
    <div className={styles.loading}>
      <Spinner label={traducir('Cargando el recap…')} />
      {isLong && (
        <p>
          {traducir('Está tardando más de lo normal. Si no aparece, cerralo y volvé a abrirlo.')}
        </p>
      )}
    </div>
  );
}
