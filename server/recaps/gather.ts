import { classifyNote, classOf } from '../../src/records/lines/classify';
import { findDates } from '../../src/records/lines/dates';
import { guessNames } from '../../src/records/lines/names';
import { textoDeRenglones } from '../../src/records/lines/noteText';
import type { FoundDate, SentenceClass } from '../../src/records/lines/types';
import { clarityOf } from '../../src/records/lines/words';
import { plegar } from '../../src/records/search';
import { entityFinder, type KnownAtlas, type KnownEntity } from '../atlas/known';
import type { SpokenSentence } from './transcript';

/** A sentence of a meeting with what can be told of it without understanding it. */
export interface HeardSentence extends SpokenSentence {
  cls: SentenceClass;
  dates: FoundDate[];
  /** Whom and what of the atlas it names. */
  entities: KnownEntity[];
  clarity: 0 | 1 | 2;
  /** Somebody wrote it down, and so meant it. */
  isNoted: boolean;
}

/** What people say about the meeting itself, which reads like things to do. */
const STAGE =
  /(?:vamos a (?:ver|empezar|arrancar|seguir|pasar|hablar|repasar)|voy a (?:compartir|mostrar|contar|empezar|grabar|decir|ser)|hay que ver|a ver|te cuento|les cuento|let me (?:share|show)|let.s (?:start|see|move on|begin)|i.ll share|can you (?:hear|see))/u;
/** Somebody takes something on: "te mando", "me encargo", "lo hago yo". */
const PROMISE =
  /(?<!\p{L})(?:(?:te|les|se) (?:lo |la |los |las )?(?:mando|paso|envio|escribo|aviso|confirmo|comparto)|me (?:encargo|ocupo|comprometo)|lo (?:hago|veo|reviso|armo|resuelvo) yo|yo (?:me encargo|lo (?:hago|armo|mando|reviso))|i.ll (?:send|do|take|write|check|prepare|ask))(?!\p{L})/u;

const FEWEST_WORDS = 4;

export function hear(
  sentences: readonly SpokenSentence[],
  atlas: KnownAtlas,
  date: string,
): HeardSentence[] {
  const find = entityFinder(atlas);
  return sentences.map((sentence) => {
    const { text, speaker } = sentence;
    const folded = plegar(text);
    return {
      ...sentence,
      speaker: speaker && (atlas.of(speaker)?.canonical_name ?? speaker),
      cls: spokenClass(text, folded, date),
      dates: findDates(text, date),
      entities: find(text),
      clarity: clarityOf({ folded }),
      isNoted: false,
    };
  });
}

function spokenClass(text: string, folded: string, date: string): SentenceClass {
  if (text.split(' ').length < FEWEST_WORDS || STAGE.test(folded)) return 'N';
  return PROMISE.test(folded) ? 'T' : classOf(text, date);
}

/** The sentences of what somebody noted down during the meeting. */
export function readNotes(content: string, atlas: KnownAtlas, date: string): HeardSentence[] {
  const find = entityFinder(atlas, { inAnyCase: true });
  const { sentences } = classifyNote({ text: textoDeRenglones(content), date, known: atlas.names });
  return sentences.map(({ text, cls, hecha, dates, acc, ancestorTexts }) => ({
    text,
    cls: cls === 'T' && hecha ? 'M' : cls,
    dates,
    speaker: null,
    second: null,
    isAbout: false,
    entities: find(text, ...ancestorTexts),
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
    if (!atlas.of(name) && !found.has(key)) found.set(key, { type, name });
  };
  for (const { text, speaker } of sentences) {
    if (speaker && isNamed(speaker)) note('person', speaker);
    for (const { kind, name } of guessNames(text)) {
      if (kind !== 'labels') note(TYPE_OF[kind], name);
    }
  }
  return [...found.values()];
}

/** Whether somebody has said who a speaker is. */
const isNamed = (speaker: string) => speaker !== 'Yo' && !speaker.startsWith('Speaker ');

/** People whom the meeting names, as the atlas writes them where it knows them. */
export function peopleIn(sentences: readonly HeardSentence[], atlas: KnownAtlas): string[] {
  const named = sentences.flatMap(({ speaker, entities }) => [
    ...(speaker && isNamed(speaker) ? [speaker] : []),
    ...entities.filter(({ type }) => type === 'person').map((each) => each.canonical_name),
  ]);
  const others = newNamesIn(sentences, atlas).filter(({ type }) => type === 'person');
  const all = [...named, ...others.map(({ name }) => name)];
  return [...new Map(all.map((name) => [plegar(name), name])).values()];
}
