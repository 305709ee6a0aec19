import type { ReactNode } from 'react';
import type { Icono } from '../menu/types';
import styles from './DialogHeader.module.css';

interface DialogHeaderProps {
  titleId: string;
  Icono?: Icono;
  /** Colour of the icon, with a light tint of it around. */
  color?: string;
  title: ReactNode;
  subtitle?: ReactNode;
}

export function DialogHeader({
  titleId,
  Icono,
  color = 'var(--blue)',
  title,
  subtitle,
}: DialogHeaderProps) {
  return (
    <header className={styles.header}>
      {Icono && (
        <span className={styles.badge} style={{ color }}>
          <Icono size={18} />
        </span>
      )}
      <div className={styles.texts}>
        <h2 id={titleId}>{title}</h2>
        {subtitle && <p>{subtitle}</p>}
      </div>
    </header>
  );
}
