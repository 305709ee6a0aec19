import { Sparkles } from 'lucide-react';
import type { MouseEvent } from 'react';
import { traducir } from '../../i18n';
import type { Icono } from '../../ui/kit';
import styles from './FacetNav.module.css';
import type { FacetOfNav } from './facet';

interface FacetRowProps {
  facet: FacetOfNav;
  color: string;
  Icono?: Icono | undefined;
  isSelected: boolean;
  onSelect: () => void;
  onMenu: (event: MouseEvent) => void;
}

export const FacetRow = ({ facet, color, Icono, isSelected, onSelect, onMenu }: FacetRowProps) => (
  <button
    type="button"
    className={styles.row}
    aria-pressed={isSelected}
    title={facet.label}
    style={{ color }}
    onClick={onSelect}
    onContextMenu={onMenu}
  >
    {Icono ? <Icono size={13} /> : <i className={styles.dot} aria-hidden="true" />}
    <span className={styles.label}>{facet.label}</span>
    {facet.isNew && (
      <span className={styles.new}>
        <Sparkles size={9} aria-hidden="true" /> {traducir('nuevo')}
      </span>
    )}
    <small>{facet.count}</small>
  </button>
);
