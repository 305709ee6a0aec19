import { classOf } from '../../src/records/lines/classify';
import { findDates } from '../../src/records/lines/dates';
import { isName } from '../../src/records/lines/names';
import type { SentenceClass } from '../../src/records/lines/types';
import { anyOf, isInfinitive, isVoseo, LABEL, phrase } from '../../src/records/lines/words';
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

/** Whom a sentence by itself leaves something to do: its speaker, whoever is spoken to, somebody it names, or nobody. */
interface Left {
  cls: SentenceClass;
  to: 'me' | 'you' | 'named' | 'nobody';
  name: string | null;
}

export function understand(spoken: readonly SpokenSentence[], date: string): Understood[] {
  const sentences = spoken.flatMap((sentence) => thingsIn(sentence, date));
  const speakers = new Set(sentences.flatMap(({ speaker }) => speaker ?? []));
  return sentences.map((sentence, index) => {
    const { text, speaker } = sentence;
    const answer = answerTo(sentences, index);
    // "Sí, yo me encargo" says nothing that wasn't asked.
    if (isAccepted(sentences[index - 1], sentence) && text.split(' ').length <= LONGEST_YES)
      return { ...sentence, cls: 'N', doer: null };
    const { cls, to, name } = leftBy(text, date);
    if (cls === 'Q') {
      if (!answer || !isAccepted(sentence, answer)) return { ...sentence, cls, doer: null };
      const doer = isOffer(text) ? speaker : (called(text) ?? answer.speaker);
      return { ...sentence, cls: 'T', doer };
    }
    if (cls !== 'T' || to === 'nobody') return { ...sentence, cls, doer: null };
    if (to === 'me') return { ...sentence, cls, doer: speaker };
    const other = () => {
      const isTaken = answer && (isYes(answer.text) || leftBy(answer.text, date).to === 'me');
      // Two talk with each other while the others listen.
      const before = sentences.slice(0, index).findLast((each) => each.speaker !== speaker);
      if (isTaken || (answer && answer.speaker === before?.speaker)) return answer.speaker;
      return speakers.size === 2 ? ([...speakers].find((each) => each !== speaker) ?? null) : null;
    };
    return { ...sentence, cls, doer: name ?? (to === 'you' ? other() : null) };
  });
}

/** What the next one says who isn't speaking, soon enough to be an answer; without speakers it is what comes next. */
function answerTo(sentences: readonly SpokenSentence[], index: number): SpokenSentence | undefined {
  const speaker = sentences[index]?.speaker;
  const soon = sentences.slice(index + 1, index + 4);
  return speaker ? soon.find((next) => next.speaker !== speaker) : soon[0];
}

const isAccepted = (asked: SpokenSentence | undefined, answer: SpokenSentence | undefined) =>
  Boolean(
    asked &&
      answer &&
      (((isRequest(asked.text) || isOffer(asked.text)) && isYes(answer.text)) ||
        (WHO_WILL.test(plegar(asked.text)) && I_WILL_DO.test(plegar(answer.text)))),
  );
/** "Who's going to write to them?" — "I will." */
const WHO_WILL =
  /(?:^|[^\p{L}])(?:who.s (?:going|gonna)|who (?:will|can|wants)|quien (?:va|puede|quiere|se)) .*\?$/u;
const I_WILL_DO = /^(?:yo|i will|i.ll|i can|me)(?!\p{L})/u;

