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
  confirmVariant?: 'primary' | 'danger';
  /** Both buttons. */
  disabled?: boolean;
  confirmDisabled?: boolean;
  loading?: boolean;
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
  confirmVariant = 'primary',
  disabled = false,
  confirmDisabled = false,
  loading = false,
  secondaryButton,
  className,
}: BotonesDeConfirmacionProps) {
  const destroys = confirmVariant === 'danger';
  return (
    <div className={classes(styles.row, className)}>
      {secondaryButton && <div className={styles.secondary}>{secondaryButton}</div>}
      <Button data-foco={destroys || undefined} disabled={disabled} onClick={onCancel}>
        {cancelLabel}
      </Button>
      <Button
        variant={confirmVariant}
        data-foco={!destroys || undefined}
        disabled={(disabled && !loading) || confirmDisabled}
        busy={loading}
        onClick={onConfirm}
      >
        {confirmLabel}
      </Button>
    </div>
  );
}
