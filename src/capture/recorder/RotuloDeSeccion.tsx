import type { ReactNode } from 'react';
import styles from './recorder.module.css';

export const RotuloDeSeccion = ({ color, children }: { color: string; children: ReactNode }) => (
  <span className={styles.caption} style={{ color }}>
    {children}
  </span>
);
