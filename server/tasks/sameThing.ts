import { isInfinitive } from '../../src/records/lines/words';
import { claveSinAcentos } from '../../src/records/names';
import { similarityOf, triples } from './similarity';

/**
 * What two texts that resemble each other have to do with one another: they tell the same, one says something else
 * about it (another figure or day, or "no"), or they are about two things.
 */
export type Telling = 'same' | 'changed' | 'other';

/** What resembles a text at least so much, with what it has to do with it, the most alike first. */
export function resembling<Row extends object>(
  rows: readonly Row[],
  text: string,
  { textOf, least }: { textOf: (row: Row) => string; least: number },
): { row: Row; telling: Telling }[] {
  const wanted = said(text);
  return rows
    .map((row) => {
      const told = saidBy(row, textOf(row));
      return { row, told, likeness: similarityOf(wanted.triples(), told.triples()) };
    })
    .filter((each) => each.likeness >= least)
    .sort((a, b) => b.likeness - a.likeness)
    .map(({ row, told }) => ({ row, telling: tellingOf(wanted, told) }));
}

/** What is known of a text once it has been asked for. */
interface Said {
  text: string;
  triples(): ReadonlySet<string>;
  words(): readonly Word[];
  /** The same words, to be looked up. */
  written(): ReadonlySet<string>;
}

function said(text: string): Said {
  const words = once(() => wordsOf(text));
  return {
    text,
    triples: once(() => triples(text)),
    words,
    written: once(() => new Set(words().map(({ word }) => word))),
  };
}

function once<Value>(find: () => Value): () => Value {
  let found: { value: Value } | undefined;
  return () => {
    found ??= { value: find() };
    return found.value;
  };
}

const known = new WeakMap<object, Said>();

/** Many texts are compared with the same rows, one after another. */
function saidBy(row: object, text: string): Said {
  const before = known.get(row);
  if (before?.text === text) return before;
  const now = said(text);
  known.set(row, now);
  return now;
}

/**
 * Each has to say something that the other lacks to part them: what only one of them adds tells more of the same.
 * Small words, other verbs for it and corrected spelling say nothing.
 */
export function toldBy(text: string): (other: string) => Telling {
  const one = said(text);
  return (other) => tellingOf(one, said(other));
}

function tellingOf(one: Said, other: Said): Telling {
  const own = only(one, other);
  const theirs = only(other, one);
  const both = (...kinds: Kind[]) =>
    [own, theirs].every((words) => words.some(({ kind }) => kinds.includes(kind)));
  if (both('thing') || (both('thing', 'figure') && !both('figure'))) return 'other';
  return both('figure') || both('when') || saysNo(one.text) !== saysNo(other.text)
    ? 'changed'
    : 'same';
}

type Kind = 'thing' | 'figure' | 'when' | 'verb';
interface Word {
  word: string;
  kind: Kind;
  hasFigure: boolean;
  /** Written like a name: another letter makes another name of it. */
  isNamed: boolean;
}

const only = (one: Said, other: Said) =>
  one
    .words()
    .filter(
      (word) =>
        word.kind !== 'verb' &&
        !other.written().has(word.word) &&
        !other.words().some((theirs) => isSame(word, theirs)),
    );

function isSame(one: Word, other: Word): boolean {
  if (one.word === other.word) return true;
  if (one.hasFigure || other.hasFigure) return false;
  const isShorter = one.word.length <= other.word.length;
  const [a, b] = isShorter ? [one.word, other.word] : [other.word, one.word];
  const [verb, form] = one.kind === 'verb' ? [one.word, other.word] : [other.word, one.word];
  const stem = verb.replace(INFINITIVE, '');
  if (stem !== verb && stem.length > 2 && form.startsWith(stem)) return true;
  if (one.isNamed && other.isNamed) return false;
  return (b.startsWith(a) && /^e?s$/.test(b.slice(a.length))) || isOneSlip(a, b);
}

const INFINITIVE = /[aei]r(?:me|te|se|nos|l[aeo]s?)*$/;

/** One letter too many or another one, or two that changed places, inside of a longer word. */
function isOneSlip(short: string, long: string): boolean {
  if (short.length < 5 || long.length < 6 || long.length - short.length > 1) return false;
  let begin = 0;
  while (begin < short.length && short[begin] === long[begin]) begin += 1;
  let end = 0;
  while (end < short.length - begin && short.at(-1 - end) === long.at(-1 - end)) end += 1;
  const [a, b] = [short.slice(begin, -end || undefined), long.slice(begin, -end || undefined)];
  return begin > 0 && end > 0 && (b.length < 2 || b === [...a].reverse().join(''));
}

const wordSet = (words: string) => new Set(words.trim().split(/\s+/));

