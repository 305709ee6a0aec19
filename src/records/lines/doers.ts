import { plegar } from '../search';
import { findDates, type WrittenOn } from './dates';
import { withoutFillers } from './fillers';
import { isName, nameFinder } from './names';
import { isMeantAsName } from './wordNames';
import { anyOf, ENGLISH_VERBS, isInfinitive, LABEL, phrase, TO_DO_IT } from './words';

/** Whom people name when there is something to do. */

/** "Mando", "escribo": what somebody who says "I" does for others. */
export const I_DO =
  anyOf(`mando envio reenvio paso escribo aviso confirmo comparto pregunto llamo hablo armo preparo reviso
  hago arreglo corrijo termino cierro subo publico coordino agendo busco pido traigo llevo consigo averiguo investigo
  redacto anoto chequeo presento entrego pruebo testeo instalo resuelvo contesto respondo cambio muevo borro imprimo
  firmo pago compro reservo contacto organizo actualizo cargo sumo agrego junto adelanto cotizo diseno traduzco ordeno
  limpio mido calculo miro defino marco consulto invito convoco completo ajusto veo dejo corto reclamo cobro facturo
  refacturo alcanzo retiro guardo separo grabo copio presto devuelvo ofrezco transfiero deposito tramito gestiono escaneo
  cocino pinto lavo monto pego`);
export const TO_WHOM = '(?:(?:te|os|le|les|se|lo|la|los|las|nos) ){1,2}';
/** What somebody does every day, or doesn't do. */
const HABIT = phrase(
  [
    `(?:cuando|si|que) (?:yo )?(?:${TO_WHOM})?${I_DO}|cuando (?:me|te|le)`,
    'siempre|nunca|cada|todos los|todas las|normalmente|en general|a veces|always|never|usually',
    'ya no|no (?:te |le |les |se |lo |la |los |las )*\\p{L}{3,}o',
  ].join('|'),
);
export const isHabit = (clause: string) => HABIT.test(plegar(clause));

const ONE =
  '\\p{Lu}\\p{L}*\\p{Ll}\\p{L}*(?: (?:(?:de|del|la) ){0,2}\\p{Lu}\\p{L}*\\p{Ll}\\p{L}*){0,2}';
const NAMES = `(${ONE}(?: (?:y|e|and) ${ONE}){0,2})(?!\\p{L})`;
const HEAD = `(?<!(?<!\\p{L})(?:con|de|a|que|para|with|of|to) )(?<!\\p{L})${NAMES}`;
const CLITICS = '(?:(?:me|te|se|nos|l[aeo]s?) ){0,2}';
/** "Mandárselo", "avisarle", but not "Bariloche". */
const INFINITIVE = '\\p{Ll}+[aáeéií]r(?:[mts]e|nos|l[aeo]s?|[mts]el[ao]s?)?(?!\\p{L})';
const WILL = `(?:tienen? que|tendrían? que|van? a(?= ${INFINITIVE})|deben?(?: de)?|deberían?|l[ae]s? toca|qued(?:an?|ó|aron) en(?= \\p{L}+[aei]r)|ha(?:s|ve) to|needs? to|will|must|should|(?:is|are) going to|['’]s going to)`;
/** What isn't done for anybody. */
const NO_DEED =
  '(?:ser|estar|tener|poder|venir|llegar|faltar|ir|salir|volver|nacer|be|not|never|have|come|arrive|go|leave|see|love|like)(?!\\p{L})';
/** "Manda", "trae", "consigue": what somebody else does. */
const DOES = `(?:${I_DO.replace(/o(?=[|)])/g, '[ae]n?')}|hacen?|ponen?|traen?|piden?|reciben?|abren?|consiguen?)`;
/** A sentence with one of these leaves something to whoever it names. */
const NAMED = [
  `${HEAD} ?${CLITICS}(?:${WILL}|se (?:encargan?|ocupan?))(?! ${NO_DEED})`,
  `(?:tienen? que|van? a|deben?|pueden?) (?!${NO_DEED})\\p{L}+[aei]r(?:l[aeo]s?)? ${NAMES}`,
  `(?:[Ss]e (?:encargan?|ocupan?)|toca a) ${NAMES}`,
  `(?<!\\p{L})[Qq]ue (?:l[aeo]s?|se) \\p{L}+[ae]n? ${NAMES}`,
  `(?:^[Qq]ue|[Ff]alta que|[Nn]ecesit(?:o|amos) que) ${NAMES} ${CLITICS}\\p{L}+[ae]n?(?!\\p{L})`,
  `(?<!\\p{L})[Ll][ao]s? ${DOES} ${NAMES}`,
  `(?:(?:I|[Ww]e) need|[Gg]et) ${NAMES} to(?! ${NO_DEED})`,
  `^(?!(?:Remember|Need|Want|Try|Time|Ready|Plan|Offer|Link|Tool|Way|Reason|Ask|Tell|Remind|Get|Help|Invite|Push|Email|Text|Ping|Message|Call) )${NAMES} ${TO_DO_IT}`,
  `^[Hh]ave ${NAMES} ${ENGLISH_VERBS}(?!\\p{L})`,
  // What somebody has said that they do: "Tasha said she'd send it".
  `${HEAD} (?:(?:me |nos )?(?:dijo|prometió|quedó en) que (?:l[aeo]s? )?\\p{Ll}+(?:ía|a|e)(?= .*(?:lunes|martes|miércoles|jueves|viernes|sábado|domingo|mañana|hoy))|(?:said|promised)(?: that)? (?:s?he|they)(?:['’]d|['’]ll| would| will)(?! ${NO_DEED})) `,
  `(?:to|must|should|will) be \\p{L}+ by ${NAMES}`,
].map((pattern) => new RegExp(pattern, 'u'));

