import { CircleAlert, X } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { eventBus } from '../../../backend/events';
import { traducir } from '../../../i18n';
import { LAYERS } from '../../layers';
import { Portal } from '../../Portal';
import styles from './AvisosDeError.module.css';
import type { AvisoDeError } from './avisos';

const LIFE = 6000;
const MOST = 3;

/** The last failures, each for a few seconds. Mounted once for the whole page. */
export function AvisosDeError() {
  const [errors, setErrors] = useState<readonly AvisoDeError[]>([]);
  const timers = useRef(new Map<string, ReturnType<typeof setTimeout>>());

  const remove = (id: string) => {
    clearTimeout(timers.current.get(id));
    timers.current.delete(id);
    setErrors((current) => current.filter((error) => error.id !== id));
  };

  useEffect(() => {
    const running = timers.current;
    const unsubscribe = eventBus.on('error:show', (error) => {
      setErrors((current) => [...current, error].slice(-MOST));
      running.set(
        error.id,
        setTimeout(() => {
          running.delete(error.id);
          setErrors((current) => current.filter(({ id }) => id !== error.id));
        }, LIFE),
      );
    });
    return () => {
      unsubscribe();
      for (const timer of running.values()) clearTimeout(timer);
      running.clear();
    };
  }, []);

  // The region stands there before its first text, or it would not be read out.
  return (
    <Portal>
      <div
        role="status"
        aria-live="assertive"
        className={styles.stack}
        style={{ zIndex: LAYERS.errorToast }}
      >
        {errors.map(({ id, mensaje }) => (
          <div key={id} className={styles.toast}>
            <CircleAlert size={16} aria-hidden="true" className={styles.icon} />
            <span className={styles.message}>{mensaje}</span>
            <button
              type="button"
              className={styles.close}
              aria-label={traducir('Cerrar')}
              onClick={() => remove(id)}
            >
              <X size={14} aria-hidden="true" />
            </button>
          </div>
        ))}
      </div>
    </Portal>
  );
}
