import { BellOff, Pause, Play, SkipForward, Square, Timer } from 'lucide-react';
import {
  type CSSProperties,
  type MouseEvent,
  type RefObject,
  useLayoutEffect,
  useRef,
} from 'react';
import {
  getPomodoroPrefs,
  type PomodoroSnapshot,
  pausePomodoro,
  requestPomodoroPermission,
  resumePomodoro,
  silencePomodoroAlarm,
  skipPomodoroPhase,
  startPomodoro,
  stopPomodoro,
} from '../../../backend/pomodoro';
import { traducir } from '../../../i18n';
import { IS_NATIVE } from '../../../platform/detect';
import { formatMmSs } from '../../../records/pomodoro';
import { classes } from '../../../ui/classes';
import { BotonDePomodoro } from './BotonDePomodoro';
import { CompaniaDelDescanso } from './CompaniaDelDescanso';
import styles from './FilaPomodoro.module.css';
import { colorDeFase, nombreDeFase } from './fase';
import { usePomodoro } from './usePomodoro';

/** The timer with all that can be done with it now. */
export function FilaPomodoro() {
  const pomodoro = usePomodoro();
  const { activo, pausado, restanteMs, totalMs } = pomodoro;
  const color = colorDeFase(pomodoro.fase);
  const row = useRef<HTMLElement>(null);
  useFocoQueSigue(row, activo);

  return (
    <section
      ref={row}
      className={classes(styles.row, pausado && styles.paused)}
      aria-label="Pomodoro"
      data-fase={pomodoro.fase}
      style={{ '--phase': color } as CSSProperties}
    >
      <div className={styles.head}>
        <Timer size={14} aria-hidden="true" className={styles.icon} />
        <div className={styles.texts}>
          <span className={styles.title}>{activo ? nombreDeFase(pomodoro.fase) : 'Pomodoro'}</span>
          <span className={styles.subtitle}>{bajada(pomodoro)}</span>
        </div>
        {activo ? (
          <span className={styles.time}>{formatMmSs(restanteMs)}</span>
        ) : (
          <button type="button" className={styles.start} onClick={() => void empezar()}>
            {traducir('Empezar')}
          </button>
        )}
      </div>
      {activo && (
        <>
          <div className={styles.track}>
            <div
              className={styles.progress}
              style={{ width: `${(1 - Math.min(1, restanteMs / totalMs)) * 100}%` }}
            />
          </div>
          <div className={styles.actions}>
            <AccionPrincipal pomodoro={pomodoro} color={color} />
          </div>
          <div className={styles.actions}>
            <OtrasAcciones pomodoro={pomodoro} />
          </div>
          <CompaniaDelDescanso pomodoro={pomodoro} />
        </>
      )}
    </section>
  );
}

/** Starting and ending take away the very button that was pressed: the next one gets its focus. */
function useFocoQueSigue(row: RefObject<HTMLElement | null>, activo: boolean): void {
  const before = useRef(activo);
  useLayoutEffect(() => {
    if (before.current === activo) return;
    before.current = activo;
    if (document.activeElement === document.body) row.current?.querySelector('button')?.focus();
  }, [row, activo]);
}

function AccionPrincipal({ pomodoro, color }: { pomodoro: PomodoroSnapshot; color: string }) {
  const { sonando, corriendo } = pomodoro;
  const look = { color, relleno: true };
  if (sonando) {
    const texto = traducir('Listo');
    return (
      <BotonDePomodoro {...look} Icono={BellOff} texto={texto} onClick={silencePomodoroAlarm} />
    );
  }
  if (corriendo) {
    const texto = traducir('Pausar');
    return <BotonDePomodoro {...look} Icono={Pause} texto={texto} onClick={pausePomodoro} />;
  }
  const texto = traducir('Reanudar');
  return <BotonDePomodoro {...look} Icono={Play} texto={texto} onClick={resumePomodoro} />;
}

function OtrasAcciones({ pomodoro: { sonando, corriendo } }: { pomodoro: PomodoroSnapshot }) {
  return (
    <>
      {sonando && corriendo && (
        <BotonDePomodoro Icono={Pause} texto={traducir('Pausar')} onClick={pausePomodoro} />
      )}
      {!sonando && corriendo && (
        <BotonDePomodoro
          Icono={SkipForward}
          texto={traducir('Saltar')}
          onClick={skipPomodoroPhase}
        />
      )}
      <BotonDePomodoro Icono={Square} texto={traducir('Terminar')} onClick={terminar} />
    </>
  );
}

/** It appears under the pointer that has just started the timer, perhaps with a double click. */
function terminar({ detail }: MouseEvent): void {
  if (detail < 2) stopPomodoro();
}

function bajada({ activo, sonando, pausado }: PomodoroSnapshot): string {
  if (!activo) {
    const { focusMin, breakMin } = getPomodoroPrefs();
    return `${focusMin} + ${breakMin} min`;
  }
  if (sonando) return traducir('Terminó el bloque');
  return pausado ? traducir('En pausa') : traducir('Te aviso al terminar');
}

/** A browser's question may stay unanswered for as long as the person likes: the time runs meanwhile. */
async function empezar(): Promise<void> {
  const answer = requestPomodoroPermission();
  if (IS_NATIVE) await answer;
  startPomodoro();
}
