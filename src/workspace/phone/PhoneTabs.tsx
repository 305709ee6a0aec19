import { bottomFoot } from '../../ui/bottomNotices';
import { bringIntoView } from '../../ui/bringIntoView';
import { hijoActual, hijosVisibles, irA } from '../chrome';
import type { NavegacionProps } from '../types';
import styles from './Phone.module.css';
import { seccionesDelTelefono } from './sections';

/** The sections, within reach of a thumb. */
export function PhoneTabBar(navegacion: NavegacionProps) {
  return (
    <nav ref={bottomFoot} className={styles.tabs} aria-label="Quorvanelle">
      {seccionesDelTelefono(navegacion).map((entry) => {
        const { id, label, Icono, tour, tabs, ir } = entry;
        return (
          <button
            key={id}
            type="button"
            className={styles.tab}
            data-tour={tour}
            aria-current={tabs.includes(navegacion.activeTab) ? 'page' : undefined}
            onClick={() => irA(ir, navegacion)}
          >
            <Icono size={21} aria-hidden="true" />
            {label}
          </button>
        );
      })}
    </nav>
  );
}

/** What belongs together under one tab, in a row over the section. */
export function PhoneFilters(navegacion: NavegacionProps) {
  const entry = seccionesDelTelefono(navegacion).find(({ tabs }) =>
    tabs.includes(navegacion.activeTab),
  );
  const children = entry ? hijosVisibles(entry) : [];
  if (!entry || children.length < 2) return null;
  const current = hijoActual(entry, navegacion);
  return (
    <nav className={styles.filters} aria-label={entry.label}>
      {children.map((child) => (
        <button
          key={child.id}
          ref={child.id === current?.id ? bringIntoView : undefined}
          type="button"
          aria-current={child.id === current?.id ? 'page' : undefined}
          onClick={() => irA(child.ir, navegacion)}
        >
          {child.label}
        </button>
      ))}
    </nav>
  );
}
