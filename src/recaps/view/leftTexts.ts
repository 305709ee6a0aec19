import { getMeeting, getOwnPart, updateMeeting } from '../../backend/calls/recaps';
import { saveClosedText } from '../../backend/typedText';
import { ownPartAsBlocks, saveOwnBlocks } from './own/ownText';
import { mergeOf, type RecapText } from './texts';

/** Saves what an earlier page left of one of a recap's texts. */
export async function saveLeftText(key: string): Promise<void> {
  const [, id, text] = /^recap_(\d+)_(notes|user_notes|transcription|own)$/.exec(key) ?? [];
  if (!id) return;
  if (text === 'own') {
    const part = await getOwnPart(id);
    return saveClosedText(key, {
      stored: ownPartAsBlocks(part?.contenido ?? ''),
      save: (blocks) => saveOwnBlocks(id, blocks),
      merge: (mine) => mine,
    });
  }
  const recap = await getMeeting(id);
  if (!recap) return;
  const field = text as RecapText;
  await saveClosedText(key, {
    stored: recap[field] ?? '',
    save: (value) => updateMeeting(id, { [field]: value }),
    merge: mergeOf(field, Boolean(recap.shared || recap.has_collaborators)),
  });
}
