/**
 * What tells a task, a decision and something already done apart, in Spanish and English. Patterns look at a
 * sentence without case and accents, except where an accent is all that tells "llamá" from "llama".
 */

const anyOf = (words: string) => `(?:${words.trim().replace(/\s+/g, '|')})`;
const phrase = (pattern: string) =>
  new RegExp(`(?<![\\p{L}\\p{N}])(?:${pattern})(?![\\p{L}\\p{N}])`, 'u');
const atHead = (pattern: string) => new RegExp(`^(?:${pattern})(?![\\p{L}\\p{N}])`, 'u');

const CLITIC = '(?:me|te|se|nos|lo|la|los|las|le|les|(?:me|te|se|nos)l[oa]s?)';
const INFINITIVE = `[a-z]*(?:ar|er|ir)${CLITIC}?`;

/** Nouns and adjectives that end like a verb, and English words that do. */
const NO_VERBS = new Set(
  `hogar lugar bar mar par pilar solar lunar dolar azucar celular particular familiar popular regular similar
  singular titular militar escolar auxiliar collar ejemplar nuclear polar radar altar pesar bienestar malestar
  paladar pulgar millar telar ayer mujer taller alquiler cancer lider poder placer deber ser caracter primer
  tercer cualquier super chofer bachiller souvenir elixir martir porvenir server order user number paper letter
  offer computer newsletter banner flyer router container docker render summer winter september october november
  december over under after never ever however whether her other another together later either neither per
  better water power center manager partner designer developer customer leader member owner maker speaker player
  carrier buffer cluster folder header footer slider tracker dinner corner border reminder calendar webinar
  seminar sugar dollar car air pair chair hair fair star beer career engineer officer trailer poster sticker`
    .trim()
    .split(/\s+/),
);

const isInfinitive = (word: string) =>
  new RegExp(`^${INFINITIVE}$`).test(word) && !NO_VERBS.has(word);

/** Told to somebody: "mandale", "avisame", "llama". */
const IMPERATIVE = atHead(
  `${anyOf(`manda avisa llama pasa acorda fija conta escribi pregunta recorda compra busca revisa envia
    reserva agenda cerra termina prepara confirma pedi deci trae pone`)}${CLITIC}|${anyOf(`llama revisa envia
    manda escribe prepara compra pide confirma agenda busca termina haz pon`)}`,
);
/** "Llamá", "prepará", but not "llamará". */
const isVoseo = (word: string) =>
  /^(?:prep|comp|sep|rep|decl|acl|m|t|g|ret|esp|sup|recup|lib|op|gen|consid)[aei]rá$/u.test(word) ||
  (/^\p{L}{2,}á$/u.test(word) &&
    !/(?:[aei]rá|^(?:acá|allá|está|quizá|mamá|papá|sofá))$/u.test(word)) ||
  /^(?:tra|hac|pon|le)é$/u.test(word);

const ENGLISH_VERB = atHead(
  anyOf(`add answer approve arrange ask assign attach bring build buy cancel change clean confirm contact
    coordinate create define deliver discuss draft explain figure file fill find finish fix follow get give
    hire improve install invite investigate learn look make move negotiate notify open organize pay pick prepare
    print publish push put read remind remove rename renew replace reply reserve respond return rewrite schedule
    sell send set share ship sign solve sort speak start submit talk tell try upload verify visit wait wash
    write`),
);
/** These are verbs only where something follows that can be called, reviewed or planned. */
const ENGLISH_NOUN_OR_VERB = new RegExp(
  `^${anyOf('book call check email order plan report research review test update')} (?!${anyOf(
    'with of from for was is about at went notes and',
  )}\\b)`,
  'u',
);

const OBLIGATION = phrase(
  [
    '(?:hay|habria|tengo|tenes|tiene|tenemos|tienen|tendria|tendriamos) que',
    `(?:debo|debes|debe|debemos|deben|deberia|deberiamos|deberian|necesito|necesitamos|queda|quedan) (?:por )?${INFINITIVE}`,
    `(?:me |nos |le |les )?faltan? (?:que |${INFINITIVE})`,
    `(?:voy|vamos|vas|va|van) a ${INFINITIVE}`,
    `qued(?:e|o|amos|aron) en ${INFINITIVE}`,
    'no (?:me |te |nos )?olvid(?:ar|arme|arnos|es|emos|ar de)',
    'queda(?:n)? pendientes?|pendientes? de|me comprometi a|me encargo de|se encarga de|se ocupa de',
    '(?:need|needs|have|has|got|remember|going|want) to|must|should|do not forget|don.t forget|to-?do',
    "(?:i|we|you|they|he|she)(?:'ll|’ll| will)|let.s",
  ].join('|'),
);
const NO_OBLIGATION = phrase(
  '(?:no (?:hay|tengo|tenemos|tiene|hace falta)|ya no (?:hay|tengo|tenemos)|tenia|teniamos|tuve|tuvimos) que|no need to',
);
const LABELLED_TASK = /^(?:pendientes?|tareas?|to-?do|acciones?|action items?|tasks?)\s*:\s*\S/u;

