import { Check, CircleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import type { SaveState } from '../../backend/typedText';
import { traducir } from '../../i18n';
import { Spinner } from '../../ui/Spinner';
import styles from './SaveStatusPill.module.css';

interface SaveStatusPillProps {
  state: SaveState;
  /** "compact" shows the mark alone. */
  variant?: 'full' | 'compact';
}

const LOOKS: Partial<Record<SaveState, { text: string; mark: ReactNode }>> = {
  saving: { text: traducir('Guardando...'), mark: <Spinner size="xs" color="current" /> },
  saved: { text: traducir('Guardado'), mark: <Check size={13} strokeWidth={2.5} /> },
  error: { text: traducir('Error al guardar'), mark: <CircleAlert size={13} /> },
};

/** Whether what was typed last is safe. */
export function SaveStatusPill({ state, variant = 'full' }: SaveStatusPillProps) {
  const look = LOOKS[state];
  if (!look) return null;
  return (
    <span
      // It changes after each pause in typing: only what went wrong is said aloud.
      role={state === 'error' ? 'alert' : undefined}
      className={styles.pill}
      title={look.text}
      data-state={state}
      data-variant={variant}
    >
      <span aria-hidden="true">{look.mark}</span>
      <span className={styles.text}>{look.text}</span>
    </span>
  );
}
