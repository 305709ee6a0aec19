import { htmlATexto } from '../../src/records/html';
import type { Meeting } from '../../src/records/meeting';
import { parrafoDeTexto, parsearBloques } from '../../src/records/richContent';

type Recording = Pick<
  Meeting,
  'id' | 'duration_minutes' | 'transcription' | 'screen_description' | 'user_notes'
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

export function joinRecordings(recordings: readonly Recording[]): Timeline {
  const offsets: Record<string, number> = {};
  const transcripts: string[] = [];
  const screens: string[] = [];
  let start = 0;
  for (const recording of recordings) {
    const { transcription = '', screen_description: screen } = recording;
    offsets[recording.id] = start;
    transcripts.push(shifted(transcription, SCREEN_MARKER, '🖥 ', start));
    screens.push(shifted(screen ?? '', SCREEN_TIME, '', start));
    start += Math.max((recording.duration_minutes ?? 0) * 60, lastSecond(transcription) + 1);
  }
  return {
    offsets,
    transcription: filled(transcripts).join('\n'),
    screen_description: filled(screens).join('\n\n') || null,
    user_notes: joinRichTexts(recordings.map((recording) => recording.user_notes ?? '')),
  };
}

function shifted(text: string, times: RegExp, mark: string, by: number): string {
  return text.replace(times, (_, minutes: string, seconds: string) => {
    const total = Number(minutes) * 60 + Number(seconds) + by;
    const padded = (part: number) => String(part).padStart(2, '0');
    return `[${mark}${padded(Math.floor(total / 60))}:${padded(total % 60)}]`;
  });
}

/** The latest moment that a transcript speaks of: the stored length is rounded to minutes, or missing. */
function lastSecond(transcription: string): number {
  const seconds = [...transcription.matchAll(SCREEN_MARKER)].map(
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
