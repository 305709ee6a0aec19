import { useId, useRef, useState } from 'react';
import { United, useAutosave } from '../../backend/typedText';
import { caretAfter } from '../../editor/together/textCaret';
import { traducir } from '../../i18n';
import { SaveStatusPill } from '../../items/header';
import type { WebClip } from '../../records/clip';
import { mergePlainText } from '../../records/mergeContents';
import { changeOfText } from '../../records/textChange';
import { TextArea } from '../../ui/Field';
import type { ClipChanges } from '../useClipChanges';
import styles from './ClipView.module.css';

interface ClipNoteProps {
  clip: WebClip;
  changes: ClipChanges;
  canWrite: boolean;
  /** The newest note hasn't come yet. */
  isLoading: boolean;
}

const QUIET_MS = 900;

/** Why somebody kept the clip, in their own words. */
export function ClipNote({ clip, changes, canWrite, isLoading }: ClipNoteProps) {
  const { id, note = '' } = clip;
  const titleId = useId();
  // Until somebody goes there, it is what others write.
  const [typed, setTyped] = useState<string>();
  const saved = useRef('');
  const area = useRef<HTMLTextAreaElement>(null);
  /** Settles with the word that is being composed, which would break if its text changed. */
  const word = useRef(Promise.resolve());

  function showUnited(text: string) {
    const { at, removed, inserted } = changeOfText(area.current?.value ?? '', text);
    const delta = [{ retain: at }, { insert: inserted }, { delete: removed }];
    const caret = caretAfter(delta, area.current?.selectionStart ?? 0);
    setTyped(text);
    requestAnimationFrame(() => {
      if (area.current === document.activeElement) area.current?.setSelectionRange(caret, caret);
    });
  }
  const { saveState, flush } = useAutosave(
    typed === undefined ? null : `clip_${id}_note`,
    typed,
    async (text) => {
      const stored = await changes.saveNote(id, text, saved.current);
      await word.current;
      saved.current = stored;
      return stored === text ? undefined : new United(stored);
    },
    QUIET_MS,
    { onNewer: showUnited, merge: mergePlainText },
  );
  if (!canWrite && !note) return null;
  return (
    <section>
      <h2 id={titleId}>
        {traducir('Tu nota')} <SaveStatusPill state={saveState} variant="compact" />
      </h2>
      <TextArea
        ref={area}
        className={styles.note}
        aria-labelledby={titleId}
        rows={3}
        readOnly={!canWrite || isLoading}
        placeholder={traducir('Por qué guardaste esto…')}
        value={typed ?? note}
        onFocus={() => {
          if (isLoading || !canWrite || typed !== undefined) return;
          saved.current = note;
          setTyped(note);
        }}
        onChange={({ target }) => setTyped(target.value)}
        onBlur={flush}
        onCompositionStart={({ currentTarget }) => {
          word.current = new Promise((resolve) => {
            currentTarget.addEventListener('compositionend', () => resolve(), { once: true });
          });
        }}
      />
    </section>
  );
}
