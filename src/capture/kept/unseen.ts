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
  recapId: number | null;
  /** When the page went away in the middle of it. */
  brokeOffAt?: number | null;
  /** Answers the recap once it has every word, or null where nobody wants it any more. */
  work: Promise<number | null>;
}

/** People are told once that something is missing, and once that it came. */
const told = new Set<string>();
/** Of these they know that it takes longer. */
const late = new Set<string>();

/** Tells how the last words of a recording come when nobody waits for them. */
export async function finishUnseen({ id, name, summary, recapId, ...of }: Unseen): Promise<void> {
  const tell = () => sendWindowEvent('qv:transcript-start', { recording: id, meetingName: name });
  if (!told.has(id)) tell();
  told.add(id);
  setUnfinished(id, { recapId, reason: '' });
  try {
    const meetingId = await of.work;
    setUnfinished(id, null);
    const recap = meetingId === null ? undefined : await getMeeting(meetingId);
    if (recap?.transcription?.trim() && !recap.summary?.trim()) askForSummary(recap.id, summary);
    if (late.delete(id)) tell();
    sendWindowEvent('qv:meeting-saved');
    const brokeOffAt = of.brokeOffAt ?? null;
    sendWindowEvent('qv:transcript-done', { recording: id, meetingId, brokeOffAt });
  } catch (error) {
    console.warn('[rec] sigue más tarde:', error);
    tellLate(id);
  }
}

/**
 * What the words are waiting for: the recap says it, and no notice need turn for ever. Behind the dash a message tells
 * how the recording goes on, which has ended.
 */
export function tellWaiting(id: string, recapId: number | null, message: string): void {
  const [reason = ''] = message.split(' — ');
  setUnfinished(id, { recapId, reason });
  if (reason) tellLate(id);
}

function tellLate(id: string): void {
  if (!late.has(id)) sendWindowEvent('qv:transcript-error', { recording: id });
  late.add(id);
}
