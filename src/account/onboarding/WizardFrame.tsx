import type { ReactNode } from 'react';
import { classes } from '../../ui/classes';
import { DialogFrame } from '../../ui/DialogFrame';
import { LAYERS } from '../../ui/layers';
import styles from './Wizard.module.css';

interface FrameProps {
  label: string;
  wide: boolean;
  onEscape?: () => void;
  onBack?: () => boolean;
  /** Something was written that a phone's Back would lose. */
  unsaved?: boolean;
  children: ReactNode;
}

/** A press beside the wizard never closes it, so that no typed name is lost by a slip. */
export function WizardFrame({ label, wide, onEscape, onBack, unsaved, children }: FrameProps) {
  return (
    <DialogFrame
      label={label}
      zIndex={LAYERS.wizard}
      className={classes(styles.panel, wide && styles.wide)}
      unsaved={unsaved}
      dropsOnEscape
      onBack={onBack}
      onClose={(how) => how === 'escape' && onEscape?.()}
    >
      {children}
    </DialogFrame>
  );
}
