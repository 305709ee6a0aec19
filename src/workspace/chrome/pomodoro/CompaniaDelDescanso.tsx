import { getPomodoroPrefs, type PomodoroSnapshot } from '../../../backend/pomodoro';
import { traducir } from '../../../i18n';
import { POMODORO_BREAK } from '../../../records/pomodoro';
import styles from './FilaPomodoro.module.css';

const IDEAS = [
  traducir('Mirá por la ventana un rato'),
  traducir('Buen momento para tomar agua'),
  traducir('Estirá el cuello y los hombros'),
  traducir('Caminá un poco'),
];

/** For whoever wants to be asked for ten seconds. */
const CONSIGNAS = [
  traducir('Diez segundos: mirá lo más lejos que puedas'),
  traducir('Diez segundos: cerrá los ojos y respirá hondo'),
  traducir('Diez segundos: seguí con la vista algo que se mueva'),
];

/** Something to do in a break: one for each, chosen by the time at which it ends. */
export function CompaniaDelDescanso({ pomodoro }: { pomodoro: PomodoroSnapshot }) {
  const { fase, corriendo, finMs } = pomodoro;
  if (fase !== POMODORO_BREAK || !corriendo) return null;
  const choice = getPomodoroPrefs().checkin ? CONSIGNAS : IDEAS;
  return (
    <p className={styles.company}>{choice[Math.floor((finMs ?? 0) / 1000) % choice.length]}</p>
  );
}
