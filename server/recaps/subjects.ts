import { findDates } from '../../src/records/lines/dates';
import { plegar } from '../../src/records/search';
import type { Understood } from './spoken';

/** What is no more than "I'll do it tomorrow". */
const BARE = new Set(
  `yo me te le les se lo la los las nos eso esto de el al a para por esta este ya si bueno dale ok estoy acuerdo uf cierto claro perfecto entonces vos no puedo hoy
  habia olvidado manana tarde noche semana lunes martes miercoles jueves viernes despues luego ahora
  i ll m will can not t could am going to do it that this it them these those on by for at you me and then back up sure yes yeah
  okay ok oh wow ah uh um hmm ugh genial buenisimo so today tomorrow monday tuesday wednesday thursday friday afternoon morning week now later after soon`
    .trim()
    .split(/\s+/),
);
/** So few sentences lie between the two at most. */
const NEAR = 3;
const LONGEST = 300;

/**
 * "I'll schedule it" tells nobody what there is to do a week later: a sentence before does. Where that one was a
 * thing to do already, it now has somebody who does it.
 */
export function withSubjects(sentences: readonly Understood[]): Understood[] {
  const told: Understood[] = [];
  for (const [index, sentence] of sentences.entries()) {
    const due = ASKS_WHEN.test(plegar(sentences[index - 1]?.text ?? ''))
      ? dueBy(told, sentence)
      : -1;
    const waiting = told[due];
    if (waiting) {
      const { own } = waiting;
      const text = `${ended(waiting.text)} ${sentence.text}`;
      told[due] = { ...waiting, text, ...(own && { own: `${ended(own)} ${sentence.text}` }) };
      continue;
    }
    const last = told.at(-1);
    if (last?.cls === 'Q' && sentence.cls === 'D' && AS_ASKED.test(plegar(sentence.text))) {
      told[told.length - 1] = { ...last, ...sentence, text: `${last.text} ${sentence.text}` };
      continue;
    }
    const isTask = sentence.cls === 'T';
    const at = !isTask
      ? -1
      : isPointing(sentence.text)
        ? subjectOf(told, sentence)
        : takenUp(told, sentence);
    const about = told[at];
    if (about && staysTheirs(about, sentence)) {
      const text = saysWhat(sentence.text)
        ? sentence.text
        : `${ended(about.text)} ${sentence.text}`;
      told.push({ ...sentence, text, own: sentence.text });
    } else if (about) {
      const before = ended(withIts(told, at));
      const text = `${before} ${sentence.text}`;
      const doer = sentence.doer ?? about.doer;
      // The day of what somebody takes on comes first, then the one that it was asked for.
      const isFor =
        /[TQ]/.test(about.cls) || DUE.test(plegar(before)) || DOES_IT.test(plegar(sentence.text));
      const own = isFor ? `${ended(sentence.text)} ${about.own ?? before}` : sentence.text;
      told[at] = { ...about, ...sentence, doer, text, second: about.second, own };
    } else told.push(sentence);
  }
  return told;
}

/** What somebody has to do isn't what somebody else takes on after them, unless they take that over. */
const staysTheirs = (about: Understood, { doer, text }: Understood) =>
  about.cls === 'T' &&
  Boolean(about.doer && doer) &&
  about.doer !== doer &&
  !ANYBODY.test(about.text) &&
  !takesOver(text, about.text);

/** "I'll send the invoice." — "No, let me", "I'll do it", "I'll send it, I have the account", but not "I'll print it". */
function takesOver(text: string, about: string): boolean {
  const said = plegar(text);
  if (DOES_IT.test(said) || /^(?:no|deja|leave)(?!\p{L})/u.test(said)) return true;
  const before = telling(about).map(stemOf);
  const isSame = (clause: string) =>
    isBare(clause) && telling(clause).some((deed) => before.includes(stemOf(deed)));
  return said.split(/[,;] /).some(isSame);
}
/** "Mando" and "mandar" */
const stemOf = (word: string) => word.slice(0, 4);
const DOES_IT =
  /(?<!\p{L})(?:[mt]e (?:encarg|ocup)\p{L}+|encargate|ocupate|l[ao]s? hago|voy yo|(?:do|handle) (?:it|that|this|them))(?!\p{L})/u;

/** "Vence el viernes. Lo pago yo" is for Friday, "el viernes hablé con ellos. Les escribo" isn't. */
const DUE =
  /(?<!\p{L})(?:(?:venc|caduc)\p{L}+|cierran?|antes de|para (?:el|la|fin|hoy|manana|esta)|due(?! to)|deadline|expires?|closes?|before|(?:es|son|is|are)(?= (?:el|on|manana|tomorrow)(?!\p{L}))|by(?= (?:the )?(?:end|\d|\p{L}+day|tomorrow|tonight|next)))(?!\p{L})/u;

/** "¿Quedamos con el veintiséis?" — "Sí, quedamos así." */
const AS_ASKED = /(?<!\p{L})queda(?:mos)? asi[.!]?$/u;

/** "For when?" — "The end of the month." */
const ASKS_WHEN =
  /(?:^|[^\p{L}])(?:(?:para|hasta) cuando|(?:by|for|until) when|when do you need (?:it|them|that))\?$/u;

