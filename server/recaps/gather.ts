import { byFirstName } from '../../src/records/firstNames';
import { classifyNote } from '../../src/records/lines/classify';
import { findDates, type WrittenOn, writtenOn } from '../../src/records/lines/dates';
import { doersOfLine, partsOfLine } from '../../src/records/lines/doers';
import {
  goesOnAsName,
  guessNames,
  isName,
  LIST_OF,
  nameFinder,
  withNamesAbove,
} from '../../src/records/lines/names';
import { textoDeRenglones } from '../../src/records/lines/noteText';
import type { FoundDate, SentenceClass } from '../../src/records/lines/types';
import { isAlsoWord } from '../../src/records/lines/wordNames';
import { clarityOf } from '../../src/records/lines/words';
import { plegar } from '../../src/records/search';
import { entityFinder, type KnownAtlas, type KnownEntity } from '../atlas/known';
import { withoutFalseStops } from './cuts';
import { saysMore, understand } from './spoken';
import { withSubjects } from './subjects';
import type { SpokenSentence } from './transcript';

/** A sentence of a meeting with what can be told of it without understanding it. */
export interface HeardSentence extends SpokenSentence {
  cls: SentenceClass;
  /** Who has it to do, where it is a thing to do. */
  doer: string | null;
  dates: FoundDate[];
  /** Whom and what of the atlas it names. */
  entities: KnownEntity[];
  clarity: 0 | 1 | 2;
  /** Somebody wrote it down, and so meant it. */
  isNoted: boolean;
}

/** `recorder` is whom the atlas knows as "Yo". */
export function hear(
  spoken: readonly SpokenSentence[],
  atlas: KnownAtlas,
  date: WrittenOn,
  recorder: string | null = null,
): HeardSentence[] {
  const find = whomAndWhatIn(atlas);
  const labels = new Set(spoken.flatMap(({ speaker }) => speaker ?? []));
  const people = new Map<string, string>();
  /** People are called by their first names where there is one of them, also in that meeting. */
  const known = (name: string | null) => {
    if (!name) return name;
    const found = people.get(name) ?? calledBy(name, atlas, labels);
    people.set(name, found);
    return found;
  };
  const sentences = withoutFalseStops(spoken, (whole, parts) => saysMore(whole, parts, date));
  return withSubjects(understand(sentences, date)).map((sentence) => ({
    ...sentence,
    speaker: known(sentence.speaker),
    doer: sentence.doer === 'Yo' ? (recorder ?? 'Yo') : known(sentence.doer),
    dates: findDates(
      sentence.own ?? sentence.text,
      sentence.day ? { ...writtenOn(date), day: sentence.day } : date,
    ),
    entities: find(sentence.text),
    clarity: clarityOf({ folded: plegar(sentence.text) }),
    isNoted: false,
  }));
}

/** People go by their first names, too. Where those are also words, they do so only within a sentence. */
function whomAndWhatIn(atlas: KnownAtlas, how?: { inAnyCase: boolean }) {
  const find = entityFinder(atlas, how);
  const firstNames = [...byFirstName(atlas.entities).keys()];
  const findCalled = nameFinder({ people: firstNames, orgs: [], projects: [] });
  return (text: string): KnownEntity[] => {
    const called = findCalled(text).filter(
      ({ name, at, end }) =>
        isAlone(text, at, end) && (!isAlsoWord(name) || /\p{Ll} $/u.test(text.slice(0, at))),
    );
    const guessed = guessNames(text).filter(({ kind }) => kind === 'people');
    const people = [...called, ...guessed].flatMap(({ name }) => atlas.personCalled(name) ?? []);
    return [...new Set([...find(text), ...people])];
  };
}

/** "José Luis" and "Luis Paz" aren't Luis, "Mañana Luis" is. */
function isAlone(text: string, at: number, end: number): boolean {
  const [, before] =
    /(\p{Lu}\p{Ll}+) $/u.exec(text.slice(Math.max(0, at - LONGEST_WORD), at)) ?? [];
  const isBegun = before !== undefined && isName(before);
  return /\p{Lu}/u.test(text.charAt(at)) && !isBegun && !goesOnAsName(text, end);
}
const LONGEST_WORD = 20;

