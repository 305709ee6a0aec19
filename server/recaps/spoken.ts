import { classOf } from '../../src/records/lines/classify';
import { findDates } from '../../src/records/lines/dates';
import type { SentenceClass } from '../../src/records/lines/types';
import { anyOf, phrase } from '../../src/records/lines/words';
import { plegar } from '../../src/records/search';
import type { SpokenSentence } from './transcript';

/**
 * What people take on, ask of each other and agree on while they talk. They say "le escribo hoy" where they would
 * note "escribirle a Carla", so the rules for notes alone miss half of it.
 */

export interface Understood extends SpokenSentence {
  cls: SentenceClass;
  /** Who has it to do, as far as somebody says: a request isn't for whoever makes it. */
  doer: string | null;
}

export function understand(sentences: readonly SpokenSentence[], date: string): Understood[] {
  const isAccepted = (asked: SpokenSentence | undefined, answer: SpokenSentence | undefined) =>
    asked && answer && isRequest(asked.text) && ACCEPTED.test(plegar(answer.text));
  return sentences.map((sentence, index) => {
    const { text } = sentence;
    // "Sí, yo me encargo" says nothing that wasn't asked.
    if (isAccepted(sentences[index - 1], sentence) && text.split(' ').length <= LONGEST_YES)
      return { ...sentence, cls: 'N', doer: null };
    const said = spokenClass(text, date);
    if (said !== 'Q') return { ...sentence, cls: said, doer: doerOf(sentence, date) };
    const answer = sentences[index + 1];
    if (!isAccepted(sentence, answer)) return { ...sentence, cls: 'Q', doer: null };
    const doer = calledFirst(text) ?? calledLast(text) ?? answer?.speaker ?? null;
    return { ...sentence, cls: 'T', doer };
  });
}

/** Whether there is something to do or decided in the whole that its parts don't tell. */
export function saysMore(whole: string, parts: readonly string[], date: string): boolean {
  const counts = (text: string) => /^[TD]$/.test(spokenClass(text, date));
  return !parts.some(counts) && counts(whole);
}

/** What people say about the meeting itself, which reads like things to do. */
const STAGE = phrase(
  [
    'vamos a (?:ver|empezar|arrancar|seguir|pasar|hablar|repasar)',
    'voy a (?:compartir|mostrar|contar|empezar|grabar|decir|ser)|hay que ver|a ver|te cuento|les cuento',
    'i (?:have to|must|.ll|will) (?:say|admit|be honest)|you(?:.ll| will) (?:love|like|see|enjoy|notice)',
    'let me (?:share|show|think|see)|i.ll share my|can you (?:hear|see)|(?:was|were) going to',
    `let.s ${anyOf(`start see begin wrap continue jump dive talk discuss hear recap pause hope say call.it
      get.(?:started|going|into) move.(?:on|to) go.(?:on|ahead|over|through|back|around) take.a`)}`,
  ].join('|'),
);

/** "Mando", "escribo": what somebody who says "I" does for others. */
const I_DO =
  anyOf(`mando envio reenvio paso escribo aviso confirmo comparto pregunto llamo hablo armo preparo reviso
  hago arreglo corrijo termino cierro subo publico coordino agendo busco pido traigo llevo consigo averiguo investigo
  redacto anoto chequeo presento entrego pruebo testeo instalo resuelvo contesto respondo cambio muevo borro imprimo
  firmo pago compro reservo contacto organizo actualizo cargo sumo agrego junto adelanto cotizo diseno traduzco ordeno
  limpio mido calculo miro defino marco consulto invito convoco completo ajusto veo`);
