import type { ReactNode } from 'react';
import { classes } from '../../ui/classes';
import { DialogFrame } from '../../ui/DialogFrame';
import { LAYERS } from '../../ui/layers';
import styles from './Wizard.module.css';

interface FrameProps {
  label: string;
  size?: 'step' | 'wide';
  children: ReactNode;
}

/** Only the wizard's own buttons close it, so that no typed name is lost by a slip. */
export function WizardFrame({ label, size, children }: FrameProps) {
  return (
    <DialogFrame
      leavesEscape
      label={label}
      zIndex={LAYERS.wizard}
      className={classes(styles.panel, size && styles[size])}
    >
      {children}
    </DialogFrame>
  );
}
