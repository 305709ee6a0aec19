import { formatoMinSeg } from '../../records/durations';
import { type SpeakerNames, type TextUnit, textOf, transcriptConHablantes } from './labelledText';
import type { SpeakerSpan } from './turns';

export interface LiveText {
  /** The part of which it is known who speaks. */
  labelled: string;
  /** All that was said so far. */
  text: string;
  /** The worker's numbers of the speakers, in the order in which they first spoke. */
  order: number[];
}

/** What was said until now, with who said it as far as that is known. */
export function liveText(
  units: readonly TextUnit[],
  turns: readonly SpeakerSpan[],
  names?: SpeakerNames,
): LiveText {
  const order = [...new Set(turns.map(({ speaker }) => speaker))];
  const spans = turns.map((turn) => ({ ...turn, speaker: order.indexOf(turn.speaker) }));
  const horizon = turns.reduce((latest, { end }) => Math.max(latest, end), 0);
  const isHeard = ({ start = 0 }: TextUnit) => start <= horizon;
  const labelled = transcriptConHablantes(units.filter(isHeard), spans, names);
  const [next, ...others] = units.filter((unit) => !isHeard(unit));
  const tail = next ? `[${formatoMinSeg(next.start)}] ${textOf([next, ...others])}` : '';
  return { labelled, text: [labelled, tail].filter(Boolean).join('\n'), order };
}
