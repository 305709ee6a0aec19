import type { RowId } from '../../backend/events';
import { keepShared, type Merge } from '../../backend/typedText';
import { mergeContents } from '../../records/mergeContents';
import { withBothChanges } from '../../records/sharedTranscript';

/** The texts of a recap that people change, each saved under a key of its own. */
export type RecapText = 'notes' | 'user_notes' | 'transcription';

export const keyOfText = (id: RowId, text: RecapText | 'own') => `recap_${id}_${text}`;

/** What two people made of the same text. */
export const mergeOf = (text: RecapText, isTogether: boolean): Merge<string> => {
  if (text === 'transcription') return (mine, base, theirs) => withBothChanges(base, theirs, mine);
  // What others see too holds its unsaved changes itself.
  return text === 'notes' && isTogether ? keepShared : mergeContents;
};
