import { plegar } from '../search';
import type { SentenceClass } from './types';

/**
 * What tells a task, a decision and something already done apart, in Spanish and English. Patterns look at a
 * sentence without case and accents, except where an accent is all that tells "llamá" from "llama".
 */

/** Any of these words, as a piece of a pattern. */
export const anyOf = (words: string) => `(?:${words.trim().replace(/\s+/g, '|')})`;
/** A pattern that finds whole words only. */
export const phrase = (pattern: string) =>
  new RegExp(`(?<![\\p{L}\\p{N}])(?:${pattern})(?![\\p{L}\\p{N}])`, 'u');
const atHead = (pattern: string) => new RegExp(`^(?:${pattern})(?!-?[\\p{L}\\p{N}])`, 'u');

const CLITIC = '(?:me|te|se|nos|lo|la|los|las|le|les|(?:me|te|se|nos)l[oa]s?)';
const INFINITIVE = `[a-z]*(?:ar|er|ir)${CLITIC}?`;

/** Nouns, adjectives and names that end like a verb. Those in -er are told by their ending instead. */
const NO_VERBS = new Set(
  `hogar lugar bar mar par pilar solar lunar dolar azucar celular particular familiar popular regular similar
  singular titular militar escolar auxiliar collar ejemplar nuclear polar radar altar pesar bienestar malestar
  paladar pulgar millar telar bazar ajuar avatar elixir martir porvenir nadir fakir
  car air pair chair hair fair star stir far war jar tar scar near bear year fear gear hear dear wear tear spear
  appear rear ear sugar dollar polar pillar grammar cellar guitar calendar webinar seminar linear lear
  omar oscar cesar gaspar baltasar baltazar edgar aguilar salazar escobar cuellar tovar villar melgar anwar amar
  itziar guiomar dagmar lamar ajmar samir amir emir nasir vladimir casimir jair aldair yair zair`
    .trim()
    .split(/\s+/),
);
/** These are hardly ever what there is to do, but what is said about: "Tener un perro ayuda". */
const BEING = 'ser|estar|haber|poder|tener|deber|parecer|soler';
/** Few verbs end in -er; many names and English words do. */
const IN_ER = new RegExp(
  `^(?:(?:ab|re|de|des|pos|com|con|pre|pro|su|ex|dis|inter|en|em|in|im|o|entre|man|sos|ob|a|sub|sobre|contra)*(?:${[
    'hacer facer ver leer creer traer poner tener volver solver mover correr coger teger meter cender',
    'tender prender vender pender fender conder sponder prender ceder vencer cocer torcer ejercer ofrecer',
    'comer beber coser barrer romper perder caber saber querer oler lamer temer tejer vender verter toser',
  ]
    .join(' ')
    .replace(/ /g, '|')})|[a-z]{2,}[aeo]cer|${BEING})${CLITIC}?$`,
);
const ENGLISH_IN_ER = /^(?:render|parameter|perimeter|sender|gender|vender|tender|over|cover)$/;

export function isInfinitive(word: string): boolean {
  if (NO_VERBS.has(word) || new RegExp(`^(?:${BEING})$`).test(word)) return false;
  if (new RegExp(`^[a-z]*(?:ar|ir)${CLITIC}?$`).test(word)) return true;
  return IN_ER.test(word) && !ENGLISH_IN_ER.test(word);
}

/** Told to somebody: "mandale", "avisame", "haz". */
const IMPERATIVE = atHead(
  `${anyOf(`manda avisa llama pasa acorda fija conta escribi pregunta recorda compra busca revisa envia
    reserva agenda cerra termina prepara confirma pedi deci trae pone`)}${CLITIC}|${anyOf('haz pon')}`,
);
/** "Llama a Ana" is told to somebody, "llama la atención" is not. */
const PLAIN_IMPERATIVE =
  /^(?:(?:llama|avisa|pregunta|escribe|recuerda) a(?:l| la)? |(?:revisa|envia|manda|prepara|compra|confirma|agenda) (?:el|la|los|las|un|una|mi|tu) (?!lunes|martes|miercoles|jueves|viernes|sabado|domingo))/u;
