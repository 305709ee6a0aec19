import type { CSSProperties, ReactNode } from 'react';
import type { Icono } from '../../ui/kit';
import styles from './pieces.module.css';

interface SectionHeaderProps {
  titulo: string;
  n?: number;
  Icono?: Icono;
  color?: string;
  /** At the right end. */
  accion?: ReactNode;
  style?: CSSProperties;
}

/** Heads a section of an entity's page. */
export const SectionHeader = ({
  titulo,
  n = 0,
  Icono,
  color,
  accion,
  style,
}: SectionHeaderProps) => (
  <div className={styles.header} style={style}>
    {Icono && (
      <span className={styles.headerIcon} style={{ color }} aria-hidden="true">
        <Icono size={14} />
      </span>
    )}
    <h3>{titulo}</h3>
    {n > 0 && <span className={styles.count}>{n}</span>}
    {accion && <div className={styles.headerAction}>{accion}</div>}
  </div>
);