/** "Yo la llamo y vos le escribís" are two things for two people. */
function thingsIn(sentence: SpokenSentence, date: string): SpokenSentence[] {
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
export function saysMore(whole: string, parts: readonly string[], date: string): boolean {
  const counts = (text: string) => /^[TD]$/.test(leftBy(text, date).cls);
  return !parts.some(counts) && counts(whole);
}

/** What people say about the meeting itself, which reads like things to do. */
const STAGE = phrase(
  [
    'me voy(?! a encargar| a ocupar)|tengo que (?:irme|cortar|dejar(?:te|los))|me tengo que ir|(?:te|les|nos) hablamos?|nos vemos',
    'i (?:have|need) to (?:run|go|leave|drop|jump)',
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
/** What one feels, knows and says is nothing to do. */
const NO_DOING =
  anyOf(`tengo veo creo siento digo entiendo dudo quiero necesito conozco recuerdo odio amo juro cuento
  explico agradezco debo puedo pienso espero imagino escucho acuerdo llamo.yo mismo nuevo otro unico ultimo primero bueno
  malo raro lindo feo mano foto moto radio`);
const GIVEN = phrase(
  `${TO_WHOM}${I_DO}|(?:(?:te|les?|se) )?(?:l[ao]s?) (?!${NO_DOING}(?!\\p{L}))\\p{L}{3,}o|(?:les?|te) (?!${NO_DOING}(?!\\p{L}))\\p{L}{3,}o|se l[ao]s? digo`,
);
/** "La paso bien", "lo veo difícil". */
const NO_GIVING = phrase(
  '(?<!(?:se|te) )(?:la|lo) (?:paso|veo)(?! (?:manana|hoy|el|con|yo|a la|esta))',
);
const I_MYSELF = phrase(
  `yo (?:mism[oa] )?(?:${TO_WHOM})?${I_DO}|${I_DO} yo|voy yo|(?:lo|la|los|las) tengo yo`,
);
/** At the head, behind "bueno" and the like, a verb alone will do where a day is named. */
const BEGINS_WITH_DOING = new RegExp(
  `^(?:(?:yo )?(?:${TO_WHOM})?${I_DO}|l[ao]s? \\p{L}{3,}[aei]mos|i can (?!see|hear|tell|only|not|barely|still|feel|remember|t\\b)\\p{L}+|i.m (?!going|having|being|leaving|working|coming|seeing)\\p{L}+ing)(?!\\p{L})`,
  'u',
);
/** "Escribiré", but not "será". */
const I_WILL =
  /(?<!\p{L})(?!ser|estar|tendr|podr|habr|ir|querr|sabr|dir)\p{L}+r(?:é|emos)(?!\p{L})/u;
const TAKEN_ON = phrase(
  [
    'me (?:encargo|ocupo|comprometo)|(?<!no )(?<!no l[ao]s? )puedo (?!ser|estar|decir|ver|creer|ir|haber|entender)\\p{L}+[aei]r(?:l[aeo]s?|te)?',
    'i can (?:do|take|handle|send|write|check|prepare|ask|call|fix|book|update|set|get|make|look into)',
    'i.m (?:gonna|going to) (?!be|have|say|see|go|miss|tell)\\p{L}+',
    `(?:podriamos|conviene|convendria|estaria bueno|lo que falta es) \\p{L}+[aei]r(?:l[aeo]s?)?`,
    'i.ll (?:check|ask|do|take|look into|get back)|let me (?:check|ask|find out|look into|get back|talk|confirm)',
  ].join('|'),
);
/** What somebody does every day, or doesn't do. */
const HABIT = phrase(
  `(?:cuando|si|que) (?:yo )?(?:${TO_WHOM})?${I_DO}|siempre|nunca|cada|todos los|todas las|normalmente|en general|a veces|cuando (?:me|te|le)|ya no|no (?:te |le |les |se |lo |la |los |las )*\\p{L}{3,}o|always|never|usually`,
);

const KNOWING =
  '(?:sabes|decis|dices|tenes|tienes|queres|quieres|podes|puedes|estas|eras|ves|crees|pensas|piensas|venis|vas|conoces|dijis|mas|ademas|jamas|antes|despues|entonces|gracias|es )';
/** "Vos te encargás", "encargate", "acordate de": somebody else's to do. */
const YOURS = phrase(
  [
    'te (?:encargas|ocupas)|encargate|ocupate|fijate (?!que|vos)|(?:acordate|acuerdate) de',
    `(?:vos|tu) (?:${TO_WHOM})?(?!${KNOWING})\\p{L}{3,}[aei]s|(?!${KNOWING})\\p{L}{3,}[aei]s vos`,
    'necesito que (?:vos |tu )?(?:(?:me|le|les) )?\\p{L}+[ae]s|i need you to',
    'you.ll (?:take|do|send|write|handle|own)|you (?:take care of|handle|own)|remind me to|make sure',
  ].join('|'),
);
/** "Cambiale la pulsera", "ponelo en la agenda", "díganme", but not "dale" or "canales". */
const ORDER = new RegExp(
  `^(?:(?:vos|tu|usted|ustedes) )?(?!(?:vale|sale|dale|chile|hole|disculp|perdon|espera|mira|imagin|felicit)\\p{L}*(?!\\p{L}))(?:\\p{L}{2,}[aei](?:me|le|melo|mela|selo|sela)|(?:${`mand pas avis arm pon dec tra hac carg anot guard compr ped envi busc revis llev escrib prepar encarg ocup fij acord
    termin arregl imprim sub agend reserv confirm cambi borr`
    .trim()
    .replace(/\s+/g, '|')})[aei](?:l[aeo]s?|te|nos)|\\p{L}{2,}[ae]n(?:me|nos|l[aeo]s?))(?!\\p{L})`,
  'u',
);
const YOU = /^you (?!know|see|mean|are|were|have|had|can|will|said|did|do\b|don|love|get)/iu;
const isOrder = (text: string, date: string) =>
  ORDER.test(plegar(text)) || (YOU.test(text) && classOf(text.replace(YOU, ''), date) === 'T');
/** "Pidamos", "mandemos", but not "tenemos". */
const LET_US = new RegExp(
  `^(?:${anyOf(`mand envi llam revis prob arm prepar pregunt avis busc compr reserv organic coordin confirm agend
    contrat public cambi agreg averigu termin`)}emos|${anyOf('pid hag escrib consig defin pong reun')}amos(?:nos)?)(?!\\p{L})`,
  'u',
);
const AGREED = phrase(
  [
    'queda(?:mos)? (?:asi|en eso)|quedan? para (?:el|la|manana|despues|otro|mas)|aprobad[oa]s?(?=[,.:]| por)|we.re (?:dropping|skipping|keeping)',
    'hemos (?:decidido|acordado|elegido|aprobado|quedado en)|queda decidido|(?:it|that).s (?:settled|decided|agreed)',
    '(?:lo|la|los|las) dejamos (?:para|asi|como|en|afuera)',
    'let.s (?:keep|stick with|drop|skip|leave|postpone|stay with)',
  ].join('|'),
);

/** What isn't done is decided. */
const NOT_GOING = phrase(
  `no (?:l[aeo]s? )?vamos a (?!ver|poder|llegar|estar|ser|tener)\\p{L}+|we(?:.re| are) not going to|let.s not`,
);

const FILLER =
  /^(?:sí,? que|otra cosa|\p{L}+ tema|porque|uf|uy|perdón|bueno|dale|sí|si(?=[,.])|ok|okay|perfecto|listo|entonces|y|pero|che|ah|claro|genial|vale|despues|después|luego|igual|vos|tú|usted|sure|yes|yeah|well|so|and|great|right|then|maybe|please|porfa|por favor)[,.]?\s+/iu;
const CALLED = /^\p{Lu}\p{Ll}+,\s+/u;
function withoutFillers(text: string): string {
  const rest = text.replace(FILLER, '');
  return rest === text ? text : withoutFillers(rest);
}
/** What was said, as one would note it: without "bueno, sí, dale, entonces". What was noted stays as it is. */
export function asNoted({ text, isNoted }: { text: string; isNoted: boolean }): string {
  const own = isNoted ? text : withoutFillers(text);
  return own.replace(/^[¿¡]?\p{Ll}/u, (first) => first.toUpperCase());
}
/** Also without whom one speaks to. */
const withoutLead = (text: string) => withoutFillers(withoutFillers(text).replace(CALLED, ''));

const FEWEST_WORDS = 4;
const LONGEST_YES = 6;

function leftBy(told: string, date: string): Left {
  // "De eso se ocupa Ana, ¿no?"
  const text = told.replace(TAG, '.');
  const folded = plegar(text);
  const is = (cls: SentenceClass, to: Left['to'] = 'nobody', name: string | null = null): Left => ({
    cls,
    to,
    name,
  });
  if (STAGE.test(folded)) return is('N');
  const isShort = text.split(' ').length < FEWEST_WORDS;
  if (/\?\s*$/.test(text)) return is(isShort ? 'N' : 'Q');
  const named = namedDoer(text);
  if (named) return is('T', 'named', named);
  if (AGREED.test(folded) || NOT_GOING.test(folded)) return is('D');
  const own = withoutLead(text);
  if (YOURS.test(folded) || isOrder(own, date)) return is('T', 'you', called(text));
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
  const isTold = !OURS.test(folded) && !isInfinitive(/^\p{L}+/u.exec(plegar(own))?.[0] ?? '');
  return is('T', isTold ? 'you' : 'nobody', called(text));
}

const TAG = /, ?(?:¿(?:no|sí|verdad|ok|dale)|(?:right|ok|okay|yes|correct))\?$/iu;
/** "El indicador que vamos a mirar es…" tells of it. */
const ABOUT =
  /(?<!\p{L})(?:el|la|los|las) \p{L}+ que (?:vamos|hay|tenemos|tengo|van) .* (?:es|son|esta|estan)(?!\p{L})/u;
const MINE = phrase(
  `(?:tengo|tendria) que|voy a|necesito(?! que)|debo|deberia|me faltan?|i(?:.ll| will| have to| need to| must| should| want to|.m going to)`,
);
const OURS = phrase(
  `hay que|habria que|hace falta|faltan?|tenemos|tendriamos|debemos|deberiamos|vamos a|necesit\\p{L}+|qued\\p{L}+|alguien|somebody|someone|we|let.s|they|he|she|it`,
);

function isPromise(text: string, date: string): boolean {
  const folded = plegar(text)
    .split(/(?<=[,;]) /)
    .filter((clause) => !HABIT.test(clause))
    .join(' ');
  if (!folded) return false;
  // "Yo llamo": what, somebody has just said.
  if (text.split(' ').length < FEWEST_WORDS - 1) return I_MYSELF.test(folded);
  if (TAKEN_ON.test(folded) || I_WILL.test(text.toLowerCase())) return true;
  if (/^i.ll (?!be|have|see|go|say|admit|guess|never)\p{L}+ \p{L}/u.test(plegar(withoutLead(text))))
    return true;
  if (NO_GIVING.test(folded)) return false;
  if (GIVEN.test(folded) || I_MYSELF.test(folded)) return true;
  const dates = findDates(text, date);
  if (!dates.some(({ temporality }) => temporality !== 'pasado')) return false;
  const withoutDates = dates
    .reduce((rest, found) => rest.replace(found.text, ''), text)
    .replace(/\s+/g, ' ');
  return withoutDates
    .split(/[,;]/)
    .some((clause) => BEGINS_WITH_DOING.test(plegar(withoutLead(clause.trim()))));
}

const REQUEST = phrase(
  [
    '(?:podes|puedes|podrias|puede|pueden|podrian) (?!ver|escuchar|creer|repetir|decir|ser|ir|estar|haber)\\p{L}+[aei]r(?:me|te|se|nos|l[aeo]s?)*',
    `${TO_WHOM.replace('te|', 'me|te|')}${anyOf(`mandas pasas envias avisas confirmas compartis armas preparas revisas haces
      escribis escribes traes conseguis reenvias`)}`,
    `would you mind|(?:can|could|would|will) (?:you|somebody|someone|anyone|anybody|one of you) (?:please )?(?!hear|see|repeat|say|imagine|believe|explain|tell)\\p{L}+`,
  ].join('|'),
);
const isRequest = (text: string) => REQUEST.test(plegar(text));
const ACCEPTED =
  /^(?:si|dale|claro|ok|okay|obvio|bueno|perfecto|listo|de una|por supuesto|va|vale|ahora|ya|oido|por favor|en un rato|lo hago|sure|please|fine|right|yes|yeah|yep|not at all|of course|no problem|absolutely|will do|happy to|i won.t|i.ll)(?!\p{L})/u;

/** "¿Les aviso a los mozos?" */
const OFFER = phrase(`(?:yo )?${TO_WHOM}${I_DO}(?: .*)?`);
const isOffer = (text: string) => OFFER.test(plegar(text)) && !isRequest(text);
const isYes = (text: string) => ACCEPTED.test(plegar(text));

/** "Tito tiene que…", "lo tiene que lanzar Martín", "las pone Tito", "del vestuario se ocupa Fernanda". */
function namedDoer(text: string): string | null {
  const clauses = text.split(/[,;] /).filter((clause) => !HABIT.test(plegar(clause)));
  const named = clauses.flatMap((clause) => NAMED.map((pattern) => pattern.exec(clause)?.[1]));
  return named.find((name) => name && isSomebody(name)) ?? null;
}
const NAME = '(\\p{Lu}\\p{Ll}+(?: \\p{Lu}\\p{Ll}+)?)(?!\\p{L})';
const WILL = '(?:tiene que|va a|debe|debería|le toca|has to|needs to|will|is going to|should)';
const NAMED = [
  `(?<!(?:con|de|a|que|para|with|of|to) )(?<!\\p{L})${NAME} (?:${WILL}|se (?:encarga|ocupa))(?! (?:ser|estar|tener|poder|venir|llegar|faltar|ir|salir|be|not|never|have|come|arrive)(?!\\p{L}))`,
  `(?:tiene que|va a|debe|puede) \\p{L}+[aei]r(?:l[aeo]s?)? ${NAME}`,
  `(?:se (?:encarga|ocupa)|le toca a) ${NAME}`,
  `(?<!\\p{L})[Qq]ue (?:l[aeo]s?|se) \\p{L}+[ae] ${NAME}`,
  `^[Qq]ue ${NAME} (?:(?:me|te|nos|l[aeo]s?) )*\\p{L}+[ae] `,
  `(?<!\\p{L})[Ll][ao]s? (?:${I_DO.replace(/o(?=[|)])/g, '[ae]')}|hace|pone|trae|pide|recibe|abre|consigue) ${NAME}`,
].map((pattern) => new RegExp(pattern, 'u'));

/** "Ana: mandar la propuesta", "Mandar la propuesta (Ana, el lunes)", but not "Comprar: pan". */
export function doerOfLine(line: string): string | null {
  const name = /^@?([^:]{2,40}): /.exec(line)?.[1] ?? /\(([^(),]+)[^()]*\)$/.exec(line)?.[1] ?? '';
  const [first = ''] = plegar(name).split(' ');
  const isTheirs = isSomebody(name) && !isInfinitive(first) && !LABEL.test(plegar(name));
  return isTheirs ? name : namedDoer(line);
}

/** "Emma, vos te encargás", "¿Podés arreglarlo, Bruno?" */
const called = (text: string) => calledFirst(text) ?? calledLast(text);

function calledFirst(text: string): string | null {
  const [, name = ''] = /^(\p{Lu}\p{Ll}+), /u.exec(withoutFillers(text)) ?? [];
  return isSomebody(name) ? name : null;
}
const calledLast = (text: string) => /, (\p{Lu}\p{Ll}+)[?.!]*$/u.exec(text)?.[1] ?? null;

const isSomebody = (name: string) => isName(name) && !NOBODY.test(name);
const NOBODY =
  /^(?:|Primero|Segundo|Tercero|Mañana|Hoy|Ayer|También|Además|Igual|Finalmente|Obviamente|Gente|Chicos|Chicas|First|Second|Finally|Today|Tomorrow|Also|Actually|Honestly|Anyway|Guys|Everyone|Everybody|Folks)$/u;
