import { useMemo } from 'react';
import { linesOfContent } from '../../records/plainText';
import { useDay } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import styles from './TextoDelDia.module.css';

interface PalabrasDelDiaProps {
  day: DayNote;
  /** Somebody wants to write there. */
  onPress?: () => void;
}

/** What the note says, without an editor. */
export function PalabrasDelDia({ day, onPress }: PalabrasDelDiaProps) {
  const { content } = useDay(day);
  const lines = useMemo(() => linesOfContent(content), [content]);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: an editor is about to take its place.
    <div className={styles.words} onMouseDown={onPress}>
      {lines.join('\n')}
    </div>
  );
}
