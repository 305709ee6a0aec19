import type { ReactNode } from 'react';
import { classes } from '../../ui/classes';
import { DialogFrame } from '../../ui/DialogFrame';
import { LAYERS } from '../../ui/layers';
import styles from './Wizard.module.css';

interface FrameProps {
  label: string;
  wide: boolean;
  onEscape?: () => void;
  children: ReactNode;
}

/** A press beside the wizard never closes it, so that no typed name is lost by a slip. */
export function WizardFrame({ label, wide, onEscape, children }: FrameProps) {
  return (
    <DialogFrame
      label={label}
      zIndex={LAYERS.wizard}
      className={classes(styles.panel, wide && styles.wide)}
      onClose={(how) => how === 'escape' && onEscape?.()}
    >
      {children}
    </DialogFrame>
  );
}
