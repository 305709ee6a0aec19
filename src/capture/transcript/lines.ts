import { minutoYSegundo } from '../../records/durations';
import { oneLine } from '../../records/oneLine';
import type { TimedText } from '../../records/speech';
import type { VoiceMark } from '../../records/voice';

export interface TranscriptLine {
  /** Seconds since the recording started. */
  t: number;
  texto: string;
  /** Said by whoever records. */
  yo?: boolean;
}

/** The transcript as it is stored: the own lines stand by themselves, all others run on. */
export function armarTranscripcion(lines: readonly TranscriptLine[]): string {
  return lines
    .map(({ texto, yo }, index) => {
      const before = lines[index - 1];
      const separator = !before ? '' : yo || before.yo ? '\n' : ' ';
      return `${separator}${yo ? 'Yo: ' : ''}${texto}`;
    })
    .join('');
}

/** What was said in one window, cut where the user begins and ends to speak. */
export function renglonesPropios(
  segments: readonly TimedText[],
  { desde, voces }: { desde: number; voces: readonly VoiceMark[] },
): TranscriptLine[] {
  const own = new Set(voces.filter(({ yo }) => yo).map(({ t }) => t));
  const lines: TranscriptLine[] = [];
  for (const { start, text } of segments) {
    // A break would begin another line of the transcript.
    const texto = oneLine(text);
    if (!texto) continue;
    const yo = own.has(desde + start);
    const last = lines.at(-1);
    if (last && last.yo === yo) last.texto += ` ${texto}`;
    else lines.push({ t: desde + start, texto, yo });
  }
  return lines;
}

/** Where a description of the screen belongs. */
export const marcaDePantalla = (second: number) => `[🖥 ${minutoYSegundo(second)}]`;

/** The words alone, for whoever reads along. */
export const sinMarcasDePantalla = (transcript: string) =>
  transcript.replace(/\[🖥 \d{2,}:\d{2}\]/gu, '').replace(/[ \t]{2,}/g, ' ');
