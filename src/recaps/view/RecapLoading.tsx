import { useEffect, useState } from 'react';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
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
        <p role="alert">{traducir('No se pudo leer este recap.')}</p>
        <Button size="sm" onClick={onRetry}>
          {traducir('Reintentar')}
        </Button>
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
