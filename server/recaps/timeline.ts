import { htmlATexto } from '../../src/records/html';
import type { Meeting } from '../../src/records/meeting';
import { parrafoDeTexto, parsearBloques } from '../../src/records/richContent';
import { nombreDeHablante } from '../../src/records/voice';

type Recording = Pick<
  Meeting,
  | 'id'
  | 'duration_minutes'
  | 'transcription'
  | 'transcription_diarized'
  | 'screen_description'
  | 'user_notes'
>;

/** Several recordings as one, each beginning where the one before it ended. */
export interface Timeline {
  /** The second at which each recording starts, by its id. */
  offsets: Record<string, number>;
  transcription: string;
  screen_description: string | null;
  user_notes: string;
}

const SCREEN_MARKER = /\[🖥 (\d{2,}):(\d{2})\]/gu;
const SCREEN_TIME = /^\[(\d{2,}):(\d{2})\]/gm;
const LINE_TIME = /^\[(\d+):(\d{2})\](?= )/gm;

export function joinRecordings(recordings: readonly Recording[]): Timeline {
  const offsets: Record<string, number> = {};
  const transcripts: string[] = [];
  const screens: string[] = [];
  let start = 0;
  for (const recording of recordings) {
    const { transcription = '', transcription_diarized, screen_description: screen } = recording;
    offsets[recording.id] = start;
    transcripts.push(shifted(transcription, SCREEN_MARKER, '🖥 ', start));
    screens.push(shifted(screen ?? '', SCREEN_TIME, '', start));
    const last = Math.max(
      lastSecond(transcription, SCREEN_MARKER),
      lastSecond(transcription_diarized ?? '', LINE_TIME),
    );
    start += Math.max((recording.duration_minutes ?? 0) * 60, last + 1);
  }
  return {
    offsets,
    transcription: filled(transcripts).join('\n'),
    screen_description: filled(screens).join('\n\n') || null,
    user_notes: joinRichTexts(recordings.map((recording) => recording.user_notes ?? '')),
  };
}

type Spoken = Pick<
  Meeting,
  'id' | 'transcription' | 'transcription_diarized' | 'speaker_centroids'
>;

const LETTERED = /^((?:\[\d+:\d{2}\] )?)Speaker ([A-Z])(?=:)/gm;

/** Who spoke in several recordings, as in one: in a later one, whoever has no name yet gets the next free letter. */
export function joinSpeakers(
  recordings: readonly Spoken[],
  offsets: Timeline['offsets'],
): Pick<Meeting, 'transcription_diarized' | 'speaker_centroids'> {
  const isTold = recordings.some((recording) => recording.transcription_diarized?.trim());
  if (!isTold) return { transcription_diarized: null, speaker_centroids: null };
  const texts: string[] = [];
  const voices: NonNullable<Meeting['speaker_centroids']> = [];
  let next = 0;
  for (const { id, transcription = '', transcription_diarized, speaker_centroids } of recordings) {
    const start = offsets[id] ?? 0;
    const from = next;
    const text = transcription_diarized?.trim() || transcription;
    const timed = shifted(shifted(text, SCREEN_MARKER, '🖥 ', start), LINE_TIME, '', start);
    texts.push(
      timed.replace(LETTERED, (_, time: string, letter: string) => {
        const speaker = from + letter.charCodeAt(0) - 65;
        next = Math.max(next, speaker + 1);
        return `${time}${nombreDeHablante(speaker)}`;
      }),
    );
    for (const voice of speaker_centroids ?? []) {
      const speaker = from + voice.speaker;
      next = Math.max(next, speaker + 1);
      // Whoever recorded is the same in all of them.
      const isKnown = voice.yo && voices.some(({ yo }) => yo);
      if (!isKnown) voices.push({ ...voice, speaker });
    }
  }
  return { transcription_diarized: filled(texts).join('\n'), speaker_centroids: voices };
}

function shifted(text: string, times: RegExp, mark: string, by: number): string {
  return text.replace(times, (_, minutes: string, seconds: string) => {
    const total = Number(minutes) * 60 + Number(seconds) + by;
    const padded = (part: number) => String(part).padStart(2, '0');
    return `[${mark}${padded(Math.floor(total / 60))}:${padded(total % 60)}]`;
  });
}

/** The latest moment that a transcript speaks of: the stored length is rounded to minutes, or missing. */
function lastSecond(transcription: string, times: RegExp): number {
  const seconds = [...transcription.matchAll(times)].map(
    ([, minutes, rest]) => Number(minutes) * 60 + Number(rest),
  );
  return Math.max(-1, ...seconds);
}

function filled(texts: readonly string[]): string[] {
  return texts.map((text) => text.trim()).filter(Boolean);
}

/** One rich text out of several; where their stored forms differ, HTML becomes lines of plain text. */
export function joinRichTexts(texts: readonly string[]): string {
  const given = filled(texts);
  const blocks = given.map(parsearBloques);
  if (blocks.every((list) => list === null)) return given.join('\n');
  const paragraphsOf = (html: string) => filled(htmlATexto(html).split('\n')).map(parrafoDeTexto);
  return JSON.stringify(given.flatMap((text, index) => blocks[index] ?? paragraphsOf(text)));
}
