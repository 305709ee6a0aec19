import { type ReactNode, useState } from 'react';
import { traducir } from '../../../i18n';
import { Field, TextInput } from '../../Field';
import styles from './ConfirmarAccionModal.module.css';
import { DialogoDeConfirmacion } from './DialogoDeConfirmacion';

export interface ConfirmarAccionModalProps {
  isOpen: boolean;
  title: ReactNode;
  message?: ReactNode;
  /** What it is done to. */
  itemName?: string | null;
  /** How many more things go with it. */
  childCount?: number;
  childLabel?: string;
  /** Must be typed before the action can be confirmed. */
  confirmPhrase?: string;
  primaryButtonLabel?: string;
  isLoading?: boolean;
  /** While its promise runs the dialog is busy, and a failure shows in the dialog. */
  onConfirm: () => unknown;
  onCancel: () => void;
  zIndexBase?: number;
}

/** Asks before something is deleted, revoked or left. The caller closes it, by `isOpen`. */
export function ConfirmarAccionModal({ isOpen, ...dialog }: ConfirmarAccionModalProps) {
  return isOpen ? <Dialogo {...dialog} /> : null;
}

function Dialogo({
  itemName,
  childCount = 0,
  childLabel = traducir('elementos adentro'),
  confirmPhrase = '',
  primaryButtonLabel = traducir('Eliminar'),
  zIndexBase,
  ...dialog
}: Omit<ConfirmarAccionModalProps, 'isOpen'>) {
  const [typed, setTyped] = useState('');
  const phrase = confirmPhrase.trim();
  return (
    <DialogoDeConfirmacion
      {...dialog}
      isOpen
      tone="danger"
      confirmLabel={primaryButtonLabel}
      confirmDisabled={typed.trim() !== phrase}
      zIndex={zIndexBase}
    >
      {(itemName || childCount > 0) && (
        <div className={styles.item}>
          {itemName && <strong>{itemName}</strong>}
          {childCount > 0 && (
            <span>
              {childCount} {childLabel}
            </span>
          )}
        </div>
      )}
      {phrase && (
        <Field label={traducir('Escribí «{{frase}}» para confirmar', { frase: phrase })}>
          <TextInput
            data-foco
            autoComplete="off"
            spellCheck={false}
            value={typed}
            onChange={(event) => setTyped(event.target.value)}
          />
        </Field>
      )}
    </DialogoDeConfirmacion>
  );
}
