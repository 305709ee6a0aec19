import { classOf } from '../../src/records/lines/classify';
import type { WrittenOn } from '../../src/records/lines/dates';
import { called, namedDoers } from '../../src/records/lines/doers';
import { withoutLead } from '../../src/records/lines/fillers';
import type { SentenceClass } from '../../src/records/lines/types';
import { affirms, anyOf, isInfinitive, isVoseo, phrase } from '../../src/records/lines/words';
import { plegar } from '../../src/records/search';
import { isPromise } from './promises';
import { isAccepted, isOrder, isOwnOffer, isYes, takesIt } from './requests';
import { withoutStage } from './stage';
import type { SpokenSentence } from './transcript';

/**
 * What people take on, ask of each other and agree on while they talk. They say "le escribo hoy" where they would
 * note "escribirle a Carla", so the rules for notes alone miss half of it.
 */

export interface Understood extends SpokenSentence {
  cls: SentenceClass;
  /** Who has it to do, as far as somebody says: a request isn't for whoever makes it. */
  doer: string | null;
  /** What of it tells its day, where the text begins with something else that was said. */
  own?: string;
}

/** Whom a sentence by itself leaves something to do: its speaker, whoever is spoken to, somebody it names, or nobody. */
interface Left {
  cls: SentenceClass;
  to: 'me' | 'you' | 'named' | 'nobody';
  name: string | null;
}

export function understand(spoken: readonly SpokenSentence[], date: WrittenOn): Understood[] {
  const sentences = spoken.flatMap((sentence) => thingsIn(sentence, date));
  const speakers = new Set(sentences.flatMap(({ speaker }) => speaker ?? []));
  return sentences.map((sentence, index) => {
    const { text, speaker } = sentence;
    const answer = answerTo(sentences, index);
    const before = sentences.slice(0, index).findLast((each) => each.speaker !== speaker);
    // "Sí, yo me encargo" says nothing that wasn't asked.
    if (isAccepted(sentences[index - 1]?.text ?? '', text) && text.split(' ').length <= LONGEST_YES)
      return { ...sentence, cls: 'N', doer: null };
    const { cls, to, name } = leftBy(text, date);
    if (cls === 'Q') {
      // "Te hago una pregunta, ¿esto es lo de marzo?" — "Sí."
      if (!answer || !isAccepted(withoutStage(text, date), answer.text))
        return { ...sentence, cls, doer: null };
      const doer = isOwnOffer(text) ? speaker : (called(text) ?? answer.speaker);
      return { ...sentence, cls: 'T', doer };
    }
    if (cls !== 'T') return { ...sentence, cls, doer: null };
    // "Nico, hay que actualizar la lista." — "Ok."
    if (to === 'nobody') {
      const isTaken = answer && (name === answer.speaker || takesIt(text, answer.text));
      return { ...sentence, cls, doer: isTaken ? answer.speaker : null };
    }
    if (to === 'me') return { ...sentence, cls, doer: speaker };
    const other = () => {
      const isTaken = answer && (isYes(answer.text) || leftBy(answer.text, date).to === 'me');
      // Two talk with each other while the others listen.
      if (isTaken || (answer && answer.speaker === before?.speaker)) return answer.speaker;
      // "Buenísimo, vas vos entonces" is for whoever has just offered it.
      const isReaction = sentences[index - 1] === before && REACTION.test(plegar(text));
      if (isReaction && before) return before.speaker;
      return speakers.size === 2 ? ([...speakers].find((each) => each !== speaker) ?? null) : null;
    };
    return { ...sentence, cls, doer: name ?? (to === 'you' ? other() : null) };
  });
}

const REACTION =
  /^(?:buenisimo|genial|perfecto|excelente|dale|listo|great|perfect|cool|awesome|nice)(?!\p{L})/u;

/** What the next one says who isn't speaking, soon enough to be an answer; without speakers it is what comes next. */
function answerTo(sentences: readonly SpokenSentence[], index: number): SpokenSentence | undefined {
  const speaker = sentences[index]?.speaker;
  const soon = sentences.slice(index + 1, index + 4);
  return speaker ? soon.find((next) => next.speaker !== speaker) : soon[0];
}