/** Verbs with an r before their ending: "prepará" and "preparé" look like a future. */
const IN_R =
  '(?:prep|comp|sep|rep|decl|acl|m|t|g|ret|esp|sup|recup|lib|op|gen|consid|disp|adm|resp|alt|acel)[aei]r';
const TOLD_IN_R = new RegExp(`^${IN_R}á$`, 'u');
/** "Llamá", "prepará", but not "llamará". */
export const isVoseo = (word: string) =>
  TOLD_IN_R.test(word) ||
  (/^\p{L}{2,}á$/u.test(word) &&
    !/(?:[aei]rá|^(?:acá|allá|está|quizá|mamá|papá|sofá|ojalá|panamá|bogotá|canadá))$/u.test(
      word,
    )) ||
  /^(?:tra|hac|pon|le)é$/u.test(word);
/** "Que Ana mande el logo": somebody else's to do. */
const WISHED = /^[Qq](?:ue)? \p{Lu}\p{Ll}+ (?:\p{Ll}{2,3} )?\p{Ll}+[ae]n?(?= |$)/u;

export const ENGLISH_VERBS =
  anyOf(`accept add adjust approve archive arrange ask assign attach backup bring build buy cancel chase clean
    collect compare complete configure confirm debug delegate delete deploy disable double edit enable ensure export fetch
    finalize grab import kill merge migrate pack prune purchase refactor refill refund register repair reschedule reset
    restart revise scan shave shorten simplify split swap tidy translate trim troubleshoot unsubscribe upgrade vacuum
    contact coordinate create define deliver discuss download draft drop explain figure file fill finish fix follow
    get give hire improve install invite investigate learn let(?!.s) look make move negotiate notify organize pay pick
    ping(?!.pong) prep prepare print publish push put read remind remove rename renew replace reply reprint resend reserve respond
    rewrite rsvp schedule sell send ship sign solve sort speak submit talk(?!.by|.was) tell transfer try upload verify wait wash
    write water bake boil chop defrost descale dig empty feed fold hire mow peel polish rinse roast sew sharpen slice soak
    sweep taste throw unload unpack weigh wipe wrap`);
/** Nouns and small words that the next one makes a verb of. */
const ENGLISH_PHRASES =
  `(?:loop in|circle back|hand (?:over|out|in)|deal with|mail (?:an?|out)|touch base|take (?:down|out|care|the|my)|check in with|nail down
  |line up|(?:swing|stop|drop) by|whip up|firm up|pressure wash|sync (?:up )?with|apply for|cook (?:dinner|lunch|breakfast|something|for))`.replace(
    /\n\s+/g,
    '',
  );
const ENGLISH_VERB = atHead(`${ENGLISH_VERBS}|${ENGLISH_PHRASES}`);
/**
 * Whatever stands before "the", "my" or "our" is a verb, such as "unclog", unless it is a small word, a past or what
 * somebody or something does: "Lost the keys", "Covers the basics".
 */
const BEFORE_ITS_OBJECT = new RegExp(
  `^(?!\\p{L}*(?:[^e]ed|ing|[^s]s|ly)(?<!shred|embed) |${anyOf(`all both half of in on at to from with without for by near under over behind after before
    during about around across through along among against between beyond above below inside outside off out up down
    into onto upon within like than then as and or but so if when while since until because once again even just only not
    no yes what which who whose where why how that this these those every each some any many most more much such is are
    was be been am do does did has have had will would can could should may might must it he she we they you i there here
    enough plus per via despite still maybe same also next love hate miss hope wish want need like enjoy guess glad sorry
    sure happy sad nice great good bad best worst first last lunch dinner breakfast traffic rain snow meeting news mom dad
    lost sold held told made bought sent took gave got kept left felt found met built paid drove wrote broke spoke ate saw
    came went began chose forgot hid rode rose shook wore won stood spent slept swept taught thought threw understood woke
    ran knew heard flew fell drew drank caught brought beat led lit dug hung sang sank shot stole stuck tore`)} )\\p{L}{2,} (?:the|my|our) (?!whole|entire|way)\\p{L}`,
  'u',
);
const ENGLISH_NOUNS =
  anyOf(`answer book call change charge count invoice load measure meet mix paint quote rent ring check close email find join message open order plan post reach report request research return review run save set share
    start test text update visit`);
