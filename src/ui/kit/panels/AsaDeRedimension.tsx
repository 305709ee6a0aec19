import type { MouseEvent } from 'react';
import styles from './AsaDeRedimension.module.css';

interface AsaDeRedimensionProps {
  onMouseDown: (event: MouseEvent) => void;
  onDoubleClick?: () => void;
  side?: 'left' | 'right';
  title?: string;
}

/** The edge by which a panel is made wider; it lies on the side of its nearest positioned parent. */
export function AsaDeRedimension({
  onMouseDown,
  onDoubleClick,
  side = 'right',
  title,
}: AsaDeRedimensionProps) {
  return (
    <div
      className={styles.handle}
      data-side={side}
      title={title}
      aria-hidden="true"
      onMouseDown={onMouseDown}
      onDoubleClick={onDoubleClick}
    />
  );
}
