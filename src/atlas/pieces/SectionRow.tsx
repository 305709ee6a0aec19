import type { CSSProperties, KeyboardEvent, MouseEvent, ReactNode } from 'react';
import { classes } from '../../ui/classes';
import type { Icono } from '../../ui/kit';
import { IconBadge } from './IconBadge';
import styles from './pieces.module.css';

interface SectionRowProps {
  Icono?: Icono;
  /** Of the icon. */
  color?: string;
  titulo: ReactNode;
  /** Under the title. */
  apoyo?: ReactNode;
  derecha?: ReactNode;
  onClick?: (event: MouseEvent | KeyboardEvent) => void;
  /** Nothing stands above it. */
  primera?: boolean;
  title?: string;
  apagada?: boolean;
  estiloTitulo?: CSSProperties;
}

/** One thing of a section. What stands in it may have buttons of its own. */
export function SectionRow(props: SectionRowProps) {
  const { Icono, color, titulo, apoyo, derecha, onClick, title, estiloTitulo } = props;
  const { primera = false, apagada = false } = props;
  const press = onClick && {
    role: 'button',
    tabIndex: 0,
    onClick,
    onKeyDown(event: KeyboardEvent) {
      const isPress = event.key === 'Enter' || event.key === ' ';
      if (!isPress || event.target !== event.currentTarget) return;
      event.preventDefault();
      onClick(event);
    },
  };
  return (
    <div className={classes(styles.row, primera && styles.first, apagada && styles.faded)}>
      <div className={styles.rowInside} title={title} {...press}>
        {Icono && (
          <IconBadge Icono={Icono} color={color ?? 'var(--text-tertiary)'} size={32} icono={15} />
        )}
        <div className={styles.rowWords}>
          <div className={styles.rowTitle} style={estiloTitulo}>
            {titulo}
          </div>
          {apoyo}
        </div>
        {derecha}
      </div>
    </div>
  );
}
