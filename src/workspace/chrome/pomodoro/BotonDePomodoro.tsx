import type { LucideIcon } from 'lucide-react';
import type { CSSProperties, MouseEvent } from 'react';
import { classes } from '../../../ui/classes';
import styles from './FilaPomodoro.module.css';

interface BotonDePomodoroProps {
  Icono: LucideIcon;
  texto: string;
  /** The colour of the phase. */
  color?: string;
  relleno?: boolean;
  onClick: (event: MouseEvent) => void;
}

export function BotonDePomodoro({ Icono, texto, color, relleno, onClick }: BotonDePomodoroProps) {
  return (
    <button
      type="button"
      className={classes(styles.action, relleno && styles.filled)}
      style={{ '--phase': color } as CSSProperties}
      onClick={onClick}
    >
      <Icono size={12} aria-hidden="true" />
      {texto}
    </button>
  );
}
