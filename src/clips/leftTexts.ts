import { getWebClip, updateWebClip } from '../backend/calls/clips';
import { saveClosedText } from '../backend/typedText';
import { mergePlainText } from '../records/mergeContents';

/** Saves what an earlier page left of the note on a clip. */
export async function saveLeftText(key: string): Promise<void> {
  const id = Number(/^clip_(\d+)_note$/.exec(key)?.[1]);
  const clip = id ? await getWebClip(id) : undefined;
  if (!clip) return;
  await saveClosedText(key, {
    stored: clip.note ?? '',
    save: (note) => updateWebClip(id, { note }),
    merge: mergePlainText,
  });
}