/** What may stand before a colon without being somebody's name. */
export const LABEL =
  /^(?:pendientes?|tareas?|to-?do|acciones?|action|tasks?|decisi|definido|confirmado|aprobado|approved|decided)/u;

const DECISION = phrase(
  [
    'decidi(?:mos|eron)?|se (?:decidio|acordo|definio|eligio|opto|aprobo|descarto|descarta|resolvio que)',
    'acordamos|definimos|elegimos|optamos por|aprobamos|descartamos|resolvimos que',
    'qued(?:a|o) (?:definid|decidid|acordad|aprobad)[oa]s?|qued(?:o|amos|aron) en que|nos quedamos con',
    'vamos con (?:la|el|lo|una?)|a partir de (?:ahora|hoy|manana)',
    '(?:we|they|i) (?:decided|agreed|chose|approved|settled on)|agreed (?:to|that|on)|decided (?:to|that|on)',
    '(?:we.ll|we will|we are|we.re|let.s) (?:go|going) with',
  ].join('|'),
);
const LABELLED_DECISION =
  /^(?:decisi(?:on|ones)|decisions?|definido|confirmado|aprobado|approved|decided)\s*[:.]/u;

const DONE = atHead(
  [
    'ya (?:esta|quedo|se)|(?:list|hech|terminad)[oa](?! de)|done',
    `(?:ya )?(?:hice|fui|tuve|dije|vi|puse|traje|estuve|vine|pude)`,
    `(?:ya )?${anyOf(`terminamos cerramos firmamos lanzamos publicamos entregamos enviamos mandamos ganamos
      logramos completamos resolvimos arreglamos contratamos hablamos vendimos subimos presentamos cobramos
      pagamos compramos instalamos hicimos tuvimos vimos fuimos recibimos conseguimos migramos`)}`,
    `(?:i |we |already )*${anyOf(`finished sent shipped completed closed signed launched published delivered
      paid fixed resolved bought called talked spoke met wrote booked hired won merged deployed submitted
      received presented`)}`,
    "(?:i|we)(?:'ve|’ve| have) \\p{L}+",
  ].join('|'),
);
const SETTLED = phrase(
  `(?:quedo|quedaron|esta|estan|ya es) (?:ya )?(?:list|cerrad|publicad|firmad|resuelt|hech|terminad|entregad|pagad|enviad)[oa]s?`,
);
const COMPLETING =
  'mand envi termin entreg firm cerr public pag lanz present confirm complet logr arregl compr';
/** "Ana mandó el contrato", "se envió la factura". */
const THEY_DID = new RegExp(`(?:^|\\s)${anyOf(COMPLETING)}(?:ó|aron)(?!\\p{L})`, 'u');
/** "Mandé", "pedí", which only their accent tells from "mande" and from other words. */
const isOwnPast = (word: string) =>
  /^\p{L}{2,}[éí]$/u.test(word) &&
  !/^(?:qué|porqué|café|bebé|josé|andré|aquí|así|allí|ahí|sí|mí|acé|tra[eé]|hacé|poné|leé)$/u.test(
    word,
  );

const URGENT = phrase(
  'urgent[ei]s?|urge|ya mismo|cuanto antes|lo antes posible|asap|sin falta|right away',
);

/** What a sentence says, without its marker: `folded` has neither case nor accents, `lower` keeps the accents. */
export interface Said {
  folded: string;
  lower: string;
}

export const isQuestion = ({ folded }: Said) => /\?\s*$/.test(folded) || folded.startsWith('¿');

export const isDecision = ({ folded }: Said) =>
  DECISION.test(folded) || LABELLED_DECISION.test(folded);

export const isObligation = ({ folded }: Said) =>
  LABELLED_TASK.test(folded) || (OBLIGATION.test(folded) && !NO_OBLIGATION.test(folded));

export function isDone({ folded, lower }: Said): boolean {
  const [first = '', second = ''] = lower.split(/[\s,]+/);
  return (
    DONE.test(folded) ||
    SETTLED.test(folded) ||
    THEY_DID.test(lower) ||
    isOwnPast(first === 'ya' ? second : first)
  );
}

export function beginsWithAction({ folded, lower }: Said): boolean {
  const word = /^[a-zñ]+/u.exec(folded)?.[0] ?? '';
  return (
    isInfinitive(word) ||
    IMPERATIVE.test(folded) ||
    isVoseo(/^\p{L}+/u.exec(lower)?.[0] ?? '') ||
    ENGLISH_VERB.test(folded) ||
    ENGLISH_NOUN_OR_VERB.test(folded)
  );
}

export const isUrgent = ({ folded }: Said) => URGENT.test(folded) || folded.includes('!!');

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
export function clarityOf(said: Said): 0 | 1 | 2 {
  const words = (said.folded.match(/[\p{L}\p{N}]+/gu) ?? []).filter((word) => !EMPTY.has(word));
  const telling = words.filter((word) => !VAGUE.has(word));
  if (telling.length >= 2) return 2;
  return telling.length === 1 ? 1 : 0;
}
