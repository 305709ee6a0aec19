import { CircleAlert, CircleCheck, Info, X } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { eventBus } from '../../../backend/events';
import { traducir } from '../../../i18n';
import { bottomNotice } from '../../bottomNotices';
import { LAYERS } from '../../layers';
import { Portal } from '../../Portal';
import { EsperaDelServidor } from './EsperaDelServidor';
import styles from './PilaDeAvisos.module.css';

const LIFE = { error: 6000, exito: 4000, info: 4000 };
const MOST = 3;

const ICONS = { error: CircleAlert, exito: CircleCheck, info: Info };

interface Aviso {
  id: string;
  mensaje: string;
  tipo: keyof typeof LIFE;
}

/** The last failures and other news, each for a few seconds. Mounted once for the whole page. */
export function PilaDeAvisos() {
  const [notices, setNotices] = useState<readonly Aviso[]>([]);
  const timers = useRef(new Map<string, ReturnType<typeof setTimeout>>());

  const remove = (id: string) => {
    clearTimeout(timers.current.get(id));
    timers.current.delete(id);
    setNotices((current) => current.filter((notice) => notice.id !== id));
  };

  useEffect(() => {
    const running = timers.current;
    const show = (notice: Aviso, duration = LIFE[notice.tipo]) => {
      setNotices((current) => [...current, notice].slice(-MOST));
      running.set(
        notice.id,
        setTimeout(() => {
          running.delete(notice.id);
          setNotices((current) => current.filter(({ id }) => id !== notice.id));
        }, duration),
      );
    };
    const stops = [
      eventBus.on('error:show', (error) => show({ ...error, tipo: 'error' })),
      eventBus.on('notice:show', ({ duracion, ...notice }) => show(notice, duracion)),
    ];
    return () => {
      for (const stop of stops) stop();
      for (const timer of running.values()) clearTimeout(timer);
      running.clear();
    };
  }, []);

  // The region stands there before its first text, or it would not be read out.
  return (
    <Portal>
      <div
        ref={bottomNotice}
        role="status"
        aria-live="assertive"
        className={styles.stack}
        style={{ zIndex: LAYERS.errorToast }}
      >
        <EsperaDelServidor />
        {notices.map(({ id, mensaje, tipo }) => {
          const Icon = ICONS[tipo];
          return (
            <div key={id} className={styles.toast} data-tipo={tipo}>
              <Icon size={16} aria-hidden="true" className={styles.icon} />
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
          );
        })}
      </div>
    </Portal>
  );
}