/** Which thing to do a day belongs to that somebody has just asked for. */
function dueBy(told: readonly Understood[], { text, cls }: Understood): number {
  if (cls !== 'N' || findDates(text, ANY_DAY).length === 0) return -1;
  return told.findLastIndex((each, index) => index >= told.length - NEAR && each.cls === 'T');
}
/** Here it only matters that there is one. */
const ANY_DAY = '2027-01-01';

/** What waits for somebody to do it comes before what was only said nearer by. */
function subjectOf(told: readonly Understood[], { doer, text }: Understood): number {
  // "Oh wow" and "okay" take nobody further from it.
  const last = Math.max(0, told.length - 2 * NEAR);
  const near = told.slice(last).flatMap((each, index) => (isSound(each.text) ? [] : last + index));
  const from = Math.min(told.length - NEAR, near.at(-NEAR) ?? last);
  const fits = (each: Understood, index: number) =>
    index >= from && each.cls !== 'D' && each.text.length + text.length < LONGEST;
  const waiting = told.findLastIndex(
    (each, index) =>
      fits(each, index) &&
      each.cls === 'T' &&
      (each.doer === null || (each.doer === doer && each.speaker !== doer)),
  );
  if (waiting >= 0) return waiting;
  return told.findLastIndex((each, index) => fits(each, index) && !isBare(each.text));
}

/** "Somebody needs to call the school." — "I know the principal, I can call her." */
function takenUp(told: readonly Understood[], { doer, text }: Understood): number {
  if (!doer) return -1;
  const own = new Set(telling(text));
  return told.findLastIndex(
    (each, index) =>
      index >= told.length - NEAR &&
      each.cls === 'T' &&
      each.text.length + text.length < LONGEST &&
      (each.doer === null || each.doer === doer) &&
      ANYBODY.test(each.text) &&
      telling(each.text).some((word) => word.length > 3 && own.has(word)),
  );
}
const ANYBODY = /(?<!\p{L}|(?:^|\P{L})(?:si|if) )(?:alguien|somebody|someone)(?!\p{L})/iu;

/** "No quedan guantes. Son dos cajas. Vencen hoy." is one thing, told in several breaths. */
function withIts(told: readonly Understood[], at: number): string {
  const [before, about] = [told[at - 1], told[at]];
  if (!about) return '';
  const isSaid = ({ cls }: Understood) => cls === 'N' || cls === 'Q';
  const isTheirs = (each: Understood) => isSaid(each) && each.speaker === about.speaker;
  const isRest = isTheirs(about) && isShort(about.text);
  const begins =
    before && isSaid(before) && (ASKS_WHO.test(about.text) || (isRest && isTheirs(before)));
  const after = told
    .slice(at + 1)
    .filter((each) => isSaid(about) && isTheirs(each) && telling(each.text).length === 1);
  return [...(begins ? [before] : []), about, ...after]
    .map(({ text }, index, { length }) => (index < length - 1 ? ended(text) : text))
    .join(' ');
}

/** "¿Quién lo recibe?" doesn't say what either. */
const ASKS_WHO = /^(?:¿?qui[eé]n l|who ).*\?$/iu;

const ended = (text: string) => (/[.?!…:]$/.test(text) ? text : `${text}.`);
const isSound = (text: string) => text.split(' ').length < 3;
const isShort = (text: string) => text.split(' ').length < 4;

const telling = (text: string) =>
  (plegar(text).match(/\p{L}+/gu) ?? []).filter((word) => !BARE.has(word));
const isBare = (text: string) => telling(text).length <= 1;

/** What may stand before it. */
const LEAD =
  /^(?:(?:bueno|dale|deja|no, deja|si|ok|ya|y|yo|hoy|manana|entonces|uf|cierto|sure|yes|ok|okay|i.ll|i will|i.m going to)[,.]? )*/;
/** "Los pido hoy", "les reclamo yo", "eso lo hace Diego", but not "le aviso a Suárez". */
const POINTING = new RegExp(
  `^(?:${[
    'eso |(?:se |te )?l[ao]s? (?:\\p{L}+(?:o|mos)|tiene|va)(?!\\p{L})',
    'les? \\p{L}+o (?!.*\\ba )|voy yo|me (?:encargo|ocupo)(?! de)',
    '(?:(?:\\p{L}+, )?(?:can|could|would|will) you )?\\p{L}+ (?:(?:with|to|about|into|for|at) )?(?:it|them|that|one|her|him)(?!\\p{L})|(?:\\p{L}+, )?¿?l[ao]s? (?:podes|puedes|podrias) |.*(?:ocupate|encargate)(?! de| del)',
  ].join('|')})`,
  'u',
);
const behindLead = (text: string) => plegar(text).replace(LEAD, '');
const isPointing = (text: string) => isBare(text) || POINTING.test(behindLead(text));

/** "Lo reviso mañana" and "I'll pick them up" don't, "les mando el logo" and "I'll send them the logo" do. */
const saysWhat = (text: string) => !isBare(text) && !IT.test(behindLead(text));
const IT =
  /^(?:(?:me|te|se|nos) )?l[ao]s? \p{L}+o(?!\p{L})|(?<!\p{L})(?:it|them(?! (?:the|an?|my|our|your|some|what|about)(?!\p{L})))(?!\p{L})/u;
