import { traducir } from '../../../i18n';
import { POMODORO_BREAK, type PomodoroPhase } from '../../../records/pomodoro';

export const nombreDeFase = (fase: PomodoroPhase) =>
  fase === POMODORO_BREAK ? traducir('Descanso') : traducir('Foco');

export const colorDeFase = (fase: PomodoroPhase) =>
  fase === POMODORO_BREAK ? 'var(--orange)' : 'var(--blue)';
