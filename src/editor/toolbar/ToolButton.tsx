import type { MouseEvent, ReactNode } from 'react';
import { classes } from '../../ui/classes';
import styles from './toolbar.module.css';

interface ToolButtonProps {
  /** What it does, as its tooltip. */
  label: string;
  onClick: (event: MouseEvent) => void;
  /** It has nothing to work on now. */
  isIdle?: boolean;
  color?: string;
  children: ReactNode;
}

/** A button of our own among those of the framework. Pressing it leaves the selection as it is. */
export const ToolButton = ({ label, onClick, isIdle, color, children }: ToolButtonProps) => (
  <button
    type="button"
    title={label}
    aria-label={label}
    aria-disabled={isIdle || undefined}
    className={classes(styles.button, isIdle && styles.idle)}
    style={{ color }}
    onMouseDown={(event) => event.preventDefault()}
    onClick={isIdle ? undefined : onClick}
  >
    {children}
  </button>
);
