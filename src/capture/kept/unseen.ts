import { getMeeting } from '../../backend/calls/recaps';
import { sendWindowEvent } from '../../backend/windowEvents';
import { setUnfinished } from '../../platform/recordingGuard';
import { askForSummary } from '../../recaps/summary';
import type { SummaryChoice } from '../session/types';

interface Unseen {
  /** Of the recording. */
  id: string;
  name: string;
  summary: SummaryChoice;
  /** Answers the recap once it has every word, or null where nobody wants it any more. */
  work: Promise<number | null>;
}

/** People are told once that something is missing, and once that it came. */
const told = new Set<string>();

/** Tells how the last words of a recording come when nobody waits for them. */
export async function finishUnseen({ id, name, summary, work }: Unseen): Promise<void> {
  const isNews = !told.has(id);
  const tell = () => sendWindowEvent('qv:transcript-start', { recording: id, meetingName: name });
  if (isNews) tell();
  told.add(id);
  setUnfinished(id, true);
  try {
    const meetingId = await work;
    setUnfinished(id, false);
    const recap = meetingId === null ? undefined : await getMeeting(meetingId);
    if (recap?.transcription?.trim() && !recap.summary?.trim()) askForSummary(recap.id, summary);
    if (!isNews) tell();
    sendWindowEvent('qv:meeting-saved');
    sendWindowEvent('qv:transcript-done', { recording: id, meetingId });
  } catch (error) {
    console.warn('[rec] sigue más tarde:', error);
    if (isNews) sendWindowEvent('qv:transcript-error', { recording: id });
  }
}
