import { type CSSProperties, type ReactNode, useEffect, useRef } from 'react';
import { arrangeNotices } from './bottomNotices';
import { classes } from './classes';
import styles from './DialogFrame.module.css';
import { useDialogFocus } from './dialogFocus';
import { useFieldsBeforeEscape } from './fieldsBeforeEscape';
import { LAYERS } from './layers';
import { useOverlay } from './overlays';
import { Portal } from './Portal';

export interface DialogLayerProps {
  /** Escape, or a whole click beside the dialog. Without it the dialog can't be closed this way. */
  onClose?: (how: 'escape' | 'press') => void;
  /** What a phone's Back does, else the same as Escape. False: it leads on to the step before. */
  onBack?: (() => boolean) | undefined;
  /** Escape is left to whoever opened the dialog. */
  leavesEscape?: boolean;
  busy?: boolean;
  /** A click beside the dialog has no effect. */
  stays?: boolean;
  labelledBy?: string;
  label?: string;
  /** How dark the page behind gets. */
  dim?: number;
  zIndex?: number;
  className?: string;
  style?: CSSProperties;
  children: ReactNode;
}

/** Holds a dialog over the page, alone with the keyboard. Most want a `DialogFrame`, which minds what was written. */
export function DialogLayer({
  onClose,
  onBack,
  leavesEscape = false,
  busy = false,
  stays = false,
  labelledBy,
  label,
  dim = 0.45,
  zIndex = LAYERS.dialog,
  className,
  style,
  children,
}: DialogLayerProps) {
  const layer = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLDivElement>(null);
  useDialogFocus(panel);
  const isWriting = useFieldsBeforeEscape(panel);
  useEffect(() => {
    arrangeNotices();
    return arrangeNotices;
  }, []);
  useOverlay({
    inside: panel,
    press: layer,
    closesOnEscape: () => !leavesEscape && !isWriting(),
    stays,
    onBack,
    onClose: (how) => onClose?.(how),
  });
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
    </Portal>
  );
}
