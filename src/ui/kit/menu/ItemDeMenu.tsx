import { Check } from 'lucide-react';
import type { CSSProperties } from 'react';
import styles from './ItemDeMenu.module.css';
import type { Icono } from './types';

interface ItemDeMenuProps {
  Icono?: Icono;
  label: string;
  /** A second, smaller line. */
  sub?: string;
  /** Of the icon. */
  color?: string;
  activa?: boolean;
  onClick: () => void;
}

/** A row to choose in a list that stays on the screen. */
export const ItemDeMenu = ({
  Icono,
  label,
  sub,
  color = 'var(--text-tertiary)',
  activa = false,
  onClick,
}: ItemDeMenuProps) => (
  <button
    type="button"
    className={styles.item}
    aria-current={activa || undefined}
    title={sub ? `${label} · ${sub}` : undefined}
    style={{ '--icon': color } as CSSProperties}
    onClick={onClick}
  >
    {Icono && (
      <span className={styles.icon} aria-hidden="true">
        <Icono size={14} />
      </span>
    )}
    <span className={styles.texts}>
      <span>{label}</span>
      {sub && <small>{sub}</small>}
    </span>
    {activa && <Check size={13} aria-hidden="true" className={styles.check} />}
  </button>
);