/** These are verbs only where something follows that can be called, reviewed or planned. */
const ENGLISH_NOUN_OR_VERB = new RegExp(
  `^${ENGLISH_NOUNS} (?!${anyOf(
    `with of from for was is are about at went notes and to results date price club engine flight menu enrollment
    line number center de del para con sobre`,
  )}\\b|#|\\d{3}|\\d+(?! ?[\\p{L}\\d])|(?!an? (?!was|is)\\p{L})[a-z]\\b|\\p{L}+:)`,
  'u',
);

/** What a task may go on with, and then says of somebody what statements say: "Ver si no llegó". */
const GOES_ON = `(?!${anyOf(`qu[eé] q si cu[aá]ndo cu[aá]nto cu[aá]nta cu[aá]ntos cu[aá]ntas c[oó]mo d[oó]nde adonde
    qui[eé]n qui[eé]nes cu[aá]l cu[aá]les por porqu[eé] xq pero y e o mientras hasta if that whether who what when
    where why how which because so and but or as until before after w/`)}(?![\\p{L}\\p{N}]))`;
const saying = (verbs: string) =>
  new RegExp(`^(?:${GOES_ON}[^\\s,;:.(—–-]+ )+(?:${verbs})(?![\\p{L}\\p{N}])`, 'u');
/** What only a statement has. A task has it at most after the first comma, "if", "who" and the like. */
const SAYS_SOMETHING = saying(
  anyOf(`is isn't are was were wasn't has had will went came comes goes looks seems feels got arrived starts started
    ends ended lands left said says thinks works worked failed passed delayed broken down(?!.(?:the|my|our|an?).) died quit peeled`),
);
const SAYS_IN_SPANISH = saying(
  anyOf(`no nunca se es son fue era fueron está están estaba estaban estuvo estuvieron viene vienen vino va van dijo
    dice tiene tienen quiere quieren llega llegaron cuesta cuestan tarda sirve vale conviene cansa anda puede sabe`),
);
/**
 * What is said of doing something: "Ir al gym me hizo bien", "Cobrar en negro trae problemas". The past of others is
 * told by its accent.
 */
const SAYS_OF_DOING = saying(
  `(?:me|nos|les?) (?!l[ao]s?(?![\\p{L}]))\\p{L}+|\\p{L}{2,}ó|${anyOf(`hace hacen hizo hicieron trae traen da dan dio
    mejora empeora arruina rinde funciona resulta encanta gusta relaja molesta complica evita agota requiere implica genera lleva
    llevan ayudan ayuda(?=.un|.much|.bastante|.a.\\p{L}+[aei]r|[.!]*$) parece sale salen queda quedan`)}`,
);
const SUMS_UP = /, es[ae] (?:es|fue|era) (?:el|la|mi|nuestr[oa]) /u;

