import { type RefObject, useCallback, useEffect, useState } from 'react';
import { traducir } from '../../i18n';
import { bottomNotice } from '../../ui/bottomNotices';
import { boxOf } from '../../ui/floating';
import { Portal } from '../../ui/Portal';
import type { RichEditor } from '../schema';
import styles from './SelectionStats.module.css';

interface SelectionStatsProps {
  editor: RichEditor;
  area: RefObject<HTMLElement | null>;
}

/** How much is selected, at the foot of the window. */
export function SelectionStats({ editor, area }: SelectionStatsProps) {
  const [stats, setStats] = useState<{ words: number; chars: number; left: number } | null>(null);
  const count = useCallback(() => {
    const { doc, selection } = editor.prosemirrorState;
    const text = selection.empty ? '' : doc.textBetween(selection.from, selection.to, ' ').trim();
    if (!text || !area.current) return setStats(null);
    setStats({
      words: text.split(/\s+/).length,
      chars: text.length,
      left: boxOf(area.current).left + 18,
    });
  }, [editor, area]);
  useEffect(() => {
    const stop = editor.onSelectionChange(count);
    window.addEventListener('resize', count);
    return () => {
      stop();
      window.removeEventListener('resize', count);
    };
  }, [editor, count]);
  if (!stats) return null;
  const { words, chars, left } = stats;
  return (
    <Portal>
      <p ref={bottomNotice} className={styles.stats} style={{ left }}>
        {words} {words === 1 ? traducir('palabra') : traducir('palabras')} · {chars}{' '}
        {chars === 1 ? traducir('carácter') : traducir('caracteres')}
      </p>
    </Portal>
  );
}
