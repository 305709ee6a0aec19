import { PanelLeftOpen } from 'lucide-react';
import { traducir } from '../../../i18n';
import type { Icono } from '../menu/types';
import styles from './PanelPlegado.module.css';

interface PanelPlegadoProps {
  title: string;
  icon?: Icono;
  onExpand?: () => void;
  side?: 'left' | 'right';
  zIndex?: number;
  /** What the guided tour calls the panel. */
  tour?: string;
}

/** What is left of a side panel while it is folded. */
export function PanelPlegado({
  title,
  icon: Icon,
  onExpand,
  side = 'left',
  zIndex = 2,
  tour,
}: PanelPlegadoProps) {
  const label = traducir('Expandir ') + title;
  return (
    <button
      type="button"
      className={styles.rail}
      data-side={side}
      data-tour={tour}
      style={{ zIndex }}
      title={label}
      aria-label={label}
      aria-expanded={false}
      onClick={onExpand}
    >
      <PanelLeftOpen size={15} className={styles.expand} aria-hidden="true" />
      {Icon && (
        <span className={styles.icon}>
          <Icon size={15} />
        </span>
      )}
      <span className={styles.title}>{title}</span>
    </button>
  );
}
