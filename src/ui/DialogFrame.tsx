import { useEffect, useState } from 'react';
import { traducir } from '../i18n';
import { askBeforeLeaving } from '../platform/askBeforeLeaving';
import { DialogLayer, type DialogLayerProps } from './DialogLayer';
import { DialogoDeConfirmacion } from './kit/dialogs/DialogoDeConfirmacion';

interface DialogFrameProps extends Omit<DialogLayerProps, 'stays'> {
  /**
   * Something was written that closing would lose: a slip beside the dialog then has no effect, and Escape
   * and leaving the page ask first.
   */
  unsaved?: boolean;
  /** Escape doesn't ask. */
  dropsOnEscape?: boolean;
}

/**
 * What every dialog stands in: over the page, centred, alone with the keyboard. Of several, the one
 * that opened last lies on top.
 */
export function DialogFrame({
  onClose,
  unsaved = false,
  dropsOnEscape = false,
  ...layer
}: DialogFrameProps) {
  const [isAsking, setAsking] = useState(false);
  useEffect(() => (unsaved ? askBeforeLeaving() : undefined), [unsaved]);
  return (
    <>
      <DialogLayer
        {...layer}
        stays={unsaved}
        onClose={(how) => {
          if (!unsaved) onClose?.(how);
          else if (how === 'escape' && dropsOnEscape) onClose?.(how);
          else if (how === 'escape') setAsking(true);
        }}
      />
      <DialogoDeConfirmacion
        isOpen={isAsking}
        tone="danger"
        title={traducir('¿Descartar lo que escribiste?')}
        confirmLabel={traducir('Descartarlo')}
        cancelLabel={traducir('Seguir escribiendo')}
        zIndex={layer.zIndex}
        onCancel={() => setAsking(false)}
        onConfirm={() => {
          setAsking(false);
          onClose?.('escape');
        }}
      />
    </>
  );
}
