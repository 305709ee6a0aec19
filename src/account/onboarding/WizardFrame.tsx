import { type ReactNode, useRef } from 'react';
import { classes } from '../../ui/classes';
import { useDialogFocus } from '../../ui/dialogFocus';
import { LAYERS } from '../../ui/layers';
import { useOverlay } from '../../ui/overlays';
import { Portal } from '../../ui/Portal';
import styles from './Wizard.module.css';

interface FrameProps {
  label: string;
  size?: 'step' | 'wide';
  children: ReactNode;
}

/** Only the wizard's own buttons close it, so that no typed name is lost by a slip. */
export function WizardFrame({ label, size, children }: FrameProps) {
  const panel = useRef<HTMLDivElement>(null);
  useOverlay({ inside: panel, press: 'ignore', closesOnEscape: false, onClose: () => {} });
  useDialogFocus(panel);
  return (
    <Portal>
      <div
        className={classes('fixed inset-0', styles.backdrop)}
        style={{ zIndex: LAYERS.wizardBackdrop }}
      />
      <div className={styles.centre} style={{ zIndex: LAYERS.wizard }}>
        <div
          ref={panel}
          role="dialog"
          aria-modal="true"
          aria-label={label}
          tabIndex={-1}
          className={classes(styles.panel, size && styles[size])}
        >
          {children}
        </div>
      </div>
    </Portal>
  );
}
