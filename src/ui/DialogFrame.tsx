import { type CSSProperties, type ReactNode, useEffect, useRef, useState } from 'react';
import { traducir } from '../i18n';
import { askBeforeLeaving } from '../platform/askBeforeLeaving';
import { classes } from './classes';
import styles from './DialogFrame.module.css';
import { useDialogFocus } from './dialogFocus';
import { useFieldsBeforeEscape } from './fieldsBeforeEscape';
import { DialogoDeConfirmacion } from './kit/dialogs/DialogoDeConfirmacion';
import { LAYERS } from './layers';
import { useOverlay } from './overlays';
import { Portal } from './Portal';

interface DialogFrameProps {
  /** Escape, or a whole click beside the dialog. Without it the dialog can't be closed this way. */
  onClose?: (how: 'escape' | 'press') => void;
  busy?: boolean;
  /**
   * Something was written that closing would lose: a slip beside the dialog then has no effect, and Escape
   * and leaving the page ask first.
   */
  unsaved?: boolean;
  /** Escape doesn't ask. */
  dropsOnEscape?: boolean;
  labelledBy?: string;
  label?: string;
  /** How dark the page behind gets. */
  dim?: number;
  zIndex?: number;
  className?: string;
  style?: CSSProperties;
  children: ReactNode;
}

/**
 * What every dialog stands in: over the page, centred, alone with the keyboard. Of several, the one
 * that opened last lies on top.
 */
export function DialogFrame({
  onClose,
  busy = false,
  unsaved = false,
  dropsOnEscape = false,
  labelledBy,
  label,
  dim = 0.45,
  zIndex = LAYERS.dialog,
  className,
  style,
  children,
}: DialogFrameProps) {
  const layer = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLDivElement>(null);
  useDialogFocus(panel);
  const isWriting = useFieldsBeforeEscape(panel);
  const [isAsking, setAsking] = useState(false);
  useOverlay({
    inside: panel,
    press: layer,
    closesOnEscape: () => !isWriting(),
    stays: unsaved,
    onClose(how) {
      if (!unsaved) onClose?.(how);
      else if (how === 'escape' && dropsOnEscape) onClose?.(how);
      else if (how === 'escape') setAsking(true);
    },
  });
  useEffect(() => (unsaved ? askBeforeLeaving() : undefined), [unsaved]);
  return (
    <Portal>
      {/* The two plain names tell others that a dialog covers the page. */}
      <div ref={layer} className={classes('fixed inset-0', styles.layer)} style={{ zIndex }}>
        {/* biome-ignore lint/a11y/noStaticElementInteractions: the press is only kept from having an effect. */}
        <div
          className={styles.backdrop}
          style={{ background: `rgb(0 0 0 / ${dim})` }}
          // A press beside the dialog must not take the keyboard out of it.
          onMouseDown={(event) => event.preventDefault()}
        />
        <div
          ref={panel}
          role="dialog"
          aria-modal="true"
          aria-busy={busy || undefined}
          aria-labelledby={labelledBy}
          aria-label={label}
          tabIndex={-1}
          className={classes(styles.panel, className)}
          style={style}
        >
          {children}
        </div>
      </div>
      <DialogoDeConfirmacion
        isOpen={isAsking}
        tone="danger"
        title={traducir('¿Descartar lo que escribiste?')}
        confirmLabel={traducir('Descartarlo')}
        cancelLabel={traducir('Seguir escribiendo')}
        zIndex={zIndex}
        onCancel={() => setAsking(false)}
        onConfirm={() => {
          setAsking(false);
          onClose?.('escape');
        }}
      />
    </Portal>
  );
}
