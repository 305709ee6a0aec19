import { TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import styles from './Aviso.module.css';

interface AvisoProps {
  children: ReactNode;
}

/** Something could not be saved. */
export const Aviso = ({ children }: AvisoProps) => (
  <p role="alert" className={styles.notice}>
    <TriangleAlert size={14} aria-hidden="true" />
    <span>{children}</span>
  </p>
);
