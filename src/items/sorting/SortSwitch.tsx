import { ArrowDown, ArrowUp } from 'lucide-react';
import { traducir } from '../../i18n';
import styles from './SortSwitch.module.css';
import type { ItemSort, SortField } from './sorting';

const SORTS = [
  {
    field: 'alpha',
    label: () => traducir('A–Z'),
    asc: () => traducir('A → Z'),
    desc: () => traducir('Z → A'),
  },
  {
    field: 'modified',
    label: () => traducir('Fecha'),
    asc: () => traducir('Más antiguo primero'),
    desc: () => traducir('Más reciente primero'),
  },
] as const;

interface SortSwitchProps {
  sort: ItemSort;
  onSort: (field: SortField) => void;
}

/** What a list of items goes by; pressed again, it is turned around. */
export function SortSwitch({ sort, onSort }: SortSwitchProps) {
  return (
    <div className={styles.sorts}>
      <span>{traducir('Orden:')}</span>
      {SORTS.map(({ field, label, asc, desc }) => {
        const isActive = sort.startsWith(field);
        const isDown = sort === `${field}_desc`;
        const Arrow = isDown ? ArrowDown : ArrowUp;
        return (
          <button
            key={field}
            type="button"
            aria-pressed={isActive}
            title={isDown ? desc() : asc()}
            onClick={() => onSort(field)}
          >
            {label()}
            <Arrow size={11} aria-hidden="true" />
          </button>
        );
      })}
    </div>
  );
}