/** What happens by itself, or is said of things: nobody has it to do. */
const HAPPENING = `(?:${BEING}|llover|nevar|venir|ir|irse|salir|subir|bajar|costar|tardar|faltar|llegar|cambiar|seguir|quedar|quedarse|hacer (?:frio|calor)|andar|pasar|volver|nacer|doler|gustar|servir|crecer|caer|caerse|terminar|empezar|ver)\\b`;
/** Behind "I'll" and "we should" these tell of no deed, but for "be sending", "have it ready" and "go through". */
export const NO_DEED = `(?:${[
  `be(?! (?!${anyOf('being having going coming leaving working seeing staying waiting missing raining snowing travelling traveling')})\\p{L}+ing(?!\\p{L}))`,
  'have(?! an? (?:look|word|chat|go)| .*(?:ready|done|finished|sent|fixed|by (?:tomorrow|tonight|noon|the|end|next|\\d|\\p{L}+day)))',
  'see(?! (?:to|about) )|go(?! (?:through|over|and|to the) )',
  'rain|snow|cost|never|not',
].join('|')})(?!\\p{L})`;
const OBLIGATION = phrase(
  [
    `(?:hay|habria|tengo|tenes|tienes|tiene|tenemos|teneis|tienen|tendria|tendriamos|tendre|tendremos) que(?! (?:ser|estar|haber)\\b)`,
    `(?:debo|debes|debe|debemos|debeis|deben|deberia|deberiamos|deberian|necesito|necesitamos|queda|quedan) (?:por )?(?!${HAPPENING})${INFINITIVE}`,
    `necesit(?:o|amos) que`,
    `(?:me |nos |le |les )?faltan? (?:que |(?!${HAPPENING})${INFINITIVE})`,
    `(?:voy|vamos|vas|va|van) a (?!${HAPPENING})${INFINITIVE}`,
    `qued(?:e|o|amos|aron) en ${INFINITIVE}`,
    `me (?:pidio|pidieron|encargo|encargaron)(?: \\p{L}+){0,3} que`,
    'no (?:me |te |nos )?olvid(?:ar|arme|arnos|es|emos|ar de)',
    '(?:queda|quedan|tengo) pendientes?|pendientes? de|me comprometi a|me encargo de|se encarga de|se ocupa de',
    "(?<!(?:n['’]t|not|never|longer) (?:even |really )?)(?:need|have) to|(?:needs|has|got|remember) to|gotta|do not forget|don.t forget|to-do",
    `(?:should|must|going to|(?:i|we) want to|(?:i|we|you|they|he|she)(?:'ll|’ll| will)|let.s) (?!${NO_DEED})\\p{L}+`,
  ].join('|'),
);
const NO_OBLIGATION = phrase(
  [
    '(?:no (?:hay|tengo|tenemos|tiene|hace falta)|ya no (?:hay|tengo|tenemos)|tenia|teniamos|tuve|tuvimos) que|no need to',
    '(?:will|should) (?:not|never)(?! forget)|should (?:arrive|come|work|last|fit|have(?! an? ))',
  ].join('|'),
);
/** "Tom to share the deck", "Tom Lee will share it", but not "The client will call". */
export const TO_DO_IT = `(?:to|will) (?:${ENGLISH_VERBS}|${ENGLISH_NOUNS})\\b`;
const ASSIGNED = new RegExp(`^(?!(?:it|this|that|there)\\b)\\p{L}+ ${TO_DO_IT}`, 'u');
const ASSIGNED_BY_FULL_NAME = new RegExp(
  `^(?!(?:The|An?|Our|My|Your|Their|His|Her|This|That|All|Both) )\\p{Lu}\\p{L}+ \\p{Lu}\\p{L}+ ${TO_DO_IT}`,
  'u',
);
const LABELLED_TASK =
  /^(?:pendientes?|tareas?|to-?do|accion(?:es)?|action(?: items?)?|tasks?)\s*:\s*\S/u;
/** What minutes call the lists at their end, and people those of their week: "Pendientes de la semana". */
const STEPS =
  /^(?:(?:proximos|siguientes) pasos|next steps|pendientes|tareas|tasks|acciones|action items|to-?dos?|(?:por|para|que) hacer|compromisos|recordar|recordatorios|reminders|remember|no olvidar|don.t forget)(?: (?:de|del|para|for|this|of) [^:.,]{2,30})?\s*:?$/u;