const TO_WHOM = '(?:(?:te|le|les|se|lo|la|los|las|nos) ){1,2}';
const GIVEN = phrase(`${TO_WHOM}${I_DO}`);
/** "La paso bien", "lo veo difícil". */
const NO_GIVING = phrase('(?:la|lo) (?:paso|veo)(?! (?:manana|hoy|el|con|yo|a la|esta))');
const I_MYSELF = phrase(`yo (?:mism[oa] )?(?:${TO_WHOM})?${I_DO}|${I_DO} yo`);
/** At the head, behind "bueno" and the like, a verb alone will do where a day is named. */
const BEGINS_WITH_DOING = new RegExp(
  `^(?:(?:${TO_WHOM})?${I_DO}|i can (?!see|hear|tell|only|not|barely|still|feel|remember|t\\b)\\p{L}+)(?!\\p{L})`,
  'u',
);
/** "Escribiré", but not "será". */
const I_WILL =
  /(?<!\p{L})(?!ser|estar|tendr|podr|habr|ir|querr|sabr|dir)\p{L}+r(?:é|emos)(?!\p{L})/u;
const TAKEN_ON = phrase(
  [
    'me (?:encargo|ocupo|comprometo)',
    'i can (?:do|take|handle|send|write|check|prepare|ask|call|fix|book|update|set|get|make|look into)',
    'i.m (?:gonna|going to) (?!be|have|say|see|go|miss|tell)\\p{L}+',
    `(?:podriamos|conviene|convendria|estaria bueno|lo que falta es) \\p{L}+[aei]r(?:l[aeo]s?)?`,
    'i.ll (?:check|ask|do|take|look into|get back)|let me (?:check|ask|find out|look into|get back|talk|confirm)',
  ].join('|'),
);
/** What somebody does every day, or doesn't do. */
const HABIT = phrase(
  `(?:cuando|si|que) (?:yo )?(?:${TO_WHOM})?${I_DO}|siempre|nunca|cada|todos los|todas las|normalmente|en general|a veces|cuando (?:me|te|le)|ya no|no (?:te |le |les |se |lo |la |los |las )*\\p{L}+o|always|never|usually`,
);

/** "Vos te encargás", "encargate", "acordate de": somebody else's to do. */
const YOURS = phrase(
  [
    'te (?:encargas|ocupas)|encargate|ocupate|fijate (?!que|vos)|(?:acordate|acuerdate) de',
    `(?:vos|tu) (?:${TO_WHOM})?(?:mandas|pasas|envias|avisas|llamas|haces|armas|preparas|revisas|hablas|escribis|escribes)`,
    'you.ll (?:take|do|send|write|handle|own)|you (?:take care of|handle|own)|remind me to|make sure',
  ].join('|'),
);
/** "Pidamos", "mandemos", but not "tenemos". */
const LET_US = new RegExp(
  `^(?:${anyOf(`mand envi llam revis prob arm prepar pregunt avis busc compr reserv organic coordin confirm agend
    contrat public cambi agreg averigu termin`)}emos|${anyOf('pid hag escrib consig defin pong reun')}amos(?:nos)?)(?!\\p{L})`,
  'u',
);
const AGREED = phrase(
  [
    'hemos (?:decidido|acordado|elegido|aprobado|quedado en)|queda decidido|it.s (?:settled|decided)',
    '(?:lo|la|los|las) dejamos (?:para|asi|como|en|afuera)',
    'let.s (?:keep|stick with|drop|skip|leave|postpone|stay with)',
  ].join('|'),
);

const FILLER =
  /^(?:bueno|dale|si|sí|ok|okay|perfecto|listo|entonces|y|pero|che|ah|claro|genial|vale|despues|después|luego|igual|vos|tú|usted|sure|yes|yeah|well|so|and|great|right|then|maybe|please|porfa|por favor)[,.]?\s+/iu;
const CALLED = /^\p{Lu}\p{Ll}+,\s+/u;
function withoutFillers(text: string): string {
  const rest = text.replace(FILLER, '');
  return rest === text ? text : withoutFillers(rest);
}
/** Also without whom one speaks to. */
const withoutLead = (text: string) => withoutFillers(withoutFillers(text).replace(CALLED, ''));

