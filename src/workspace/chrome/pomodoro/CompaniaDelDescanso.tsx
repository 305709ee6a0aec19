import type { PomodoroSnapshot } from '../../../backend/pomodoro';
import { traducir } from '../../../i18n';
import { POMODORO_BREAK } from '../../../records/pomodoro';
import styles from './FilaPomodoro.module.css';

const IDEAS = [
  traducir('Mirá por la ventana un rato'),
  traducir('Buen momento para tomar agua'),
  traducir('Estirá el cuello y los hombros'),
  traducir('Caminá un poco'),
];

/** Something to do in a break: one idea for each, chosen by the time at which it ends. */
export function CompaniaDelDescanso({ pomodoro }: { pomodoro: PomodoroSnapshot }) {
  const { fase, corriendo, finMs } = pomodoro;
  if (fase !== POMODORO_BREAK || !corriendo) return null;
  return <p className={styles.company}>{IDEAS[Math.floor((finMs ?? 0) / 1000) % IDEAS.length]}</p>;
}
