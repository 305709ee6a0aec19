import type { SpokenSentence } from './transcript';

const words = (list: string) => new Set(list.trim().split(/\s+/));

/** No sentence ends with these: whoever says them hasn't finished. */
const HANGING = words(`
  a al ante con de del desde e el en entre hacia hasta la las le les lo los mi mis ni nos o para pero por porque que
  se sin sobre su sus te tu tus un una unas unos y si muy
  the a an and or but my your our their his because if i'll we'll i'm we're let's`);
/** Few do with these. */
const OFTEN_HANGING = words(`
  me como cuando donde hay voy vamos tengo tenemos tiene más ya
  of to for with from at by on in i we they he she is are was were will would should can could must need have has that
  when where than very more please into about after before this these those`);
/** A name may follow these, and then keeps its capital letter. */
const BEFORE_NAMES = words(`
  a con de del para por que y e o el la en entre sobre the to with for from and of that or at by tell ask`);
/** What a sentence hardly ever begins with, and a rest of one often does. */
const RESTS = words('de del con para que hasta of to for with than into');
const DAYS = words(`
  hoy mañana lunes martes miércoles jueves viernes today tomorrow monday tuesday wednesday thursday friday`);

/** So many sentences without an end tell that it was the machine that put the full stops. */
const CHOPPED = 0.12;
const LONGEST_REST = 4;
const LONGEST = 300;

/**
 * Speech is turned into words some seconds at a time, and some services end each piece with a full stop, wherever the
 * sentence was. Puts together what belongs together, as far as the words tell.
 */
export function withoutFalseStops(
  spoken: readonly SpokenSentence[],
  meansMore: (text: string, than: readonly string[]) => boolean,
): SpokenSentence[] {
  const ends = spoken.map(({ text }) => lastWord(text));
  const hanging = ends.filter((end) => HANGING.has(end) || OFTEN_HANGING.has(end)).length;
  const isChopped = hanging > 1 && hanging / ends.length > CHOPPED;
  const sentences = isChopped ? spoken.map(withoutInitials) : spoken;
  const inside = new Set(
    sentences.flatMap(({ text }) => text.match(/(?<=[\p{L},] )\p{Ll}+/gu) ?? []),
  );
  const joined: SpokenSentence[] = [];
  for (const sentence of sentences) {
    const last = joined.at(-1);
    const whole =
      last && isFalseStop(last, sentence)
        ? `${last.text.slice(0, -1)} ${goingOn(last, sentence)}`
        : null;
    if (last && whole) joined[joined.length - 1] = { ...last, text: whole };
    else joined.push(sentence);
  }
  return joined;

  function isFalseStop(last: SpokenSentence, next: SpokenSentence): boolean {
    const isOpen = /[^.]\.$/.test(last.text) && last.text.length < LONGEST;
    if (last.speaker !== next.speaker || !isOpen) return false;
    const end = lastWord(last.text);
    if (HANGING.has(end)) return true;
    if (!isChopped) return false;
    if (OFTEN_HANGING.has(end)) return true;
    const [first = '', ...more] = next.text.toLowerCase().match(/[\p{L}\p{N}']+/gu) ?? [];
    if (
      RESTS.has(first) ||
      (more.length < LONGEST_REST && [first, ...more].some((each) => DAYS.has(each)))
    )
      return true;
    return meansMore(`${last.text.slice(0, -1)} ${goingOn(last, next)}`, [last.text, next.text]);
  }

  function goingOn({ text: before }: SpokenSentence, { text }: SpokenSentence): string {
    const [first = ''] = /^\p{L}+/u.exec(text) ?? [];
    const small = first.toLowerCase();
    const isWord =
      inside.has(small) || [HANGING, OFTEN_HANGING, RESTS, DAYS].some((set) => set.has(small));
    const isName = small === 'i' || (!isWord && BEFORE_NAMES.has(lastWord(before)));
    return isName ? text : small + text.slice(first.length);
  }
}

const lastWord = (text: string) => /([\p{L}']+)\.$/u.exec(text.toLowerCase())?.[1] ?? '';

/** "Le escribo a. Carla": one letter and a full stop are taken for an abbreviation. */
const withoutInitials = (sentence: SpokenSentence): SpokenSentence => ({
  ...sentence,
  text: sentence.text.replace(/(?<= )([aeouy])\. /gu, '$1 '),
});
