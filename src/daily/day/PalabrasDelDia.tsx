import { useMemo } from 'react';
import { linesOfContent } from '../../records/plainText';
import { type Bloque, objectsIn, parsearBloques, textoInline } from '../../records/richContent';
import { useDay } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import { isEmptyLine, recortarFinalVacio } from '../text/emptiness';
import styles from './TextoDelDia.module.css';

interface PalabrasDelDiaProps {
  day: DayNote;
  /** Somebody wants to write there. */
  onPress?: () => void;
}

/** What the note says, without an editor: each line where that will have it, so that nothing moves. */
export function PalabrasDelDia({ day, onPress }: PalabrasDelDiaProps) {
  const { content, closed_at } = useDay(day);
  const isClosed = Boolean(closed_at);
  const lines = useMemo(() => linesOf(content, isClosed), [content, isClosed]);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: an editor is about to take its place.
    <div className={styles.words} onMouseDown={onPress}>
      {lines.map(({ text, type, level, depth }, index) => (
        <p
          // biome-ignore lint/suspicious/noArrayIndexKey: they have no other name, and no state.
          key={index}
          data-tipo={type}
          data-nivel={level}
          style={depth ? { marginLeft: 24 * depth } : undefined}
        >
          {text}
        </p>
      ))}
    </div>
  );
}

interface Line {
  text: string;
  type?: string;
  level?: unknown;
  depth: number;
}

function linesOf(content: string, isClosed: boolean): Line[] {
  const blocks = parsearBloques(isClosed ? recortarFinalVacio(content) : content);
  if (!blocks) return linesOfContent(content).map((text) => ({ text, depth: 0 }));
  const lines = read(blocks, 0);
  // The editor has one to write on.
  const last = blocks.at(-1);
  return isClosed || (last && isEmptyLine(last)) ? lines : [...lines, { text: '', depth: 0 }];
}

const read = (blocks: readonly Bloque[], depth: number): Line[] =>
  objectsIn<Bloque>(blocks).flatMap(({ type, props, content, children = [] }) => [
    { text: textoInline(content), type, level: props?.level, depth },
    ...read(children, depth + 1),
  ]);
