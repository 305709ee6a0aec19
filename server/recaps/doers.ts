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

/** "Ana: mandar la propuesta", "Mandar la propuesta (Ana, el lunes)", but not "Comprar: pan". */
export function doerOfLine(line: string): string | null {
  const name = /^@?([^:]{2,40}): /.exec(line)?.[1] ?? /\(([^(),]+)[^()]*\)$/.exec(line)?.[1] ?? '';
  const [first = ''] = plegar(name).split(' ');
  const isTheirs = isSomebody(name) && !isInfinitive(first) && !LABEL.test(plegar(name));
  return isTheirs ? name : namedDoer(line);
}

/** "Emma, vos te encargás", "¿Podés arreglarlo, Bruno?" */
export const called = (text: string) => calledFirst(text) ?? calledLast(text);

function calledFirst(text: string): string | null {
  const [, name = ''] = /^(\p{Lu}\p{Ll}+), /u.exec(withoutFillers(text)) ?? [];
  return isSomebody(name) ? name : null;
}
const calledLast = (text: string) => /, (\p{Lu}\p{Ll}+)[?.!]*$/u.exec(text)?.[1] ?? null;

const isSomebody = (name: string) => isName(name) && !NOBODY.test(name);
const NOBODY =
  /^(?:|Primero|Segundo|Tercero|Mañana|Hoy|Ayer|También|Además|Igual|Finalmente|Obviamente|Gente|Chicos|Chicas|First|Second|Finally|Today|Tomorrow|Also|Actually|Honestly|Anyway|Guys|Everyone|Everybody|Folks)$/u;