const SMALL = wordSet(`
  a al ante con de del desde e el en entre esta este esto esa ese eso hacia hasta la las le les lo los me mi mis nos
  nuestra nuestro o para pero por porque que se si sin sobre su sus te tu tus u un una unas unos y ya yo vos usted
  ustedes ella ellas ellos alguien algo muy mas tambien entonces bueno dale listo favor porfa hay habria tengo tenes tiene
  tenemos tienen voy vas va vamos van ir ser estar es son fue esta estan haber tener poder deber puede podes quedo queda
  quedamos hoy manana ahora luego despues tarde noche urgente cuanto antes tema cosa cosas todo todos no nunca
  an and are as at be by can for from going has have he i if in is it its let ll must my need needs of on or our out
  please she should so that the their them then they this to today tomorrow tonight up us was we will with you your not
  never don t s`);
const WEEKDAYS = wordSet(`
  lunes martes miercoles jueves viernes sabado domingo
  monday tuesday wednesday thursday friday saturday sunday`);
const MONTHS = wordSet(`
  enero febrero marzo abril mayo junio julio agosto septiembre setiembre octubre noviembre diciembre
  january february march april may june july august september october november december`);
const NUMBERS = wordSet(`
  dos tres cuatro cinco seis siete ocho nueve diez once doce quince veinte treinta cuarenta cincuenta sesenta setenta
  ochenta noventa cien ciento doscientos trescientos quinientos mil
  one two three four five six seven eight nine ten eleven twelve fifteen twenty thirty fifty hundred thousand`);
/** What stands for a thing stands behind one of these; a verb doesn't. */
const BEFORE_THINGS = wordSet(
  'a al con de del el en la las los mi por su sus tu un una the an my of our',
);
/** Forms of the verbs that one has to do with most, which nothing else tells from other words. */
const VERB = new RegExp(
  `^(?:${`mand|envi|reenvi|pas|escrib|avis|confirm|compart|pregunt|llam|habl|arm|prepar|revis|hac|hag|hic|arregl|corrij|corrig|
  termin|cerr|cierr|sub|public|coordin|agend|busc|ped|pid|tra|traig|llev|averigu|redact|anot|cheque|present|entreg|prob|
  prueb|resolv|resuelv|contest|respond|cambi|muev|mov|imprim|firm|pag|compr|reserv|organiz|actualiz|carg|agreg|calcul|
  defin|invit|complet|ajust|pon|pong|dec|dig|sac|segu|sig`.replace(
    /\s+/g,
    '',
  )})(?:o|as?|es?|an|en|i|io|is|amos|emos|imos|aron|ieron|aste|iste|ara|era|ira)(?:me|te|se|nos|l[aeo]s?)*$`,
);
const ENGLISH_VERB = wordSet(`
  add answer arrange ask book buy call change check close confirm do email finish fix forward get give make order pay
  prepare print publish remind reply review schedule send share tell update write`);

function wordsOf(text: string): Word[] {
  const found = [...text.matchAll(/\p{N}+(?:[.,:/]\p{N}+)*|\p{L}+/gu)];
  const words = found.map(([written]) => claveSinAcentos(written));
  return found.flatMap(({ 0: written, index }, at): Word[] => {
    const [word = '', before = ''] = [words[at], words[at - 1]];
    const isLetter = /^[A-HJ-Z]$/.test(written) && index > 0;
    if (SMALL.has(word) && !isLetter) return [];
    const isNamed = index > 0 && /^\p{Lu}/u.test(written);
    return [{ word, kind: kindOf(word, before), hasFigure: /\p{N}/u.test(word), isNamed }];
  });
}

function kindOf(word: string, before: string): Kind {
  const isDay = /^\p{N}{1,2}$/u.test(word) && /^(?:el|las?|at|on)$/.test(before);
  const isMonth = MONTHS.has(word) && /^(?:en|in|hasta|until)$/.test(before);
  if (WEEKDAYS.has(word) || isDay || isMonth || /[:/]/.test(word)) return 'when';
  if (/^\p{N}/u.test(word) || NUMBERS.has(word)) return 'figure';
  if (isInfinitive(word) || (ENGLISH_VERB.has(word) && !BEFORE_THINGS.has(before))) return 'verb';
  return VERB.test(word) && !BEFORE_THINGS.has(before) ? 'verb' : 'thing';
}

/** "No seguir", but not "no olvidar" or "¿vamos, no?". */
const NO =
  /(?<!\p{L})(?:no|nunca|not|never|don['’]?t|won['’]?t)(?!\p{L})(?! (?:(?:me|te|se|nos) )?olvid| forget|\s*\?)/u;
const saysNo = (text: string) => NO.test(claveSinAcentos(text));
