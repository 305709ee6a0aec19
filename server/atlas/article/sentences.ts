import { classOf } from '../../../src/records/lines/classify';
import { isOnlyNames, type KnownNames, type NamedInText } from '../../../src/records/lines/names';
import { textoPlano } from '../../../src/records/lines/noteText';
import { splitNoteLines, splitSentences } from '../../../src/records/lines/outline';
import type { Meeting } from '../../../src/records/meeting';
import { spokenSentences } from '../../recaps/transcript';
import { findIn } from '../mentions';

/** Something that may tell of an entity. */
export interface Written {
  date: string;
  content: string;
  /** All of it is about the entity: its beginning tells as much where no line names it. */
  isFiled?: boolean;
  /** What was said. What the only project of a meeting is about was decided for it, whether it is named or not. */
  recap?: Pick<Meeting, 'transcription' | 'transcription_diarized' | 'duration_minutes'> & {
    is_only: boolean;
  };
}

/** The sentences of each that say something about the entity with these names. */
export function sentencesOn({
  names,
  written,
}: {
  names: KnownNames;
  written: readonly Written[];
}): string[][] {
  const find = findIn(names);
  const tells = telling(find);
  return written.map(({ date, content, isFiled, recap }) => {
    const text = textoPlano(content);
    const about = linesOn(text, find);
    if (isFiled && about.length === 0) return firstSentence(text);
    const isDecision = (said: string) => recap?.is_only && classOf(said, date) === 'D';
    const spoken = recap ? spokenSentences(recap) : [];
    return [
      ...about,
      ...spoken
        .filter(({ text: said }) => tells(said) || isDecision(said))
        .map(({ speaker, text: said }) => (speaker ? `${speaker}: ${said}` : said)),
    ];
  });
}

type Find = (text: string) => NamedInText[];

/** Words besides the name that a sentence needs to say anything. */
const FEWEST = 3;

/** Whether a sentence says something about the entity, and doesn't only name it. */
function telling(find: Find): (text: string) => boolean {
  return (text) => {
    const names = find(text);
    const named = names.reduce((sum, { at, end }) => sum + wordsIn(text.slice(at, end)), 0);
    return names.length > 0 && wordsIn(text) - named >= FEWEST;
  };
}

const wordsIn = (text: string) => text.match(/[\p{L}\p{N}]+/gu)?.length ?? 0;

/** The sentences of lines that say something about the entity, or that are a part of one that names it. */
function linesOn(text: string, find: Find): string[] {
  const tells = telling(find);
  return splitNoteLines(text, (line) => isOnlyNames(line, find(line))).flatMap((line) => {
    const isBelow = line.headings.some((above) => tells(`${above} ${line.text}`));
    return splitSentences(line.text)
      .map((sentence) => sentence.text)
      .filter((sentence) => isBelow || tells(sentence));
  });
}

const firstSentence = (text: string): string[] =>
  splitNoteLines(text)
    .flatMap((line) => splitSentences(line.text))
    .map((sentence) => sentence.text)
    .slice(0, 1);
