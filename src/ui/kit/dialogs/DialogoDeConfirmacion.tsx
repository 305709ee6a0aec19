import { CircleAlert, Info, TriangleAlert } from 'lucide-react';
import { type FormEvent, type ReactNode, useId } from 'react';
import { useIsServerAwaited } from '../../../backend/untilAnswered';
import { traducir } from '../../../i18n';
import { BotonesDeConfirmacion } from '../../BotonesDeConfirmacion';
import { DialogLayer } from '../../DialogLayer';
import { useConfirmacion } from '../../useConfirmacion';
import { DialogHeader } from './DialogHeader';
import styles from './DialogoDeConfirmacion.module.css';

const TONES = {
  warning: { color: 'var(--yellow)', Icono: TriangleAlert, variant: 'primary' },
  danger: { color: 'var(--red)', Icono: CircleAlert, variant: 'danger' },
  info: { color: 'var(--blue)', Icono: Info, variant: 'primary' },
} as const;

const LISTED = 5;

export interface DialogoDeConfirmacionProps {
  isOpen: boolean;
  tone?: keyof typeof TONES;
  title: ReactNode;
  message?: ReactNode;
  /** What it is about, one line each. */
  items?: readonly string[];
  /** After the number of items that had no room. */
  itemsMoreLabel?: string;
  confirmLabel?: string;
  cancelLabel?: string;
  /** While its promise runs the dialog is busy, and a failure shows in the dialog. */
  onConfirm: () => unknown;
  onCancel: () => void;
  confirmDisabled?: boolean;
  isLoading?: boolean;
  zIndex?: number;
  /** What else there is to choose. */
  children?: ReactNode;
}

/** Asks before a step. It never closes by itself: the caller turns `isOpen` off. */
export function DialogoDeConfirmacion({ isOpen, ...dialog }: DialogoDeConfirmacionProps) {
  return isOpen ? <Dialogo {...dialog} /> : null;
}

function Dialogo({
  tone = 'warning',
  title,
  message,
  items = [],
  itemsMoreLabel = traducir('más'),
  confirmLabel = traducir('Continuar'),
  cancelLabel,
  onConfirm,
  onCancel,
  confirmDisabled = false,
  isLoading = false,
  zIndex,
  children,
}: Omit<DialogoDeConfirmacionProps, 'isOpen'>) {
  const titleId = useId();
  const { ocupado, error, ejecutar } = useConfirmacion(onConfirm, true, isLoading);
  const { color, Icono, variant } = TONES[tone] ?? TONES.warning;
  // What waits for a server that is away goes on without the dialog.
  const isServerAwaited = useIsServerAwaited();
  const mayLeave = !ocupado || isServerAwaited;

  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (!confirmDisabled) ejecutar();
  };
  return (
    <DialogLayer
      labelledBy={titleId}
      busy={ocupado}
      zIndex={zIndex}
      className={styles.dialog}
      onClose={() => mayLeave && onCancel()}
    >
      <form className={styles.body} onSubmit={submit}>
        <DialogHeader titleId={titleId} Icono={Icono} color={color} title={title} />
        {message && <div className={styles.message}>{message}</div>}
        {items.length > 0 && (
          <ul className={styles.items}>
            {items.slice(0, LISTED).map((item, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: names may repeat, and never move.
              <li key={index} title={item}>
                {item}
              </li>
            ))}
            {items.length > LISTED && (
              <li className={styles.more}>
                {traducir('y ')}
                {items.length - LISTED} {itemsMoreLabel}
              </li>
            )}
          </ul>
        )}
        {children}
        {error && (
          <p role="alert" className={styles.error}>
            {error}
          </p>
        )}
        <BotonesDeConfirmacion
          className={styles.buttons}
          cancelLabel={ocupado && mayLeave ? traducir('Cerrar') : cancelLabel}
          confirmLabel={confirmLabel}
          confirmVariant={variant}
          disabled={!mayLeave}
          confirmDisabled={confirmDisabled}
          loading={ocupado}
          takesFocus
          onCancel={onCancel}
          onConfirm={ejecutar}
        />
      </form>
    </DialogLayer>
  );
}
