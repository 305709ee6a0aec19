import { type HashedText, saveMeetingText, saveTypedMeeting } from '../../backend/calls/recaps';
import { useAuth } from '../../backend/session';
import { isFullRecord } from '../../records/meeting';
import { useOpenRecap } from './context';
import { keyOfText, mergeOf } from './texts';
import { useTypedText, type WrittenIn } from './useTypedText';

/** One text of the open recap. What somebody else writes in it is united with what is typed here. */
export function useStoredText(field: 'notes' | 'transcription', writtenIn?: WrittenIn) {
  const { recap, isTogether, update } = useOpenRecap();
  const { getToken } = useAuth();
  const { id } = recap;
  const hashed = `${field}_hash` as const;
  const merge = mergeOf(field, isTogether);

  async function send(text: string, base: HashedText): Promise<HashedText> {
    if (!isTogether) return saveMeetingText(id, field, text, { base, merge }, getToken());
    const saved = await saveTypedMeeting(id, { [field]: text }, getToken());
    return { text, hash: saved?.[hashed] };
  }
  return useTypedText({
    key: keyOfText(id, field),
    stored: isFullRecord(recap) ? { text: recap[field] ?? '', hash: recap[hashed] } : undefined,
    merge,
    isTogether,
    writtenIn,
    async save(text, base) {
      const saved = await send(text, base);
      update({ [field]: saved.text, [hashed]: saved.hash });
      return saved;
    },
  });
}
