import type { ReactNode } from 'react';
import type { Icono } from '../../ui/kit';
import { IconBadge } from './IconBadge';
import styles from './pieces.module.css';

interface EmptySectionProps {
  Icono?: Icono;
  titulo?: string;
  texto?: string;
  cargando?: boolean;
  /** One row, for a section among others. */
  compacto?: boolean;
  /** Of the icon where it is compact. */
  color?: string;
  children?: ReactNode;
}

/** What a section of an entity's page shows while it has nothing, or doesn't know yet. */
export function EmptySection(props: EmptySectionProps) {
  const { Icono, titulo, texto, cargando, compacto, color, children } = props;
  if (cargando) {
    return (
      <div className={styles.loading} aria-busy="true">
        <span />
        <span />
        <span />
      </div>
    );
  }
  const words = (
    <div className={styles.emptyWords}>
      {titulo && <p className={styles.emptyTitle}>{titulo}</p>}
      {texto && <p>{texto}</p>}
    </div>
  );
  if (compacto) {
    return (
      <div className={styles.emptyRow}>
        {Icono && <IconBadge Icono={Icono} color={color ?? 'var(--text-subtle)'} />}
        {words}
        {children}
      </div>
    );
  }
  return (
    <div className={styles.empty}>
      {Icono && <IconBadge Icono={Icono} color="var(--text-tertiary)" size={40} icono={18} />}
      {words}
      {children}
    </div>
  );
}
