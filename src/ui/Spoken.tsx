import type { ReactNode } from 'react';
import styles from './Spoken.module.css';

/**
 * What is said aloud when it changes, and seen by nobody: what others learn by looking. It has to stand there
 * before, empty.
 */
export const Spoken = ({ children }: { children: ReactNode }) => (
  <span role="status" className={styles.spoken}>
    {children}
  </span>
);
