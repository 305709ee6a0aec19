import { colorPorTexto } from '../../ui/coloursByText';
import { useCalendarOverlays } from '../contexts';
import type { GhostItem } from '../maps/ghosts';
import styles from './chips.module.css';
import { tintOf } from './look';

/** What takes the person's time in another workspace. It can only be looked at. */
export function GhostChip({ item }: { item: GhostItem }) {
  const { abrirFantasma } = useCalendarOverlays();
  return (
    <button
      type="button"
      className={`${styles.chip} ${styles.ghost}`}
      style={tintOf(colorPorTexto(item.wsId), false)}
      title={`${item.title} · ${item.wsName}`}
      onClick={(press) => {
        press.stopPropagation();
        abrirFantasma(item, press.currentTarget.getBoundingClientRect());
      }}
    >
      <i className={styles.dot} />
      <span className={styles.name}>{item.title}</span>
    </button>
  );
}
