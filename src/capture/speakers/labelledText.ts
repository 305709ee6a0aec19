import { formatoMinSeg } from '../../records/durations';
import { nombreDeHablante } from '../../records/voice';
import {
  hablanteConMasSolape,
  hablanteMasCercano,
  type MaybeSpan,
  runsBy,
  type SpeakerSpan,
  suavizarTurnos,
} from './turns';

/** A piece of a transcription: a segment or a word. */
export type TextUnit = MaybeSpan & { text?: string; word?: string };

export type SpeakerNames = Readonly<Record<number, string>>;

/** What was said, a line for each turn with its time and who spoke; one line where nobody knows. */
export function transcriptConHablantes(
  units: readonly TextUnit[],
  spans: readonly SpeakerSpan[],
  names?: SpeakerNames | null,
  { minTurnSec = 0.4 } = {},
): string {
  if (spans.length === 0) return textOf(units);
  const labelled = units.map((unit) => {
    const heard = hablanteConMasSolape(unit, spans);
    return { ...unit, speaker: heard < 0 ? hablanteMasCercano(unit, spans) : heard };
  });
  const label = ({ speaker }: { speaker: number }) => nombreDeHablante(speaker, names);
  return runsBy(suavizarTurnos(labelled, minTurnSec), label)
    .map((turn) => `[${formatoMinSeg(turn[0].start)}] ${label(turn[0])}: ${textOf(turn)}`)
    .join('\n');
}

/** In one line. */
export const textOf = (units: readonly TextUnit[]): string =>
  units
    .map(({ text, word }) => text ?? word ?? '')
    .join(' ')
    .replace(/\s+/g, ' ')
    .trim();
