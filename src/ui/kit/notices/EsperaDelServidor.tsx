import { CloudOff } from 'lucide-react';
import { useEffect, useState } from 'react';
import { useIsServerAwaited } from '../../../backend/untilAnswered';
import { traducir } from '../../../i18n';
import { publishHeight } from '../../publishHeight';
import styles from './PilaDeAvisos.module.css';

/** Most restarts are over before anybody needs to hear of them. */
const AFTER_MS = 1_500;

/** Stands there for as long as changes wait for a server that is away. */
export function EsperaDelServidor() {
  const isAwaited = useIsServerAwaited();
  const [isLong, setLong] = useState(false);
  useEffect(() => {
    if (!isAwaited) return;
    const timer = setTimeout(() => setLong(true), AFTER_MS);
    return () => {
      clearTimeout(timer);
      setLong(false);
    };
  }, [isAwaited]);
  if (!isLong) return null;
  return (
    <div ref={keepClear} className={styles.toast} data-tipo="info">
      <CloudOff size={16} aria-hidden="true" className={styles.icon} />
      <span className={styles.message}>
        {traducir('El servidor no responde. Lo que cambiaste se guarda apenas vuelva.')}
      </span>
    </div>
  );
}

/** It may stay for minutes: no button may lie under it. */
const keepClear = (element: HTMLElement | null) =>
  element && typeof ResizeObserver !== 'undefined'
    ? publishHeight('--qv-float-notice', element)
    : undefined;
