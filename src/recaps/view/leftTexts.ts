import { getMeeting, getOwnPart, saveMeetingText, updateMeeting } from '../../backend/calls/recaps';
import { editTogether } from '../../backend/editedTogether';
import { saveClosedText } from '../../backend/typedText';
import { mergeContents } from '../../records/mergeContents';
import { saveOwnText, storedOwnText } from './own/ownText';
import { mergeOf, type RecapText } from './texts';

/** Saves what an earlier page left of one of a recap's texts. */
export async function saveLeftText(key: string): Promise<void> {
  const [, id, text] = /^recap_(\d+)_(notes|user_notes|transcription|own)$/.exec(key) ?? [];
  if (!id) return;
  if (text === 'own') {
    const base = storedOwnText(await getOwnPart(id));
    return saveClosedText(key, {
      stored: base.text,
      save: (blocks) => saveOwnText(id, blocks, base),
      merge: mergeContents,
    });
  }
  const recap = await getMeeting(id);
  if (!recap) return;
  const field = text as RecapText;
  const stored = recap[field] ?? '';
  const isTogether = Boolean(recap.shared || recap.has_collaborators);
  const merge = mergeOf(field, isTogether);
  const save = (value: string) => {
    if (field === 'user_notes') return updateMeeting(id, { user_notes: value });
    const base = { text: stored, hash: recap[`${field}_hash`] };
    // What an editor showed is no news to those who have it open together.
    const stop = field === 'notes' && isTogether ? editTogether('meeting', id) : () => {};
    return saveMeetingText(id, field, value, { base, merge }).finally(stop);
  };
  await saveClosedText(key, { stored, save, merge });
}
