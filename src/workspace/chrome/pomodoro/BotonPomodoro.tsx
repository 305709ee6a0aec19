import { BellRing, Timer } from 'lucide-react';
import { type CSSProperties, useRef, useState } from 'react';
import { traducir } from '../../../i18n';
import { formatMmSs } from '../../../records/pomodoro';
import { classes } from '../../../ui/classes';
import { LAYERS } from '../../../ui/layers';
import { Popover } from '../Popover';
import styles from './BotonPomodoro.module.css';
import { FilaPomodoro } from './FilaPomodoro';
import { colorDeFase, nombreDeFase } from './fase';
import { usePomodoro } from './usePomodoro';

/** The timer in the top bar: the time that is left, and on a press all the rest. */
export function BotonPomodoro({ className }: { className?: string }) {
  const button = useRef<HTMLButtonElement>(null);
  const [open, setOpen] = useState(false);
  const { activo, sonando, pausado, fase, restanteMs } = usePomodoro();
  const time = formatMmSs(restanteMs);
  const title = activo
    ? [nombreDeFase(fase), time, pausado && traducir('En pausa')].filter(Boolean).join(' · ')
    : 'Pomodoro';
  const Icono = sonando ? BellRing : Timer;
  return (
    <>
      <button
        ref={button}
        type="button"
        title={title}
        aria-label="Pomodoro"
        aria-haspopup="dialog"
        aria-expanded={open}
        className={classes(className, activo && styles.active, pausado && styles.paused)}
        style={{ '--phase': colorDeFase(fase) } as CSSProperties}
        onClick={() => setOpen(!open)}
      >
        <Icono
          size={14}
          aria-hidden="true"
          data-progress={sonando || undefined}
          className={sonando ? styles.ringing : undefined}
        />
        {activo && <span className={styles.time}>{time}</span>}
      </button>
      {open && (
        <Popover
          trigger={button}
          label="Pomodoro"
          width={260}
          separacion={8}
          zIndex={LAYERS.userMenu}
          onClose={() => setOpen(false)}
        >
          <FilaPomodoro />
        </Popover>
      )}
    </>
  );
}
