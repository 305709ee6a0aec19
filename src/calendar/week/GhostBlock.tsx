import { colorPorTexto } from '../../ui/coloursByText';
import { tintOf } from '../chips/look';
import { useCalendarOverlays } from '../contexts';
import type { GhostItem } from '../maps/ghosts';
import styles from './EventBlock.module.css';

interface GhostBlockProps {
  item: GhostItem;
  place: { top: number; height: number; left: string; width: string };
}

/** Hours that are taken in another workspace. */
export function GhostBlock({ item, place }: GhostBlockProps) {
  const { abrirFantasma } = useCalendarOverlays();
  return (
    <button
      type="button"
      className={styles.ghost}
      style={{ ...tintOf(colorPorTexto(item.wsId), false), ...place, height: place.height - 2 }}
      title={`${item.title} · ${item.wsName}`}
      onClick={(press) => abrirFantasma(item, press.currentTarget.getBoundingClientRect())}
    >
      <span className={styles.first}>
        <i />
        <span>{item.title}</span>
      </span>
      {place.height > 32 && <span className={styles.second}>{item.wsName}</span>}
    </button>
  );
}
