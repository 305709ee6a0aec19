import { splitSentences } from '../../src/records/lines/outline';
import type { Meeting } from '../../src/records/meeting';

/** A sentence of a meeting, word for word. */
export interface SpokenSentence {
  text: string;
  /** The label of whoever said it; null where nobody is told apart. */
  speaker: string | null;
  /** Seconds from the beginning. Null where nothing tells. */
  second: number | null;
  /** No marker says the time: it was worked out from where the sentence stands. */
  isAbout: boolean;
}

type Spoken = Pick<Meeting, 'transcription' | 'transcription_diarized' | 'duration_minutes'>;

const SCREEN = /\[🖥 (\d{2,}):(\d{2})\]/gu;
/** "[2:05] Ana: hola", "Ana: hola", "Yo: hola" */
const LABELLED = /^(?:\[(\d+):(\d{2})\]\s*)?(?:([^:[\]\n]{1,60}):\s+)?(.*)$/u;
const SPEAKER =
  /^(?:Yo|Speaker [A-Z]|(?:\p{Lu}[\p{L}.'’-]*)(?: (?:de |del |la )?\p{Lu}[\p{L}.'’-]*){0,3})$/u;

/** The sentences of a meeting in their order. A transcript with speakers says more than the plain one. */
export function spokenSentences(meeting: Spoken): SpokenSentence[] {
  const text = meeting.transcription_diarized?.trim() || (meeting.transcription ?? '');
  const moments = momentsIn(text, meeting.duration_minutes ?? null);
  const sentences: SpokenSentence[] = [];
  let at = 0;
  for (const line of text.split('\n')) {
    const words = line.replace(SCREEN, (marker) => ' '.repeat(marker.length));
    const [, minutes, seconds, label, said = ''] = LABELLED.exec(words.trimEnd()) ?? [];
    const isSpeaker = label !== undefined && SPEAKER.test(label.trim());
    const own = isSpeaker || label === undefined ? said : `${label}: ${said}`;
    const begin = at + words.trimEnd().length - own.length;
    const exact = minutes ? Number(minutes) * 60 + Number(seconds) : null;
    for (const sentence of splitSentences(own).flatMap(inBreaths)) {
      sentences.push({
        text: sentence.text.replace(/\s+/g, ' '),
        speaker: isSpeaker ? label.trim() : null,
        second: exact ?? moments(begin + sentence.at),
        isAbout: exact === null,
      });
    }
    at += line.length + 1;
  }
  return sentences;
}

const BREATH = 300;

/** Some transcripts have no full stops: they are cut where a comma or at least a word ends. */
function inBreaths({ text, at }: { text: string; at: number }): { text: string; at: number }[] {
  const parts: { text: string; at: number }[] = [];
  let from = 0;
  while (text.length - from > BREATH) {
    const part = text.slice(from, from + BREATH);
    const end = (/.*[,;]\s/su.exec(part) ?? /.*\s/su.exec(part))?.[0].length || BREATH;
    parts.push({ text: part.slice(0, end).trim(), at: at + from });
    from += end;
  }
  return [...parts, { text: text.slice(from), at: at + from }];
}

/** Estimates when a place of the text was said, between the moments that are known. */
function momentsIn(text: string, minutes: number | null): (at: number) => number | null {
  const known = [...text.matchAll(SCREEN)].map(({ 1: min, 2: sec, index }) => ({
    at: index,
    second: Number(min) * 60 + Number(sec),
  }));
  const last = known.at(-1)?.second ?? 0;
  const end = Math.max((minutes ?? 0) * 60, last);
  if (end === 0) return () => null;
  const points = [{ at: 0, second: 0 }, ...known, { at: text.length, second: end }];
  return (at) => {
    const next = Math.max(
      1,
      points.findIndex((point) => point.at >= at),
    );
    const [from, to] = [points[next - 1], points[next]];
    if (!from || !to) return end;
    const share = to.at > from.at ? (at - from.at) / (to.at - from.at) : 0;
    return Math.round(from.second + share * (to.second - from.second));
  };
}
