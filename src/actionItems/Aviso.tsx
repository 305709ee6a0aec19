import { TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import { traducir } from '../i18n';
import styles from './Aviso.module.css';

interface AvisoProps {
  children: ReactNode;
  onReintentar?: () => void;
}

/** Something could not be saved or read. */
export const Aviso = ({ children, onReintentar }: AvisoProps) => (
  <p role="alert" className={styles.notice}>
    <TriangleAlert size={14} aria-hidden="true" />
    <span>{children}</span>
    {onReintentar && (
      <button type="button" onClick={onReintentar}>
        {traducir('Reintentar')}
      </button>
    )}
  </p>
);
