import { Sparkles } from 'lucide-react';
import type { MouseEvent } from 'react';
import { traducir } from '../../i18n';
import type { EntityFacet } from './facets';
import styles from './RecapFacetSidebar.module.css';

interface FacetRowProps {
  facet: EntityFacet;
  color: string;
  isSelected: boolean;
  onSelect: () => void;
  onMenu: (event: MouseEvent) => void;
}

export const FacetRow = ({ facet, color, isSelected, onSelect, onMenu }: FacetRowProps) => (
  <button
    type="button"
    className={styles.row}
    aria-pressed={isSelected}
    title={facet.label}
    style={{ color }}
    onClick={onSelect}
    onContextMenu={onMenu}
  >
    <i className={styles.dot} aria-hidden="true" />
    <span className={styles.label}>{facet.label}</span>
    {facet.isNew && (
      <span className={styles.new}>
        <Sparkles size={9} aria-hidden="true" /> {traducir('nuevo')}
      </span>
    )}
    <small>{facet.count}</small>
  </button>
);