/** "Yo la llamo y vos le escribís" are two things for two people. */
function thingsIn(sentence: SpokenSentence, date: WrittenOn): SpokenSentence[] {
  const [first = '', second] = sentence.text.split(AND_YOU, 2);
  if (!second || [first, second].some((part) => leftBy(part, date).cls !== 'T')) return [sentence];
  const rest = sentence.text.slice(first.length).replace(AND_YOU, '');
  return [
    { ...sentence, text: first },
    { ...sentence, text: rest.charAt(0).toUpperCase() + rest.slice(1) },
  ];
}
const AND_YOU = /,? (?:y|and|pero|but) (?=(?:yo|vos|tú|usted|i.ll|you) )/iu;

/** Whether there is something to do or decided in the whole that its parts don't tell. */
export function saysMore(whole: string, parts: readonly string[], date: WrittenOn): boolean {
  const counts = (text: string) => /^[TD]$/.test(leftBy(text, date).cls);
  return !parts.some(counts) && counts(whole);
}

/** "Pidamos", "mandemos", but not "tenemos". */
const LET_US = new RegExp(
  `^(?:${anyOf(`mand envi llam revis prob arm prepar pregunt avis busc compr reserv organic coordin confirm agend
    contrat public cambi agreg averigu termin`)}emos|${anyOf('pid hag escrib consig defin pong reun')}amos(?:nos)?)(?!\\p{L})`,
  'u',
);
const WEEKDAYS = anyOf('lunes martes miercoles jueves viernes sabado domingo');
/** Where something is put off to. */
const ANOTHER_DAY = `(?:al?|para(?: el)?) (?:${WEEKDAYS}|${anyOf(`manana enero febrero marzo abril mayo junio julio agosto
  septiembre octubre noviembre diciembre`)}|otro dia|la semana|\\d)`;
const TO_ANOTHER_DAY = `to (?:(?:next|the) )?(?:${anyOf('mon tues wednes thurs fri satur sun')}days?|${anyOf(`week month january
  february march april may june july august september october november december`)}|\\d)`;
const PUT_OFF = anyOf('pasamos movemos corremos adelantamos postergamos');
const THOUSANDS = `(?:${anyOf('dos tres cuatro cinco seis siete ocho nueve diez once doce quince veinte treinta cuarenta cincuenta cien')} mil|mil \\p{L}+(?:cientos|nientos))`;
const AGREED = phrase(
  [
    `quedamos (?:en|para) el (?:(?:proximo )?${WEEKDAYS}|\\d)|quedamos el ${WEEKDAYS}(?= a las? |[,.]|$)`,
    `queda (?:para )?el (?:${WEEKDAYS}|\\d)|so we ${anyOf('launch meet start open close ship deliver move release')} (?:on|at|in|next|\\p{L}+day)`,
    'so the \\p{L}+ (?:goes (?:out|live)|launches|opens|starts|closes|ships) (?:on|in|next)',
    'queda(?:mos)? (?:asi|en eso)|quedan? para (?:el(?! lado)|la|manana|despues|otro|mas)',
    `queda(?:n|mos)? en (?:${THOUSANDS}|\\d[\\d.]{2,})|dejamos (?:el|la|los|las) \\p{L}+ como estan?`,
    'aprobad[oa]s?(?=[,.:]| por)|we.re (?:dropping|skipping|keeping) (?:it|that|them|the|our|both|all)',
    'hemos (?:decidido|acordado|elegido|aprobado|quedado en)|queda decidido',
    '(?:it|that).s (?:settled|decided|agreed)(?! (?:by|in|on|at|when))',
    '(?:lo|la|los|las) dejamos (?:para|asi|como|afuera|en(?! (?:el|la|los|las|lo|casa|mi|tu|su|una?)(?!\\p{L})))',
    `(?:(?:lo|la|los|las) ${PUT_OFF}|${PUT_OFF} (?:el|la|los|las)(?: \\p{L}+){1,3}) ${ANOTHER_DAY}`,
    `we(?:.re|.ve| have)?(?: just)? (?:moved|moving|pushed|pushing) (?:it|the(?: \\p{L}+){1,3}) ${TO_ANOTHER_DAY}`,
    `(?:${anyOf('mon tues wednes thurs fri satur sun')}day|the \\d+\\p{L}+) it is(?=[,.!]|$)`,
    'let.s (?:keep(?! (?:in touch|going|moving|our|it down))|stick with|drop(?! off| by)|skip(?! to)|leave (?:it|that|the)|postpone|stay with)',
  ].join('|'),
);