/** "Tito tiene que…", "lo tiene que lanzar Martín", "las pone Tito", "del vestuario se ocupa Fernanda". */
export function namedDoers(text: string): string[] {
  const clauses = withSmallMonths(text)
    .split(/[,;] /)
    .filter((clause) => !isHabit(clause));
  for (const clause of clauses) {
    for (const pattern of NAMED) {
      const people = peopleOf(pattern.exec(clause)?.[1]);
      if (people.length > 0) return people;
    }
  }
  return [];
}

const peopleOf = (names = ''): string[] =>
  names
    .split(/ (?:y|e|and) (?=\p{Lu})/u)
    .map(ownName)
    .filter(isSomebody);

/** "Mañana Clara", "Tom Friday" */
function ownName(written: string): string {
  const words = written.split(' ');
  const [first, last] = [words.findIndex(isSomebody), words.findLastIndex(isSomebody)];
  return first < 0 ? '' : words.slice(first, last + 1).join(' ');
}

const isSomebody = (name: string) =>
  (isName(name) || LIKE_MONTH.test(name)) &&
  !NOBODY.test(name) &&
  !isInfinitive(plegar(name).split(' ')[0] ?? '');
const LIKE_MONTHS = '(?:Abril|Julio|April|May|June|August)';
const LIKE_MONTH = new RegExp(`^${LIKE_MONTHS}$`);
/** "In May Tom has to send it" names Tom alone, and "May have to call them" nobody. */
const withSmallMonths = (text: string) =>
  text.replace(new RegExp(`(?<!\\p{L})${LIKE_MONTHS}(?!\\p{L})`, 'gu'), (name, at: number) =>
    isMeantAsName(text, at, at + name.length) && !MAY.test(text) ? name : name.toLowerCase(),
  );
const MAY = /^May (?:have|need|want) /;
const NOBODY =
  /^(?:|Primero|Segundo|Tercero|Mañana|Hoy|Ayer|También|Además|Igual|Finalmente|Obviamente|Gente|Chicos|Chicas|Nota|Ojo|Importante|Urgente|Recordatorio|Casa|Hogar|Oficina|Trabajo|Personal|Auto|Súper|Supermercado|Banco|Gimnasio|Colegio|Escuela|Salud|Home|House|Work|Office|Car|Kids|School|Gym|Bank|Shopping|Groceries|Admin|Buenísimo|Excelente|Genial|Perfecto|Exacto|Gracias|Perdón|Great|Perfect|Awesome|Sorry|Thanks|Note|Reminder|First|Second|Finally|Today|Tomorrow|Also|Actually|Honestly|Anyway|Guys|Everyone|Everybody|Folks)$/u;

/**
 * What a line says without the people and days at its ends, and who these people are: "Ana: mandar la propuesta",
 * "Mandar la propuesta (Ana y Eva, 15/01)", "Mandar la propuesta — Ana", but not "Comprar: pan" or "Mandar el plan (versión 2)".
 * Whom `known` has is somebody also where a month is called so.
 */
