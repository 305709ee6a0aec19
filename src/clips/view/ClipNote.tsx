import { useId, useRef, useState } from 'react';
import { useAutosave } from '../../backend/typedText';
import { traducir } from '../../i18n';
import { SaveStatusPill } from '../../items/header';
import type { WebClip } from '../../records/clip';
import { TextArea } from '../../ui/Field';
import type { ClipChanges } from '../useClipChanges';
import styles from './ClipView.module.css';
import { keepBothNotes } from './keepBothNotes';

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
  const { saveState, flush } = useAutosave(
    typed === undefined ? null : `clip_${id}_note`,
    typed,
    async (text) => {
      await changes.save(id, { note: text, note_base: saved.current });
      saved.current = text;
    },
    QUIET_MS,
    { onNewer: setTyped, merge: keepBothNotes },
  );
  if (!canWrite && !note) return null;
  return (
    <section>
      <h2 id={titleId}>
        {traducir('Tu nota')} <SaveStatusPill state={saveState} variant="compact" />
      </h2>
      <TextArea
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
      />
    </section>
  );
}
