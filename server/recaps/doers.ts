import { findDates } from '../../src/records/lines/dates';
import { isName } from '../../src/records/lines/names';
import { isInfinitive, LABEL } from '../../src/records/lines/words';
import { plegar } from '../../src/records/search';
import { withoutFillers } from './fillers';
import { I_DO, isHabit } from './promises';

/** Whom people name when there is something to do. */

/** "Tito tiene que…", "lo tiene que lanzar Martín", "las pone Tito", "del vestuario se ocupa Fernanda". */
export function namedDoer(text: string): string | null {
  const clauses = text.split(/[,;] /).filter((clause) => !isHabit(clause));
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

/**
 * What a line says without the people and days at its ends, and who these people are: "Ana: mandar la propuesta",
 * "Mandar la propuesta (Ana y Eva, 15/01)", "Mandar la propuesta — Ana", but not "Comprar: pan" or "Mandar el plan (versión 2)".
 */
export function partsOfLine(line: string): { told: string; doers: string[] } {
  let told = line.trim();
  const doers: string[] = [];
  for (const end of ENDS) {
    const { inner = '', rest = '' } = end.exec(told)?.groups ?? {};
    const people = inner && peopleAt(rest);
    if (!people) continue;
    told = inner;
    doers.push(...people);
  }
  return { told, doers };
}
const ENDS = [
  /^@?(?<rest>[^:]{2,60}): (?<inner>.+)$/u,
  /^(?<inner>[^(]*[^\s(]) ?\((?<rest>[^()]{2,80})\)[.]?$/u,
  /^(?<inner>\S+ \S+ .*\S)(?: —|:) (?<rest>[^—:]{2,60})$/u,
  /^(?<inner>.*\S) →(?<rest>[^→]{2,20})$/u,
];

/** The people of a text that has nothing else, but for days; behind a name it may say anything about when. */
function peopleAt(text: string): string[] | null {
  const days = findDates(text, ANY_DAY);
  const rest = days.reduce((left, day) => left.replace(day.text, ','), text);
  const pieces = rest.split(/[,;→]| (?:y|e|and) /u).flatMap((piece) => piece.trim() || []);
  const isTheirs = (name: string) =>
    CALLED_SO.test(name) &&
    isSomebody(name) &&
    !isInfinitive(plegar(name).split(' ')[0] ?? '') &&
    !LABEL.test(plegar(name));
  const names = pieces.filter(isTheirs);
  const [first] = names;
  return (first && first === pieces[0]) || (pieces.length === 0 && days.length > 0) ? names : null;
}
const CALLED_SO = /^\p{Lu}\p{L}+(?: (?:de |del |la )*\p{Lu}\p{L}*[.]?){0,3}$/u;
/** Here it only matters that there is one. */
const ANY_DAY = '2027-01-01';

export const doerOfLine = (line: string): string | null =>
  partsOfLine(line).doers[0] ?? namedDoer(line);

/** "Emma, vos te encargás", "¿Podés arreglarlo, Bruno?" */
export const called = (text: string) => calledFirst(text) ?? calledLast(text);

function calledFirst(text: string): string | null {
  const [, name = ''] = /^(\p{Lu}\p{Ll}+), /u.exec(withoutFillers(text)) ?? [];
  return isSomebody(name) ? name : null;
}
const calledLast = (text: string) => /, (\p{Lu}\p{Ll}+)[?.!]*$/u.exec(text)?.[1] ?? null;

const isSomebody = (name: string) => isName(name) && !NOBODY.test(name);
const NOBODY =
  /^(?:|Primero|Segundo|Tercero|Mañana|Hoy|Ayer|También|Además|Igual|Finalmente|Obviamente|Gente|Chicos|Chicas|Nota|Ojo|Importante|Urgente|Recordatorio|Note|Reminder|First|Second|Finally|Today|Tomorrow|Also|Actually|Honestly|Anyway|Guys|Everyone|Everybody|Folks)$/u;