export function partsOfLine(
  line: string,
  known: readonly string[] = [],
): { told: string; doers: string[] } {
  let told = line.trim();
  const doers: string[] = [];
  for (const end of ENDS) {
    const { inner = '', rest = '' } = end.exec(told)?.groups ?? {};
    const people = inner && peopleAt(rest, known);
    if (!people) continue;
    told = inner;
    doers.push(...people);
  }
  return { told, doers };
}
const ENDS = [
  /^@?(?<rest>[^:]{2,60}): (?<inner>.+)$/u,
  /^(?<inner>[^(]*[^\s(]) ?\((?<rest>[^()]{2,80})\)[.]?$/u,
  /^(?<inner>\S+ \S+ .*\S)(?: [—–-]|:) (?<rest>[^—–:]{2,60})$/u,
  /^(?<inner>.*\S) →(?<rest>[^→]{2,20})$/u,
];

/** The people of a text that has nothing else, but for days; behind a name it may say anything about when. */
function peopleAt(text: string, known: readonly string[]): string[] | null {
  const days = findDates(text, ANY_DAY);
  const rest = days.reduce((left, day) => left.replace(day.text, ','), text);
  const pieces = rest.split(/[,;→]| (?:y|e|and) /u).flatMap((piece) => piece.trim() || []);
  // "(May)" may be the month, "(May, 15 Jan)" isn't.
  const isMonth = (name: string) =>
    LIKE_MONTH.test(name) && days.length === 0 && !known.includes(name);
  const isTheirs = (name: string) =>
    CALLED_SO.test(name) && isSomebody(name) && !isMonth(name) && !LABEL.test(plegar(name));
  const names = pieces.filter(isTheirs);
  const [first] = names;
  return (first && first === pieces[0]) || (pieces.length === 0 && days.length > 0) ? names : null;
}
const CALLED_SO = /^\p{Lu}\p{L}+(?: (?:de |del |la )*\p{Lu}\p{L}*[.]?){0,3}$/u;
/** Here it only matters that there is one. */
const ANY_DAY = '2027-01-01';

/** Who has to do what a line notes, if it says so. `people` are those whom the atlas knows in it. */
export function doersOfLine(line: string, people: readonly string[] = []): string[] {
  const text = withCapitals(line.trim(), people);
  const known = new Set(people.map(plegar));
  const { told, doers } = partsOfLine(text, people);
  // "Budget: update the numbers" looks the same.
  if (doers.length > 0 && doers.every((name) => known.has(plegar(name)))) return doers;
  const named = namedDoers(told);
  if (named.length > 0) return named;
  const knownIn = (pattern: RegExp) => {
    const found = peopleOf(pattern.exec(told)?.[1]);
    return found.every((name) => known.has(plegar(name))) ? found : [];
  };
  const marked = peopleOf(AT.exec(text)?.[1] ?? (TOLD.test(told) ? CALLED.exec(told)?.[1] : ''));
  return [marked, knownIn(CALLED), knownIn(DOING)].find((found) => found.length > 0) ?? [];
}
const CALLED = new RegExp(`^@?${NAMES}(?:,| [—–-]) `, 'u');
const TOLD =
  /, (?:please|pls|por favor|porfa|vos|you|can you|could you|podés|podrías|\p{L}+(?:á|é|í)(?:me|l[aeo]s?)?) /u;
/** "@Tom send the invoice", "Send the invoice @Tom", but not "Send it to @Tom". */
const AT = new RegExp(
  `(?:^|(?<!(?<!\\p{L})(?:a|al|con|de|para|to|with|from|for|by|y|and) )(?=@\\S+(?: \\S+)?$))@${NAMES}`,
  'u',
);
/** "Nadia arma el cronograma", "Tom is sending it", but not "Tom needs it". */
const DOING = new RegExp(
  `^${NAMES} ${CLITICS}(?!(?:needs|wants|asks|says|quiere|necesita|pide|dice|espera)(?!\\p{L}))(?:(?:is|are) \\p{L}+ing|to \\p{Ll}+|\\p{L}{3,}(?:[ae]n?|s))(?!\\p{L})`,
  'u',
);

/** In quick notes nobody cares for capitals: names stand there as the atlas writes them. */
function withCapitals(line: string, people: readonly string[]): string {
  let text = '';
  let end = 0;
  for (const named of nameFinder({ people: [...people], orgs: [], projects: [] })(line)) {
    text += line.slice(end, named.at) + named.name;
    end = named.end;
  }
  return (text + line.slice(end)).replace(/(?<!\S)@\p{Ll}/gu, (first) => first.toUpperCase());
}

/** Whether somebody else does it: "La factura la manda Clara", and "Tom sends it on Friday" where Tom is known. */
export function isSomebodysToDo(
  text: string,
  written: WrittenOn,
  people: readonly string[],
): boolean {
  if (namedDoers(text).length > 0) return true;
  return (
    GIVES.test(text) &&
    !isHabit(text) &&
    doersOfLine(text, people).length > 0 &&
    findDates(text, written).some(({ temporality }) => temporality !== 'pasado')
  );
}
/** "Marta tiene el examen el jueves": that is no deed. */
const HAPPENS =
  anyOf(`tienen? rinden? quieren? necesitan? esperan? ven? pasan? pierden? festejan? empiezan? terminan? cumplen? vuelven?
    entran? salen? viajan? dejan?`);
const GIVES = new RegExp(
  `^@?\\p{L}+(?: \\p{Lu}\\p{L}+)? ${CLITICS}(?:${DOES}|(?!${HAPPENS}(?!\\p{L}))\\p{L}{3,}[ae]n? (?:el|la|los|las|un|una)|${ENGLISH_VERBS}e?s|to (?!be(?!\\p{L}))\\p{Ll}+|(?:is|are) (?!${anyOf(`being having going
    coming leaving working seeing staying visiting travelling traveling moving getting flying starting meeting missing`)})\\p{L}+ing)(?!\\p{L})`,
  'u',
);

/** "Emma, vos te encargás", "¿Podés arreglarlo, Bruno?" */
export const called = (text: string) => calledFirst(text) ?? calledLast(text);

function calledFirst(text: string): string | null {
  const [, name = ''] = /^(\p{Lu}\p{Ll}+), /u.exec(withoutFillers(text)) ?? [];
  return isSomebody(name) ? name : null;
}
const calledLast = (text: string) => /, (\p{Lu}\p{Ll}+)[?.!]*$/u.exec(text)?.[1] ?? null;
