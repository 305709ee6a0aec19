import { Check, CircleAlert, X } from 'lucide-react';
import type { CSSProperties, MouseEvent, ReactNode } from 'react';
import { traducir } from '../../../i18n';
import { classes } from '../../classes';
import { oscurecerHastaContraste } from '../../colours';
import styles from './PildoraDeEstado.module.css';

export interface PildoraDeEstadoProps {
  /** "generating", "done", or anything else for a failure. */
  status: string;
  label: string;
  doneLabel?: string;
  accentColor?: string;
  /** Leads to the finished work. */
  onNavigate?: () => void;
  onDismiss?: () => void;
  actionLabel?: string;
  /** Takes the place of the status mark. */
  icon?: ReactNode;
  title?: string;
}

/** How a job in the background is doing. */
export function PildoraDeEstado({
  status,
  label,
  doneLabel,
  accentColor = '#0070F9',
  onNavigate,
  onDismiss,
  actionLabel,
  icon,
  title,
}: PildoraDeEstadoProps) {
  const isDone = status === 'done';
  const text = (isDone && doneLabel) || label;
  const navigate = isDone ? onNavigate : undefined;
  const only = (action: () => void) => (event: MouseEvent) => {
    event.stopPropagation();
    action();
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the button inside does the same.
    // biome-ignore lint/a11y/useKeyWithClickEvents: the button inside does the same.
    <div
      className={classes(styles.pill, navigate && styles.clickable)}
      style={
        { '--accent': accentColor, '--fill': oscurecerHastaContraste(accentColor) } as CSSProperties
      }
      title={title ?? text}
      onClick={navigate}
    >
      {icon ?? <StatusMark status={status} />}
      <span role="status" className={styles.label} data-status={status}>
        {text}
      </span>
      {navigate && (
        <button type="button" className={styles.action} onClick={only(navigate)}>
          {actionLabel || traducir('Ver →')}
        </button>
      )}
      {onDismiss && (
        <button
          type="button"
          className={styles.close}
          aria-label={traducir('Cerrar')}
          onClick={only(onDismiss)}
        >
          <X size={13} aria-hidden="true" />
        </button>
      )}
    </div>
  );
}

function StatusMark({ status }: { status: string }) {
  if (status === 'generating') return <span className={styles.working} data-progress="" />;
  if (status !== 'done') return <CircleAlert size={16} className={styles.failed} />;
  return (
    <span className={styles.done}>
      <Check size={11} strokeWidth={3} />
    </span>
  );
}
