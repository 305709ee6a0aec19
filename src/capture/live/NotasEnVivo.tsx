import { useLayoutEffect, useRef } from 'react';
import { caretAfter } from '../../editor/together/textCaret';
import { traducir } from '../../i18n';
import { fusionarTextoEnBloques } from '../../records/mergeLines';
import { textoDeBloques } from '../../records/richContent';
import { changeOfText } from '../../records/textChange';
import { GrowingTextarea } from '../../ui/GrowingTextarea';
import styles from './live.module.css';

interface NotasEnVivoProps {
  /** As the recorder keeps them. */
  notes: string;
  setNotes: (notes: string) => void;
}

/** The notes of the recorder as plain text. What isn't touched keeps its form there. */
export function NotasEnVivo({ notes, setNotes }: NotasEnVivoProps) {
  const field = useRef<HTMLTextAreaElement>(null);
  const text = textoDeBloques(notes);
  const shown = useRef({ text, caret: 0 });
  useLayoutEffect(() => {
    const element = field.current;
    const { text: before, caret } = shown.current;
    if (!element || before === text) return;
    shown.current.text = text;
    if (document.activeElement !== element) return;
    // A changed text would throw the cursor to its end.
    const { at, removed, inserted } = changeOfText(before, text);
    const place = caretAfter([{ retain: at }, { insert: inserted }, { delete: removed }], caret);
    element.setSelectionRange(place, place);
  }, [text]);
  return (
    <GrowingTextarea
      ref={field}
      rows={2}
      className={styles.notes}
      value={text}
      placeholder={traducir('Notas… se sincronizan en vivo')}
      aria-label={traducir('Notas')}
      onSelect={({ currentTarget }) => {
        shown.current.caret = currentTarget.selectionStart;
      }}
      onChange={({ target }) => {
        shown.current = { text: target.value, caret: target.selectionStart };
        setNotes(fusionarTextoEnBloques(notes, target.value));
      }}
    />
  );
}
