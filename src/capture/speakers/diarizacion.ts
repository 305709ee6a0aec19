import { updateMeeting } from '../../backend/calls/recaps';
import { manageVoiceprintsList } from '../../backend/calls/speakers';
import type { Token } from '../../backend/calls/speech';
import { sendWindowEvent } from '../../backend/windowEvents';
import { messageOf } from '../../platform/messageOf';
import type { TimedText, TimedWord } from '../../records/speech';
import { decodeAudioTo16k } from '../audio';
import { esVentanaMuda } from '../transcript/silence';
import { abrirDiarizacionEnVivo, type LiveRun } from './liveRun';
import { type LiveText, liveText } from './liveText';
import type { LiveMessage } from './messages';
import type { OwnSpan } from './ownSpeaker';
import { diarizarGrabacion } from './pipeline';
import { fijarVoiceprints, voiceprintMasParecido } from './voiceprints';

const RATE = 16_000;
const PIECE = 10 * RATE;

interface DiarizacionOptions {
  /** That of the recap. */
  workspaceId(): string;
  token(): Token;
}

/** Finds out who says what in one recording: while it goes on, and for good when it has ended. */
export function createDiarizacion({ workspaceId, token }: DiarizacionOptions) {
  const windows: Blob[] = [];
  const segments: TimedText[] = [];
  const words: TimedWord[] = [];
  let areWordsComplete = true;
  let heard: Pick<LiveMessage, 'turns' | 'centroids'> = { turns: [], centroids: [] };
  let live: LiveText = liveText([], []);
  /** Of the people whose voices are known, by the order in which they first spoke. */
  const names: Record<number, string> = {};
  /** Windows are decoded one after the other. */
  let feeding: Promise<void> = Promise.resolve();

  const run: LiveRun = abrirDiarizacionEnVivo({
    onLive(message) {
      heard = message;
      recomputeLiveTranscript();
      recognise();
    },
    onError: (message) => console.warn('[diar:live]', message),
  });
  manageVoiceprintsList(workspaceId(), token()).then(fijarVoiceprints, () => {});

  function recomputeLiveTranscript(): void {
    const hasWords = words.length > 0 && areWordsComplete;
    live = liveText(hasWords ? words : segments, heard.turns);
  }

  function recognise(): void {
    for (const [speaker, centroid] of heard.centroids.entries()) {
      const place = live.order.indexOf(speaker);
      const known = place < 0 ? null : voiceprintMasParecido(centroid);
      if (known) names[place] = known.name;
    }
  }

  async function feed(blob: Blob, offset: number): Promise<void> {
    try {
      const { samples } = await decodeAudioTo16k(blob);
      for (let from = 0; from < samples.length; from += PIECE) {
        const piece = samples.slice(from, from + PIECE);
        if (!esVentanaMuda(piece)) run.feed(piece, offset + from / RATE);
      }
    } catch (error) {
      console.warn('[diar:live] ventana no decodificada:', messageOf(error));
    }
  }

  /** Writes into the recap who said what. Whatever fails, it keeps the text that it has. */
  async function cerrarDiarizacion(
    meetingId: number,
    plainTranscript: string,
    voices: readonly OwnSpan[] = [],
  ): Promise<void> {
    if (windows.length === 0) return run.dispose();
    try {
      await feeding;
      const found = await diarizarGrabacion({
        audioBlobs: windows,
        workspaceId: workspaceId(),
        token: token(),
        plainTranscript,
        precomputedDiar: await run.finish(),
        precomputedSegments: segments,
        precomputedWords: areWordsComplete ? words : null,
        voices,
      });
      if (!found) return;
      const { transcript, speakers, numSpeakers } = found;
      // Without speakers it says less than the plain one where that has lines of the user's own.
      const saysAll = speakers.length > 0 || !voices.some(({ yo }) => yo);
      if (transcript && saysAll) {
        await updateMeeting(meetingId, { transcription_diarized: transcript }, token());
      }
      if (speakers.length > 0) {
        await updateMeeting(meetingId, { speaker_centroids: speakers }, token());
        const detail = { meetingId, speakers, numSpeakers: numSpeakers || speakers.length };
        sendWindowEvent('qv:recap-voiceprints', detail);
      }
    } catch (error) {
      console.warn('[diarization] finalize:', messageOf(error));
    } finally {
      run.dispose();
    }
  }

  return {
    /** Keeps a window of the recording, and listens to who speaks in it. */
    feedDiarWindow(blob: Blob, offset = 0): void {
      windows.push(blob);
      feeding = feeding.then(() => feed(blob, offset));
    },
    /** What was said in the window that began at `offset`. */
    take(
      offset: number,
      heardWords: { transcript: string; segments: TimedText[]; words: TimedWord[] },
    ): void {
      const { transcript, segments: texts, words: each } = heardWords;
      const text = transcript.trim();
      const whole = text && texts.length === 0 ? [{ start: 0, end: 0, text }] : texts;
      segments.push(...whole.map((unit) => later(unit, offset)));
      words.push(...each.map((unit) => later(unit, offset)));
      if (text && each.length === 0) areWordsComplete = false;
      recomputeLiveTranscript();
    },
    cerrarDiarizacion,
    /** Who said what so far, and who they probably are. */
    get live() {
      return { ...live, names };
    },
  };
}

export type Diarizacion = ReturnType<typeof createDiarizacion>;

const later = <Unit extends { start: number; end: number }>(unit: Unit, offset: number): Unit => ({
  ...unit,
  start: unit.start + offset,
  end: unit.end + offset,
});