/** What isn't done is decided. */
const NOT_GOING = phrase(
  `no (?:l[aeo]s? )?vamos a (?!ver|poder|llegar|estar|ser|tener)\\p{L}+|we(?:.re| are) not (?!going to (?:make|get|be|have)|getting|feeling|kidding|trying|saying)\\p{L}+ing|let.s not(?! (?:get|forget|worry|rush|even))`,
);

const FEWEST_WORDS = 4;
const LONGEST_YES = 6;

function leftBy(told: string, date: WrittenOn): Left {
  // "De eso se ocupa Ana, ¿no?"
  const text = withoutStage(told.replace(TAG, '.'), date);
  const folded = plegar(text);
  const is = (cls: SentenceClass, to: Left['to'] = 'nobody', name: string | null = null): Left => ({
    cls,
    to,
    name,
  });
  const isShort = text.split(' ').length < FEWEST_WORDS;
  if (/\?\s*$/.test(text)) return is(isShort ? 'N' : 'Q');
  const [named] = namedDoers(text);
  if (named) return is('T', 'named', named);
  if (affirms(folded, AGREED) || NOT_GOING.test(folded)) return is('D');
  const own = withoutLead(text);
  if (isOrder(text, own, date)) return is('T', 'you', called(text));
  if (isPromise(text, date)) return is('T', 'me');
  // "Norma, vos que tenés buena letra, hacé el acta"
  if (called(text) && own.split(', ').some((clause) => isVoseo(clause.split(' ')[0] ?? '')))
    return is('T', 'you', called(text));
  if (isShort) return is('N');
  if (LET_US.test(plegar(own))) return is('T');
  const whole = classOf(text, date);
  const cls =
    whole === 'N' && own !== text && own.split(' ').length >= FEWEST_WORDS
      ? classOf(own, date)
      : whole;
  if (cls !== 'T' || ABOUT.test(folded)) return is(cls === 'T' ? 'N' : cls);
  if (MINE.test(folded)) return is('T', 'me');
  // "Si no contestan, vamos a borrar todo": so it is settled.
  if (/^(?:(?:porque|y|pero|and|but) )?(?:si|if) /.test(folded)) return is('D');
  // "Ask them if they do weekends"
  const [main = ''] = folded.split(/ (?:if|whether|that|because|si|porque) /);
  const isTold = !OURS.test(main) && !isInfinitive(/^\p{L}+/u.exec(plegar(own))?.[0] ?? '');
  return is('T', isTold ? 'you' : 'nobody', called(text));
}

/** "…, ¿no?" and "…, would Wednesday be okay?" ask nothing of what they stand behind. */
const TAG =
  /, ?(?:¿(?:no|sí|verdad|ok|dale)|(?:right|ok|okay|yes|correct)|¿(?:te|les) (?:sirve|parece|viene)[^?]*|(?:would|does|is) [^,?]{2,40} (?:ok|okay|work|fine|alright)(?: for you)?)\?$/iu;
/** "El indicador que vamos a mirar es…" tells of it. */
const ABOUT =
  /(?<!\p{L})(?:el|la|los|las) \p{L}+ que (?:vamos|hay|tenemos|tengo|van) .* (?:es|son|esta|estan)(?!\p{L})/u;
const MINE = phrase(
  `(?:tengo|tendria) que|voy a|necesito(?! que)|debo|deberia|me faltan?|i(?:.ll|.m going to|(?:.d|.ve| have)?(?: ${anyOf('still also just really only first probably might may')})* (?:will|must|should|gotta|(?:have|need|got|want) to))`,
);
const OURS = phrase(
  `hay que|habria que|hace falta|faltan?|tenemos|tendriamos|debemos|deberiamos|vamos a|(?:va|van) a|tienen? que|necesit\\p{L}+|qued\\p{L}+|alguien|somebody|someone|we|let.s|they|he|she|it|(?<!l[ao]s )\\p{L}{3,}[ai]mos`,
);
