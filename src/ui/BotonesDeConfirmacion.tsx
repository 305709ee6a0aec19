import type { ReactNode } from 'react';
import { traducir } from '../i18n';
import styles from './BotonesDeConfirmacion.module.css';
import { Button } from './Button';
import { classes } from './classes';

interface BotonesDeConfirmacionProps {
  onCancel?: () => void;
  onConfirm: () => void;
  cancelLabel?: string;
  confirmLabel?: string;
  confirmIcon?: ReactNode;
  /** The keys that confirm from a field, too. */
  confirmKeys?: string | undefined;
  confirmVariant?: 'primary' | 'danger';
  /** Both buttons. */
  disabled?: boolean;
  confirmDisabled?: boolean;
  loading?: boolean;
  /** The keyboard starts on the button that does no harm. */
  takesFocus?: boolean;
  /** Stands apart, at the other end of the row. */
  secondaryButton?: ReactNode;
  className?: string;
}

/** The row of buttons at the foot of a dialog. */
export function BotonesDeConfirmacion({
  onCancel,
  onConfirm,
  cancelLabel = traducir('Cancelar'),
  confirmLabel = traducir('Confirmar'),
  confirmIcon,
  confirmKeys,
  confirmVariant = 'primary',
  disabled = false,
  confirmDisabled = false,
  loading = false,
  takesFocus = false,
  secondaryButton,
  className,
}: BotonesDeConfirmacionProps) {
  const first = takesFocus && (confirmVariant === 'danger' ? 'cancel' : 'confirm');
  return (
    <div className={classes(styles.row, className)}>
      {secondaryButton && <div className={styles.secondary}>{secondaryButton}</div>}
      <Button data-foco={first === 'cancel' || undefined} disabled={disabled} onClick={onCancel}>
        {cancelLabel}
      </Button>
      <Button
        variant={confirmVariant}
        data-foco={first === 'confirm' || undefined}
        disabled={(disabled && !loading) || confirmDisabled}
        busy={loading}
        icon={confirmIcon}
        onClick={onConfirm}
      >
        {confirmLabel}
        {confirmKeys && (
          <span aria-hidden="true" className={styles.keys}>
            {confirmKeys}
          </span>
        )}
      </Button>
    </div>
  );
}
