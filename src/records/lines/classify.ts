import { plegar } from '../search';
import { findDates } from './dates';
import { guessNames, isOnlyNames, type KnownNames, type NamedInText, nameFinder } from './names';
import { type NoteLine, splitNoteLines, splitSentences } from './outline';
import type { ClassifiedNote, ClassifiedSentence, FoundNames, SentenceClass } from './types';
import {
  beginsWithAction,
  clarityOf,
  classBelow,
  isDecision,
  isDone,
  isInfinitive,
  isObligation,
  isQuestion,
  isUrgent,
  LABEL,
  type Said,
} from './words';

const DECLARED: Record<string, SentenceClass> = { '📌': 'D', '🏁': 'M' };

/** What may stand before the words that tell what a sentence is: who, when, and fillers. */
const LEAD =
  /^(?:(?:y|e|bueno|ok|ah|che|hey|entonces|despues|luego|tambien|ademas|primero|por favor|porfa|and|also|then|please|pls|plz|ojo|nota|recordatorio|importante|urgente|urgent|asap)(?:[,:]| [—–-])?\s+)+/u;
const WHO = /^@?\p{Lu}\p{Ll}+(?: \p{Lu}\p{Ll}+)?(?::|,| -| —)\s+/u;

/** What a sentence is by its own words. */
export function classOf(text: string, written: string): SentenceClass {
  const said = saidIn(text, written);
  if (isQuestion(said)) return 'Q';
  if (isDecision(said)) return 'D';
  if (isObligation(said)) return 'T';
  if (isDone(said)) return 'M';
  return beginsWithAction(said) ? 'T' : 'N';
}

function saidIn(text: string, written: string): Said {
  // "Ana: pedir los números" is hers. "Comprar: pan y leche" is nobody's name.
  const head = /^\p{L}+/u.exec(plegar(text))?.[0] ?? '';
  const isNamed = !LABEL.test(plegar(text)) && !isInfinitive(head);
  let rest = (isNamed ? text.replace(WHO, '') : text).trimStart();
  const [date] = findDates(rest, written);
  if (date && rest.toLowerCase().startsWith(date.text.toLowerCase())) {
    rest = rest.slice(date.text.length).replace(/^[\s,:—-]+/, '');
  }
  const lead = LEAD.exec(plegar(rest))?.[0].length ?? 0;
  const own = rest.slice(lead).replace(/(?<![\p{L}\p{N}])q(?![\p{L}\p{N}])/gu, 'que');
  return { folded: plegar(own), lower: own.normalize().toLowerCase(), written: own };
}

export interface NoteToRead {
  text: string;
  /** The day of the note, from which "tomorrow" counts. */
  date: string;
  known?: KnownNames;
}

const NOBODY: KnownNames = { people: [], orgs: [], projects: [] };

/** The sentences of a note's plain text with what each seems to be, and everybody whom it names. */
export function classifyNote({ text, date, known = NOBODY }: NoteToRead): ClassifiedNote {
  const find = nameFinder(known);
  const firstNames = new Set(known.people.map((name) => plegar(name.split(' ')[0] ?? '')));
  const lines = splitNoteLines(text, (line) => isOnlyNames(line, find(line)));
  const sentences = lines.flatMap((line) =>
    sentencesOf(line).map(({ text: words, at }): ClassifiedSentence => {
      const cls = classOfLine(line, words, date);
      const said = saidIn(words, date);
      return {
        id: `${line.startIdx + at}`,
        text: words,
        cls,
        status: 'ready',
        declarada: line.declarada,
        hecha: line.hecha,
        startIdx: line.startIdx + at,
        dates: findDates(words, date),
        acc: cls === 'T' ? clarityOf(said) : null,
        urg: isUrgent(plegar(words)),
        ...byKind(namesIn(words, find, firstNames)),
        parentText: line.parentText,
        ancestorTexts: line.ancestorTexts,
        headings: line.headings,
      };
    }),
  );
  return { sentences: withoutHeadings(sentences), entities: byKind(allNames(sentences)) };
}

/** What somebody declared is one thing, however many sentences it has. */
const sentencesOf = (line: NoteLine) =>
  line.declarada ? [{ text: line.text, at: 0 }] : splitSentences(line.text);

function classOfLine(
  { declarada, marker, parentText }: NoteLine,
  text: string,
  date: string,
): SentenceClass {
  if (!declarada) return classBelow(parentText, classOf(text, date));
  const emoji = Object.keys(DECLARED).find((each) => marker.startsWith(each));
  if (emoji) return DECLARED[emoji] ?? 'N';
  // Reminders have marks of their own.
  return /^(?:⏰|⏱|🔔)/u.test(marker) ? 'N' : 'T';
}

/** A task that others hang from only says what they are for. */
function withoutHeadings(sentences: ClassifiedSentence[]): ClassifiedSentence[] {
  const parents = new Set(
    sentences.filter(({ cls }) => cls === 'T').map(({ headings }) => headings[0]),
  );
  return sentences.map((sentence) =>
    sentence.cls === 'T' && !sentence.declarada && parents.has(sentence.text)
      ? { ...sentence, cls: 'N', acc: null }
      : sentence,
  );
}

function namesIn(
  text: string,
  find: (text: string) => NamedInText[],
  firstNames: ReadonlySet<string>,
): NamedInText[] {
  const known = find(text);
  const isFree = ({ at, end }: { at: number; end: number }) =>
    known.every((other) => end <= other.at || at >= other.end);
  const guessed = guessNames(text).filter(isFree);
  // "Tomás" alone may be any Tomás of the atlas: somebody will be asked which.
  const called = [...text.matchAll(/(?<!\p{L})\p{Lu}\p{Ll}{2,}(?!\p{L})/gu)]
    .map(({ 0: name, index: at }) => ({ kind: 'people' as const, name, at, end: at + name.length }))
    .filter((name) => firstNames.has(plegar(name.name)) && isFree(name))
    .filter(({ at, end }) => guessed.every((other) => end <= other.at || at >= other.end));
  return [...known, ...guessed, ...called].sort((a, b) => a.at - b.at);
}

function byKind(names: readonly Pick<NamedInText, 'kind' | 'name'>[]): FoundNames {
  const of = (wanted: keyof FoundNames) => {
    const found = new Map<string, string>();
    for (const { kind, name } of names) {
      if (kind === wanted && !found.has(plegar(name))) found.set(plegar(name), name);
    }
    return [...found.values()];
  };
  return { people: of('people'), orgs: of('orgs'), projects: of('projects') };
}

const allNames = (sentences: readonly FoundNames[]) =>
  (['people', 'orgs', 'projects'] as const).flatMap((kind) =>
    sentences.flatMap((sentence) => sentence[kind].map((name) => ({ kind, name }))),
  );
