import { splitSentences } from '../../src/records/lines/outline';
import type { Meeting } from '../../src/records/meeting';
import { chatReader } from './chat';

/** A sentence of a meeting, word for word. */
export interface SpokenSentence {
  text: string;
  /** The label of whoever said it; null where nobody is told apart. */
  speaker: string | null;
  /** Seconds from the beginning. Null where nothing tells. */
  second: number | null;
  /** No marker says the time: it was worked out from where the sentence stands. */
  isAbout: boolean;
  /** The day on which it was written, in a conversation that was copied from elsewhere. */
  day?: string | undefined;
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
  const messageIn = chatReader(text);
  let at = 0;
  for (const line of text.split('\n')) {
    const words = line.replace(SCREEN, (marker) => ' '.repeat(marker.length)).trimEnd();
    const message = messageIn(words);
    const [, minutes, seconds, label, said = ''] = LABELLED.exec(words) ?? [];
    const isSpeaker = label !== undefined && SPEAKER.test(label.trim());
    const own = message?.said ?? (isSpeaker || label === undefined ? said : `${label}: ${said}`);
    const begin = at + words.length - own.length;
    const exact = minutes ? Number(minutes) * 60 + Number(seconds) : null;
    for (const sentence of splitSentences(own).flatMap(inBreaths)) {
      sentences.push({
        text: sentence.text.replace(/\s+/g, ' '),
        speaker: message ? message.sender : isSpeaker ? label.trim() : null,
        second: exact ?? moments(begin + sentence.at),
        isAbout: exact === null,
        day: message?.day,
      });
    }
    at += line.length + 1;
  }
  return sentences;
}

/** Longer ones are said in several breaths. */
const BREATH = 160;
const LONGEST = 300;
/** A shorter piece tells nothing by itself. */
const SHORTEST = 25;
/** What begins the next thing that somebody says in the same sentence, but for "y revisar todo". */
const JOINTS =
  /(?<!\s)[,;]?\s+(?=(?:y|e|pero|así que|entonces|porque|además|después|and|but|so|because|then|also)\s(?!\p{L}+[aei]r(?:l[aeo]s?|se)?\s).{25})/giu;
const JOINT = /^(?:(?:y|e|pero|así que|entonces|además|después|and|but|so|then|also)[,\s]+)+/iu;

interface Piece {
  text: string;
  at: number;
}

/** Some people, and some transcripts, know no full stops: these are cut where something new begins. */
function inBreaths({ text, at }: Piece): Piece[] {
  if (text.length <= BREATH) return [{ text, at }];
  const begins = [0];
  for (const { 0: blank, index } of text.matchAll(JOINTS)) {
    if (index - (begins.at(-1) ?? 0) >= SHORTEST) begins.push(index + blank.length);
  }
  return begins.flatMap((from, index) => {
    const part = text
      .slice(from, begins[index + 1])
      .trimEnd()
      .replace(/[,;]$/, '');
    const lead = index > 0 ? (JOINT.exec(part)?.[0].length ?? 0) : 0;
    const own = part.slice(lead);
    const first = index > 0 ? own.charAt(0).toUpperCase() : own.charAt(0);
    return inPieces({ text: first + own.slice(1), at: at + from + lead });
  });
}

/** Where nothing tells what is new, at a comma or at least between two words. */
function inPieces({ text, at }: Piece): Piece[] {
  const parts: Piece[] = [];
  let from = 0;
  while (text.length - from > LONGEST) {
    const part = text.slice(from, from + LONGEST);
    const end = (/.*[,;]\s/su.exec(part) ?? /.*\s/su.exec(part))?.[0].length || LONGEST;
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
  let next = 1;
  return (at) => {
    // Asked from the beginning to the end.
    while ((points[next]?.at ?? at) < at) next += 1;
    const [from, to] = [points[next - 1], points[next]];
    if (!from || !to) return end;
    const share = to.at > from.at ? (at - from.at) / (to.at - from.at) : 0;
    return Math.round(from.second + share * (to.second - from.second));
  };
}