const FEWEST_WORDS = 4;
const LONGEST_YES = 6;

function spokenClass(text: string, date: string): SentenceClass {
  const folded = plegar(text);
  if (STAGE.test(folded)) return 'N';
  if (/\?\s*$/.test(text)) return text.split(' ').length < FEWEST_WORDS ? 'N' : 'Q';
  if (isPromise(text, folded, date) || YOURS.test(folded)) return 'T';
  if (text.split(' ').length < FEWEST_WORDS) return 'N';
  if (AGREED.test(folded)) return 'D';
  const own = withoutLead(text);
  if (LET_US.test(plegar(own))) return 'T';
  const cls = classOf(text, date);
  return cls === 'N' && own !== text && own.split(' ').length >= FEWEST_WORDS
    ? classOf(own, date)
    : cls;
}

function isPromise(text: string, folded: string, date: string): boolean {
  if (text.split(' ').length < FEWEST_WORDS - 1 || HABIT.test(folded)) return false;
  if (TAKEN_ON.test(folded) || I_WILL.test(text.toLowerCase())) return true;
  if (/^i.ll (?!be|have|see|go|say|admit|guess|never)\p{L}+ \p{L}/u.test(plegar(withoutLead(text))))
    return true;
  if (NO_GIVING.test(folded)) return false;
  if (GIVEN.test(folded) || I_MYSELF.test(folded)) return true;
  const dates = findDates(text, date);
  if (!dates.some(({ temporality }) => temporality !== 'pasado')) return false;
  const withoutDates = dates.reduce((rest, found) => rest.replace(found.text, ''), text);
  return withoutDates
    .split(/[,;]/)
    .some((clause) => BEGINS_WITH_DOING.test(plegar(withoutLead(clause.trim()))));
}

const REQUEST = phrase(
  [
    '(?:podes|puedes|podrias|puede|pueden|podrian) (?!ver|escuchar|creer|repetir|decir)\\p{L}+[aei]r(?:me|te|se|nos|l[aeo]s?)*',
    `${TO_WHOM.replace('te|', 'me|te|')}${anyOf(`mandas pasas envias avisas confirmas compartis armas preparas revisas haces
      escribis escribes traes conseguis reenvias`)}`,
    `would you mind|(?:can|could|would|will) (?:you|somebody|someone|anyone|anybody|one of you) (?:please )?(?!hear|see|repeat|say|imagine|believe|explain|tell)\\p{L}+`,
  ].join('|'),
);
const isRequest = (text: string) => REQUEST.test(plegar(text));
const ACCEPTED =
  /^(?:si|dale|claro|ok|okay|obvio|bueno|perfecto|listo|de una|por supuesto|va|vale|ahora|en un rato|lo hago|sure|yes|yeah|yep|not at all|of course|no problem|absolutely|will do|happy to|i.ll)(?!\p{L})/u;

function doerOf({ text, speaker }: SpokenSentence, date: string): string | null {
  const folded = plegar(text);
  if (YOURS.test(folded)) return calledFirst(text) ?? calledLast(text);
  return isPromise(text, folded, date) ? speaker : (calledFirst(text) ?? speaker);
}

/** "Emma, vos te encargás" */
function calledFirst(text: string): string | null {
  const [, name = ''] = /^(\p{Lu}\p{Ll}+), /u.exec(withoutFillers(text)) ?? [];
  return NOBODY.test(name) ? null : name;
}
/** "¿Podés arreglarlo, Bruno?" */
const calledLast = (text: string) => /, (\p{Lu}\p{Ll}+)[?.!]*$/u.exec(text)?.[1] ?? null;

const NOBODY =
  /^(?:|Primero|Segundo|Tercero|Mañana|Hoy|Ayer|También|Además|Igual|Finalmente|Obviamente|Gente|Chicos|Chicas|First|Second|Finally|Today|Tomorrow|Also|Actually|Honestly|Anyway|Guys|Everyone|Everybody|Folks)$/u;
