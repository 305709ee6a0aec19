import { plegar } from '../search';

/**
 * Some people are called like a word or a month: "Pagar la luz" isn't about Luz, "llamar a luz" is. The patterns are
 * read by the database, too, and so know nothing but what both understand.
 */

const set = (words: string) => new Set(words.trim().split(/\s+/));

const WORDS = set(`
  al alba alma amparo angel angeles asuncion aurora azul blanca bruno candela candido caro celeste cielo clara claro
  clemente concepcion consuelo coral cruz dalia dan delfin domingo dolores dulce esperanza estrella fe felicidad flor
  franco gala gema gloria gracia iris jazmin justo leo leon lila linda lino lucas luna luz magdalena mar marco marcos
  margarita marina maximo mercedes mia milagros modesto mora narciso nieves paloma pancho pascual pastor patricio paz
  perla piedad pilar primo prudencia refugio remedios reyes rocio romero ron rosa rosario salud salvador santos segundo
  serena sol soledad socorro tina trinidad vale ventura victoria violeta
  amber angel art ash basil bill bob brook buck bud carol carter chance charity chase chip christian cliff cooper crystal
  daisy dale dawn dean destiny dick don drew duke earl eve faith forest frank gale gene ginger glen grace grant guy hazel
  heather herb holly hope hunter ivy jack jade jean jasmine jay joy junior lance lily major mark mason max melody mercy
  miles misty nick norm olive pat patience pearl penny pierce ray reed rich rob rock rod rose ruby rusty sage sandy skip
  skye stone sue summer sunny tanner taylor van violet wade ward will`);
const TIMES = set('abril mayo junio julio agosto april may june august');

const key = (name: string) => plegar(name.trim());
export const isAlsoWord = (name: string) => WORDS.has(key(name)) || isAlsoTime(name);
export const isAlsoTime = (name: string) => TIMES.has(key(name)) || key(name) === 'domingo';

/** Behind these a small letter will do. For texts without capitals and accents. */
export const BEFORE_SOMEBODY = `(?:(?:^|[^a-z0-9._-])@|(?:${[
  '(?:^|[^a-z])(?:habl|reun|junta|almorz|almuerz|cena|llam|charl|coordin|cafe|cita|entrevist)[a-z]*(?: [a-z]+){0,2} con',
  '(?:^|[^a-z])(?:llam|habl|escrib|avis|pedi|pregunt|deci|contact|invit)[a-z]* a',
  '(?:^|[^a-z])(?:meeting|lunch|coffee|talk|speak|spoke|met)(?: [a-z]+){0,2} with',
  '(?:^|[.,:;!?\\n-] ?|(?:^|[^a-z])(?:to|and|please) )(?:call|ask|tell|email|text|ping|remind)',
].join('|')}) )`;
/**
 * "Mark the invoices as paid" and "Bill our client" begin with a deed, "send Mark the invoices" has somebody. For texts
 * as they are written.
 */
export const BEFORE_OBJECT =
  ' (?:the|an?|all|my|our|your|his|her|their|this|these|those|it|them)(?![a-z])';
/** Behind these, or before a number, a capital tells of a month: "Launch in May". */
export const BEFORE_TIME = set(
  'en el este in by until till since of before after next last this early late mid',
);

const SMALL = new RegExp(`${BEFORE_SOMEBODY}$`);
const TIME = new RegExp(`(?:^|[^a-z])(?:${[...BEFORE_TIME].join('|')}|[0-9](?: de)?)[ -]$`);
const WITHIN = /[\p{L}\p{N}] $/u;
const DEED = new RegExp(`^${BEFORE_OBJECT}`);
const FAR_ENOUGH = 60;

/** Whether somebody is meant where a text has a name that is also a word. */
export function isMeantAsName(text: string, at: number, end: number): boolean {
  const before = plegar(text.slice(Math.max(0, at - FAR_ENOUGH), at));
  const written = text.slice(at, end);
  if (!/^\p{Lu}\p{Ll}/u.test(written)) return SMALL.test(before);
  if (!WITHIN.test(before) && DEED.test(text.slice(end, end + FAR_ENOUGH))) return false;
  return !isAlsoTime(written) || !(TIME.test(before) || /^ [0-9]/.test(text.slice(end, end + 2)));
}
