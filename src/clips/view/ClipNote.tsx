import { useEffect, useEffectEvent, useId, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { United, useAutosave } from '../../backend/typedText';
import { caretAfter } from '../../editor/together/textCaret';
import { traducir } from '../../i18n';
import { SaveStatusPill } from '../../items/header';
import { wordUnderWay } from '../../platform/wordUnderWay';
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

  /** At once: the next letter would take the new words out again. */
  const showUnited = (text: string) =>
    queueMicrotask(() => {
      const field = area.current;
      const { at, removed, inserted } = changeOfText(field?.value ?? '', text);
      const delta = [{ retain: at }, { insert: inserted }, { delete: removed }];
      const caret = caretAfter(delta, field?.selectionStart ?? 0);
      flushSync(() => setTyped(text));
      if (field === document.activeElement) field?.setSelectionRange(caret, caret);
    });
  const { saveState, flush } = useAutosave(
    typed === undefined ? null : `clip_${id}_note`,
    typed,
    async (text) => {
      const stored = await changes.saveNote(id, text, saved.current);
      await wordUnderWay();
      saved.current = stored;
      return stored === text ? undefined : new United(stored);
    },
    QUIET_MS,
    { onNewer: showUnited, merge: mergePlainText },
  );
  function begin() {
    if (isLoading || typed !== undefined) return;
    saved.current = note;
    setTyped(note);
  }
  // Somebody may have gone there before it could be written in.
  const beginIfAwaited = useEffectEvent(() => {
    if (area.current === document.activeElement) begin();
  });
  useEffect(() => {
    if (!isLoading) beginIfAwaited();
  }, [isLoading]);
  if (!canWrite && !note) return null;
  return (
    <section>
      <h2 id={titleId}>
        {traducir('Tu nota')} <SaveStatusPill state={saveState} variant="compact" />
      </h2>
      {canWrite ? (
        <TextArea
          ref={area}
          className={styles.note}
          aria-labelledby={titleId}
          rows={3}
          readOnly={isLoading}
          placeholder={traducir('Por qué guardaste esto…')}
          value={typed ?? note}
          onFocus={begin}
          onChange={({ target }) => setTyped(target.value)}
          onBlur={flush}
        />
      ) : (
        <p className={styles.readNote}>{note}</p>
      )}
    </section>
  );
}