export const isListOfTasks = (heading: string) => STEPS.test(plegar(heading));
const DECISIONS = /^(?:decisiones|decisions|acuerdos|definiciones)\s*:?$/u;

/** What may stand before a colon without being somebody's name. */
export const LABEL =
  /^(?:pendientes?|tareas?|to-?do|acciones?|action|tasks?|ideas?\b|decisi|definido|confirmado|aprobado|approved|decided)/u;

const WEEKDAYS = '(?:lunes|martes|miercoles|jueves|viernes|sabados|domingos)';
const DECISION = phrase(
  [
    `(?:cerramos|abrimos|trabajamos|atendemos|nos (?:reunimos|juntamos|vemos)) (?:todos )?los ${WEEKDAYS}|from now on`,
    'decidi(?:mos|eron)?|se (?:decidio|acordo|definio|eligio|opto|aprobo|descarto|descarta|resolvio que)',
    'acordamos|definimos|elegimos|optamos por|aprobamos|descartamos|resolvimos que',
    'qued(?:a|o) (?:definid|decidid|acordad|aprobad)[oa]s?|qued(?:o|amos|aron) en que|nos quedamos con(?! (?:hambre|ganas|las ganas|la duda|mi|poc[oa]|un poco|los chicos)(?!\\p{L}))',
    '(?:esta|quedo) decidido|(?:it|that).s decided(?! (?:by|in|on|at|when))|a partir de (?:ahora|hoy|manana)',
    'vamos con (?:la|el|lo|una?)(?! (?:auto|coche|moto|perro)(?!\\p{L}))',
    '(?:we|they|i) (?:decided|agreed|chose|approved|settled on)|agreed (?:to|that|on)|decided (?:to|that|on|against)',
    '(?:we.ll|we will|we are|we.re|let.s) (?:go|going) with',
  ].join('|'),
);
/** "No decidimos nada", "we haven't agreed on that", "I thought we'd agreed", "si decidimos esperar". */
const DENIED = new RegExp(
  `(?<!\\p{L})(?:${[
    `(?:no|nunca|jamas|tampoco|never|not|\\p{L}+n.t|thought|(?:crei|pense|diria|propongo) que)(?: (?!(?:y|e|o|pero|and|or|but|so)(?!\\p{L}))[\\p{L}'’]+){0,2}`,
    '(?:o|si|cuando|siempre|if|when|whether|once|always|usually)(?: (?:nos|se|we|they|you))?',
  ].join('|')}) $`,
  'u',
);
/** Whether a sentence says something, and not that it isn't so. */
export function affirms(text: string, pattern: RegExp): boolean {
  return [...text.matchAll(new RegExp(pattern, 'gu'))].some(
    ({ index }) => !DENIED.test(text.slice(Math.max(0, index - 60), index)),
  );
}

const LABELLED_DECISION =
  /^(?:decisi(?:on|ones)|decisions?|definido|confirmado|aprobado|approved|decided)\s*[:.]/u;

/** What we do and what we did are one word in Spanish. */
const WE_DO =
  anyOf(`terminamos cerramos firmamos lanzamos publicamos entregamos enviamos mandamos completamos arreglamos contratamos
    hablamos subimos presentamos cobramos pagamos compramos instalamos recibimos conseguimos migramos`);
const WE_WILL = atHead(
  `(?:(?:nos|se|lo|la|los|las|les?) )*(?:${WE_DO}|${anyOf('llamamos llevamos armamos visitamos revisamos preparamos probamos')})`,
);
/** "Hablamos mañana" and "Cerramos el lunes" leave nothing to do. */
const ONLY_HAPPENS = /^(?:hablamos(?! con )|cerramos(?! \p{L}+ \p{L}+ ))/u;

const DONE = atHead(
  [
    'ya (?:esta|quedo|se)|(?:list|hech|terminad)[oa](?! de)|done',
    `(?:ya )?(?:hice|fui|tuve|dije|vi|puse|traje|estuve|vine|pude)`,
    `(?:ya )?(?:${WE_DO}|${anyOf('ganamos logramos resolvimos vendimos hicimos tuvimos vimos fuimos')})`,
    'got(?= (?:the|my|our|his|her|their) )',
    `(?:i |we |already )*${anyOf(`finished sent shipped completed closed signed launched published delivered
      paid fixed resolved bought called talked spoke met wrote booked hired won merged deployed submitted
      received presented`)}`,
    "(?:i|we)(?:'ve|’ve| have) \\p{L}+",
  ].join('|'),
);
const SETTLED = phrase(
  `(?:quedo|quedaron|esta|estan|ya es) (?:ya )?(?:list|cerrad|publicad|firmad|resuelt|hech|terminad|entregad|pagad|enviad)[oa]s?`,
);
/** "Informe listo", but not "todavía no está listo" or "tener todo listo". */
const READY =
  /^(?!.*\b(?:no|casi|falta|sin|si|cuando|tener|dejar|necesit\w+)\b).+ (?:list|hech|terminad|resuelt)[oa]s?[.!]*$/u;
const COMPLETING =
  'mand envi termin entreg firm cerr public pag lanz present confirm complet logr arregl compr';
/** "Ana mandó el contrato", "se envió la factura". */
const THEY_DID = new RegExp(`(?<!\\p{L})${anyOf(COMPLETING)}(?:ó|aron)(?!\\p{L})`, 'u');
/** How verbs begin that tell of no deed in a future: "será", "tendré". */
export const NO_DEED_TO_COME = anyOf('ser estar tendr podr habr ir querr sabr dir');
const FUTURE = `(?!(?:${IN_R}|${anyOf('par enter lider numer enumer moder reiter exager encar toler cooper aspir suspir inspir deliber ponder')})é)\\p{L}*(?:[aei]|[lno]d|[hs]ab|quer)ré`;
/** "Prepararé", but neither "preparé" nor "estaré". */
export const WILL_DO = `(?!${NO_DEED_TO_COME})${FUTURE}`;
const IS_FUTURE = new RegExp(`^${FUTURE}$`, 'u');
const BEGINS_WITH_WILL = new RegExp(`^(?!${anyOf('saldr vendr ver')})${WILL_DO}(?!\\p{L})`, 'u');
/** "Mandé", "pedí", which only their accent tells from "mande" and from other words. */
const isOwnPast = (word: string) =>
  /^\p{L}{2,}[éí]$/u.test(word) &&
  !IS_FUTURE.test(word) &&
  !/^(?:qué|porqué|café|bebé|josé|andré|aquí|así|allí|ahí|sí|mí|acé|tra[eé]|hacé|poné|leé)$/u.test(
    word,
  );

const BEFORE_VERB = /^(?:(?:ya|yo|me|te|se|nos|lo|la|los|las|le|les)\s+)+/u;

const URGENT = phrase(
  'urgent[ei]s?|urge|ya mismo|cuanto antes|lo antes posible|asap|sin falta|right away',
);

/** What a sentence says, without its marker: `folded` has neither case nor accents, `lower` keeps the accents. */
export interface Said {
  folded: string;
  lower: string;
  /** As it stands in the line. */
  written: string;
}

export const isQuestion = ({ folded }: Said) => /\?\s*$/.test(folded) || folded.startsWith('¿');

export const isDecision = ({ folded }: Said) =>
  affirms(folded, DECISION) || LABELLED_DECISION.test(folded);

export const isObligation = ({ folded, written }: Said) =>
  LABELLED_TASK.test(folded) ||
  ASSIGNED.test(folded) ||
  ASSIGNED_BY_FULL_NAME.test(written) ||
  (OBLIGATION.test(folded) && !NO_OBLIGATION.test(folded));

export function isDone({ folded, lower }: Said): boolean {
  // "Ya le mandé", "me reuní".
  const [first = ''] = lower.replace(BEFORE_VERB, '').split(/[\s,]+/);
  return (
    DONE.test(folded) ||
    affirms(folded, SETTLED) ||
    affirms(lower, THEY_DID) ||
    isOwnPast(first) ||
    (READY.test(folded) && !isInfinitive(first))
  );
}

/** What "Mandamos el contrato" and the like are where the day that they name is still to come. */
export const classIfPlanned = ({ folded }: Said): 'T' | 'N' | null =>
  WE_WILL.test(folded) ? (ONLY_HAPPENS.test(folded) ? 'N' : 'T') : null;

/** "Turno con el dentista, pedirlo para marzo" */
const ABOUT_IT = /^(?:[^\s,.;:]+ ){0,5}[^\s,.;:]+, (?<verb>[a-z]+[aei]r)l[aeo]s?(?!\p{L})/u;

export function beginsWithAction({ folded, lower, written }: Said): boolean {
  if (WISHED.test(written)) return !/ no /.test(folded);
  if (SAYS_SOMETHING.test(lower)) return false;
  if (ENGLISH_VERB.test(folded) || ENGLISH_NOUN_OR_VERB.test(folded)) return true;
  if (SAYS_IN_SPANISH.test(lower)) return false;
  const { verb = '' } = ABOUT_IT.exec(folded)?.groups ?? {};
  if (isInfinitive(verb) && !/^(?:ver|oir|tener)$/.test(verb)) return true;
  const word = /^[a-zñ]+/u.exec(folded)?.[0] ?? '';
  if (isInfinitive(word)) return !SAYS_OF_DOING.test(lower) && !SUMS_UP.test(lower);
  return (
    IMPERATIVE.test(folded) ||
    PLAIN_IMPERATIVE.test(folded) ||
    BEGINS_WITH_WILL.test(lower.replace(BEFORE_VERB, '')) ||
    isVoseo(/^\p{L}+/u.exec(lower)?.[0] ?? '')
  );
}

/** For what somebody wrote down: "Excuse my voice" is only said. */
export const isNotedAction = ({ folded, lower }: Said) =>
  BEFORE_ITS_OBJECT.test(folded) && !SAYS_SOMETHING.test(lower);

export const isUrgent = (folded: string) => URGENT.test(folded) || folded.includes('!!');

/** What a line is by the list that it stands in, where its own words don't say otherwise. */
export function classBelow(heading: string | null, own: SentenceClass): SentenceClass {
  const above = plegar(heading ?? '');
  if (own === 'N' && isListOfTasks(above)) return 'T';
  return (own === 'N' || own === 'T') && DECISIONS.test(above) ? 'D' : own;
}

/** Verbs that say little, and words that stand for something said elsewhere. */
const VAGUE = new Set(
  `ver hacer seguir pensar mirar tema temas cosa cosas eso esto aquello algo esa ese esta este eso lo la los las
  le les todo that this it thing things stuff something look think see do`
    .trim()
    .split(/\s+/),
);
const EMPTY = new Set(
  `a al ante con de del desde en entre hacia hasta para por sin sobre tras el un una unos unas y o e u que si no
  se me te nos mi tu su ya mas muy hay tengo tenemos tiene voy vamos va the a an to of for with on in at and or i
  we you they is are have has need must should will hoy manana lunes martes miercoles jueves viernes sabado
  domingo today tomorrow monday tuesday wednesday thursday friday saturday sunday`
    .trim()
    .split(/\s+/),
);

/** How clear it is what there is to do: 2 clear, 1 half, 0 not at all. */
export function clarityOf({ folded }: Pick<Said, 'folded'>): 0 | 1 | 2 {
  const words = (folded.match(/[\p{L}\p{N}]+/gu) ?? []).filter((word) => !EMPTY.has(word));
  const telling = words.filter((word) => !VAGUE.has(word));
  if (telling.length >= 2) return 2;
  return telling.length === 1 ? 1 : 0;
}
