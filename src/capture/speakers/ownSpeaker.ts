import type { SpeakerSpan } from './turns';

/** A piece of a recording in which the user spoke, or certainly somebody else. */
export interface OwnSpan {
  start: number;
  end: number;
  yo: boolean;
}

/** Which speaker is the user: who spoke most of their words, and mostly those. Null where that is nobody. */
export function hablantePropio(
  segments: readonly SpeakerSpan[],
  voices: readonly OwnSpan[],
): number | null {
  const speakers = new Map<number, { own: number; others: number }>();
  for (const { speaker, start, end } of segments) {
    const heard = speakers.get(speaker) ?? { own: 0, others: 0 };
    speakers.set(speaker, heard);
    for (const voice of voices) {
      const overlap = Math.min(end, voice.end) - Math.max(start, voice.start);
      if (overlap > 0) heard[voice.yo ? 'own' : 'others'] += overlap;
    }
  }
  const [first] = [...speakers].sort(([, a], [, b]) => b.own - a.own);
  return first && first[1].own > first[1].others ? first[0] : null;
}
