import type { CSSProperties } from 'react';
import type { Icono } from '../../ui/kit';
import styles from './pieces.module.css';

interface IconBadgeProps {
  Icono: Icono;
  color: string;
  size?: number;
  /** The size of the icon in it. */
  icono?: number;
  redondo?: boolean;
  style?: CSSProperties;
}

/** An icon on a tint of its colour. */
export const IconBadge = (props: IconBadgeProps) => {
  const { Icono, color, size = 28, icono = 14, redondo = false, style } = props;
  const borderRadius = redondo ? '50%' : Math.round(size * 0.32);
  return (
    <span
      className={styles.badge}
      style={{ width: size, height: size, borderRadius, color, ...style }}
      aria-hidden="true"
    >
      <Icono size={icono} />
    </span>
  );
};
