import { plegar } from '../search';
import { findDates, liesAhead, type WrittenOn } from './dates';
import { isSomebodysToDo } from './doers';
import { guessNames, isOnlyNames, type KnownNames, type NamedInText, nameFinder } from './names';
import { type NoteLine, splitNoteLines, splitSentences } from './outline';
import type { ClassifiedNote, ClassifiedSentence, FoundNames, SentenceClass } from './types';
import {
  beginsWithAction,
  clarityOf,
  classBelow,
  classIfPlanned,
  isDecision,
  isDone,
  isInfinitive,
  isListOfTasks,
  isNotedAction,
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
const WHO = /^(?:@?\p{Lu}\p{Ll}+(?: \p{Lu}\p{Ll}+)?(?::|,| -| —)|@\p{L}+(?: \p{Lu}\p{Ll}+)?)\s+/u;

/** What a sentence is by its own words. */
export const classOf = (text: string, written: WrittenOn): SentenceClass =>
  classOfSaid(saidIn(text, written), text, written);

function classOfSaid(
  said: Said,
  text: string,
  written: WrittenOn,
  people: readonly string[] = [],
): SentenceClass {
  if (isQuestion(said)) return 'Q';
  if (isDecision(said)) return 'D';
  if (isObligation(said)) return 'T';
  const planned = classIfPlanned(said);
  if (planned && isToCome(text, said.written, written)) return planned;
  if (isDone(said)) return 'M';
  return beginsWithAction(said) || isSomebodysToDo(text, written, people) ? 'T' : 'N';
}

/** These days are part of what the sentence is about: "la reunión del lunes", "pasajes para el viernes". */
const OF_SOMETHING = /(?<!\p{L})(?:de|del|que|para|desde|y|pero) (?:el |la )?$/u;
const TO_BE_READY = /^(?:terminamos|entregamos|completamos|arreglamos|l[oa]s? )/u;

/** Whether a sentence names a day to come for what it tells, before its first comma. */
function isToCome(text: string, said: string, written: WrittenOn): boolean {
  const lead = Math.max(0, text.length - said.length);
  const clause = text.slice(0, lead) + (/^[^,;(]*/.exec(said)?.[0] ?? '');
  return findDates(clause, written).some((found) => {
    const before = plegar(clause.slice(0, clause.indexOf(found.text)));
    const isOwn =
      !OF_SOMETHING.test(before) ||
      (/ para (?:el )?$/.test(before) && TO_BE_READY.test(plegar(said)));
    return isOwn && liesAhead(found, written);
  });
}

function saidIn(text: string, written: WrittenOn): Said {
  // "Ana: pedir los números" is hers. "Comprar: pan y leche" is nobody's name.
  const head = /^\p{L}+/u.exec(plegar(text))?.[0] ?? '';
  const isNamed = !LABEL.test(plegar(text)) && !isInfinitive(head);
  const rest = withoutWhen(isNamed ? text.replace(WHO, '') : text, written);
  const lead = LEAD.exec(plegar(rest))?.[0].length ?? 0;
  const own = withoutWhen(rest.slice(lead), written).replace(
    /(?<![\p{L}\p{N}])q(?![\p{L}\p{N}])/gu,
    'que',
  );
  return { folded: plegar(own), lower: own.normalize().toLowerCase(), written: own };
}

/** "A las 10", "a la tarde", "8 am", "first thing": when, but no day. */
const HOUR = new RegExp(
  `^(?:${[
    '(?:(?:a|antes de|desde|hasta|tipo|como a|para) las? |(?:at|by|around) )\\d{1,2}(?:[:.]\\d{2})?(?: ?(?:hs?|hrs?|am|pm))?',
    '\\d{1,2}(?::\\d{2}(?: ?(?:hs?|hrs?|am|pm))?| ?(?:hs?|hrs?|am|pm))',
    '(?:a|por|en|de|durante) la (?:manana|tarde|noche|madrugada|siesta|semana)|al? (?:la )?(?:mediodia|medianoche)|esta (?:manana|tarde|noche)',
    '(?:a|en la) (?:primera|ultima) hora|temprano|sin falta|si o si|(?:el|este) (?:finde|fin de semana)',
    '(?:despues|antes) del? (?:almuerzo|mediodia|almorzar|comer|cenar)',
    '(?:in the |this )?(?:morning|afternoon|evening)|at (?:noon|night|midnight)|first thing|(?:over the|this) weekend|(?:before|after) (?:lunch|dinner|work)',
  ].join('|')})(?![\\p{L}\\p{N}])[\\s,:—-]*`,
  'u',
);
const BEFORE_DATE =
  /^(?:(?:para|antes del?|hasta|desde|a partir del?|by|on|before|until|due) (?:el |la |the )?)?/u;
/** No time is longer, and what comes after it needs no look here. */
const LONGEST_TIME = 60;

/** What a sentence says behind the time that it begins with: "mañana a las 10", "antes del viernes", "by Friday". */
export function withoutWhen(text: string, written: WrittenOn): string {
  let rest = text.trimStart();
  for (let part = 0; part < 4; part += 1) {
    const head = rest.slice(0, LONGEST_TIME);
    const folded = plegar(head);
    const hour = HOUR.exec(folded)?.[0].length ?? 0;
    const before = BEFORE_DATE.exec(folded)?.[0].length ?? 0;
    const [date] = hour ? [] : findDates(head, written);
    const at = date ? head.indexOf(date.text) : -1;
    if (!hour && (!date || at > before)) break;
    rest = rest.slice(hour || at + (date?.text.length ?? 0)).replace(/^[\s,:—-]+/, '');
  }
  return rest;
}

export interface NoteToRead {
  text: string;
  /** The day of the note, from which "tomorrow" counts. */
  date: WrittenOn;
  known?: KnownNames;
}

const NOBODY: KnownNames = { people: [], orgs: [], projects: [] };

/** The sentences of a note's plain text with what each seems to be, and everybody whom it names. */
export function classifyNote({ text, date, known = NOBODY }: NoteToRead): ClassifiedNote {
  const find = nameFinder(known);
  const findCalled = nameFinder({ ...NOBODY, people: known.people.flatMap(beginningsOf) });
  const lines = splitNoteLines(text, (line) => isOnlyNames(line, find(line)));
  const sentences = lines.flatMap((line) =>
    sentencesOf(line).map(({ text: words, at }): ClassifiedSentence => {
      const said = saidIn(words, date);
      const names = byKind(namesIn(words, find, findCalled));
      const cls = classOfLine(line, said, words, date, names.people);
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
        ...names,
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
  said: Said,
  text: string,
  date: WrittenOn,
  people: readonly string[],
): SentenceClass {
  if (!declarada) {
    const own = classOfSaid(said, text, date, people);
    return classBelow(parentText, own === 'N' && isNotedAction(said) ? 'T' : own);
  }
  const emoji = Object.keys(DECLARED).find((each) => marker.startsWith(each));
  if (emoji) return DECLARED[emoji] ?? 'N';
  // Reminders have marks of their own.
  return /^(?:⏰|⏱|🔔)/u.test(marker) ? 'N' : 'T';
}

/** A task that others hang from only says what they are for. */
function withoutHeadings(sentences: ClassifiedSentence[]): ClassifiedSentence[] {
  const parents = new Set(
    sentences
      .filter(({ cls }) => cls === 'T')
      .flatMap(({ headings, parentText }) => [
        headings[0],
        // "Pendientes de la semana" stands over its list wherever that begins.
        parentText && isListOfTasks(parentText) ? parentText : undefined,
      ]),
  );
  return sentences.map((sentence) =>
    sentence.cls === 'T' && !sentence.declarada && parents.has(sentence.text)
      ? { ...sentence, cls: 'N', acc: null }
      : sentence,
  );
}

/** What somebody may be called for short: "Juan" and "Juan Pablo" of Juan Pablo Ríos. */
function beginningsOf(name: string): string[] {
  const words = name.split(' ');
  return words
    .slice(0, -1)
    .map((_, last) => words.slice(0, last + 1).join(' '))
    .filter((beginning) => !/ (?:de|del|la|las|los|y|van|von)$/i.test(beginning));
}

function namesIn(
  text: string,
  find: (text: string) => NamedInText[],
  findCalled: (text: string) => NamedInText[],
): NamedInText[] {
  const known = find(text);
  const guessed = guessNames(text).filter(isBeside(known));
  // "Tomás" alone may be any Tomás of the atlas: somebody will be asked which.
  const called = findCalled(text)
    // "Mar" and "sol" are names only with a capital. "juan pablo" and "@sol" are in any case.
    .filter(
      ({ at, end }) =>
        /^\p{Lu}\p{Ll}{2}|\s/u.test(text.slice(at, end)) ||
        /(?<!\S)@$/.test(text.slice(Math.max(0, at - 2), at)),
    )
    .filter(isBeside(known))
    .filter(isBeside(guessed));
  return [...known, ...guessed, ...called].sort((a, b) => a.at - b.at);
}

type Place = Pick<NamedInText, 'at' | 'end'>;

/** Whether names overlap none of some others. A text may have thousands: both come in their order. */
function isBeside(others: readonly Place[]): (name: Place) => boolean {
  let next = 0;
  return ({ at, end }) => {
    while ((others[next]?.end ?? at + 1) <= at) next += 1;
    return end <= (others[next]?.at ?? end);
  };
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