function calledBy(name: string, atlas: KnownAtlas, labels: ReadonlySet<string>): string {
  const person = atlas.personCalled(name);
  if (!person) return name;
  const isSomebodyElse = [...labels].some(
    (label) => label !== name && atlas.of(label)?.id === person.id,
  );
  return atlas.of(name) || !isSomebodyElse ? person.canonical_name : name;
}

const wholeName = (name: string | null, atlas: KnownAtlas): string | null =>
  name && (atlas.personCalled(name)?.canonical_name ?? name);

/** The sentences of what somebody noted down during the meeting. */
export function readNotes(content: string, atlas: KnownAtlas, date: WrittenOn): HeardSentence[] {
  const find = whomAndWhatIn(atlas, { inAnyCase: true });
  const { sentences } = classifyNote({ text: textoDeRenglones(content), date, known: atlas.names });
  const namedIn = (line: string) =>
    find(line).map((entity) => ({ entity, kind: LIST_OF[entity.type] }));
  const entitiesOf = (text: string, headings: readonly string[]) => {
    const named = withNamesAbove(namedIn(text), headings.map(namedIn));
    return [...new Map(named.map(({ entity }) => [entity.id, entity])).values()];
  };
  const doerOf = (text: string, people: readonly string[]) => {
    // What is noted in a meeting is mostly for somebody there, also where the atlas lacks them.
    const [doer = null] = [...doersOfLine(text, people), ...partsOfLine(text).doers];
    return wholeName(doer, atlas);
  };
  return sentences.map(({ text, cls, hecha, dates, acc, people, headings }) => ({
    text,
    cls: cls === 'T' && hecha ? 'M' : cls,
    dates,
    speaker: null,
    doer: cls === 'T' ? doerOf(text, people) : null,
    second: null,
    isAbout: false,
    entities: entitiesOf(text, headings),
    clarity: acc ?? 2,
    isNoted: true,
  }));
}

/** Somebody or something that is named without standing in the atlas. */
export interface NewName {
  type: 'person' | 'organization' | 'project';
  name: string;
}

const TYPE_OF = { people: 'person', orgs: 'organization', projects: 'project' } as const;

export function newNamesIn(sentences: readonly HeardSentence[], atlas: KnownAtlas): NewName[] {
  const found = new Map<string, NewName>();
  const note = (type: NewName['type'], name: string) => {
    const key = plegar(name);
    if (!found.has(key)) found.set(key, { type, name });
  };
  for (const { text, speaker } of sentences) {
    if (speaker && isNamed(speaker) && !atlas.of(speaker)) note('person', speaker);
    for (const { kind, name } of guessNames(text)) {
      const isKnown = kind === 'people' ? atlas.personCalled(name) : atlas.of(name);
      if (kind !== 'labels' && !isKnown) note(TYPE_OF[kind], name);
    }
  }
  return [...found.values()];
}

/** Whether somebody has said who a speaker is. */
export const isNamed = (speaker: string) => speaker !== 'Yo' && !speaker.startsWith('Speaker ');

/** People whom the meeting names, as the atlas writes them where it knows them. */
export function peopleIn(sentences: readonly HeardSentence[], atlas: KnownAtlas): string[] {
  const named = sentences.flatMap(({ speaker, doer, entities }) => [
    ...[speaker, doer].flatMap((name) => (name && isNamed(name) ? name : [])),
    ...entities.filter(({ type }) => type === 'person').map((each) => each.canonical_name),
  ]);
  const others = newNamesIn(sentences, atlas).filter(({ type }) => type === 'person');
  const all = [...named, ...others.map(({ name }) => name)];
  return [...new Map(all.map((name) => [plegar(name), name])).values()];
}
