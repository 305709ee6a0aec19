import type { CSSProperties, ReactNode } from 'react';
import { classes } from '../classes';
import styles from './CabeceraDeGrupo.module.css';
import type { Icono } from './menu/types';

interface CabeceraDeGrupoProps {
  titulo: string;
  n?: number;
  /** How many of them are done. */
  hechas?: number | null;
  /** Between the title and the count. */
  accion?: ReactNode;
  color?: string;
  colorTitulo?: string;
  Icono?: Icono;
  style?: CSSProperties;
  onClick?: () => void;
  title?: string;
}

/** Heads a group of rows with its count. */
export function CabeceraDeGrupo({
  titulo,
  n = 0,
  hechas = null,
  accion,
  color,
  colorTitulo,
  Icono,
  style,
  onClick,
  title,
}: CabeceraDeGrupoProps) {
  const count = hechas === null ? n || null : `${hechas}/${n}`;
  const contents = (
    <>
      {Icono && (
        <span className={styles.icon} style={{ color }} aria-hidden="true">
          <Icono size={13} />
        </span>
      )}
      <span className={styles.title} style={{ color: colorTitulo }}>
        {titulo}
      </span>
      {accion}
      {count !== null && <span className={styles.count}>{count}</span>}
    </>
  );
  if (!onClick) {
    return (
      <div className={styles.header} style={style}>
        {contents}
      </div>
    );
  }
  return (
    <button
      type="button"
      className={classes(styles.header, styles.button)}
      style={style}
      title={title}
      onClick={onClick}
    >
      {contents}
    </button>
  );
}
