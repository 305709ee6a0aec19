import type { LucideIcon } from 'lucide-react';
import type { CSSProperties } from 'react';
import styles from './FilaPomodoro.module.css';

interface BotonDePomodoroProps {
  Icono: LucideIcon;
  texto: string;
  /** The colour of the phase. */
  color?: string;
  relleno?: boolean;
  onClick: () => void;
}

export function BotonDePomodoro({ Icono, texto, color, relleno, onClick }: BotonDePomodoroProps) {
  return (
    <button
      type="button"
      className={styles.action}
      data-relleno={relleno || undefined}
      style={{ '--phase': color } as CSSProperties}
      onClick={onClick}
    >
      <Icono size={12} aria-hidden="true" />
      {texto}
    </button>
  );
}
