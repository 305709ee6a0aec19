import { type KnowledgeEntity, normalizarTipoDeEntidad } from '../entity';
import { normalizarNombre } from '../names';
import { plegar } from '../search';
import type { FoundNames } from './types';
import { isAlsoWord, isMeantAsName } from './wordNames';

/** Names that the atlas has, by kind. */
export interface KnownNames extends FoundNames {
  /** Plain tags. */
  labels?: string[];
}
type Kind = keyof FoundNames | 'labels';

export interface NamedInText {
  kind: Kind;
  name: string;
  /** Where it stands in the text. */
  at: number;
  end: number;
}

export const LIST_OF = {
  person: 'people',
  organization: 'orgs',
  project: 'projects',
  category: 'labels',
  entity: 'labels',
} as const;

type Named = Pick<KnowledgeEntity, 'canonical_name' | 'aliases' | 'type' | 'entity_type'>;

/** Everybody and everything of an atlas by any of its names. */
export function knownNamesOf(entities: readonly Named[]): Required<KnownNames> {
  const names: Required<KnownNames> = { people: [], orgs: [], projects: [], labels: [] };
  for (const { canonical_name, aliases = [], type, entity_type } of entities) {
    names[LIST_OF[normalizarTipoDeEntidad(type ?? entity_type)]].push(canonical_name, ...aliases);
  }
  return names;
}

/** Whom a name stands for. What somebody is called comes before what others were called once. */
export function byAnyName<Entity extends Pick<KnowledgeEntity, 'canonical_name' | 'aliases'>>(
  entities: readonly Entity[],
): (name: string) => Entity | undefined {
  const byName = new Map<string, Entity>();
  for (const entity of entities) {
    for (const alias of entity.aliases ?? []) byName.set(normalizarNombre(alias), entity);
  }
  for (const entity of entities) byName.set(normalizarNombre(entity.canonical_name), entity);
  return (name) => byName.get(normalizarNombre(name));
}

const WORD = /[\p{L}\p{N}]+/gu;
const wordsOf = (text: string) => [...plegar(text).matchAll(WORD)];

/** What known names begin with certain words: the words that may follow, and the name that ends here. */
interface Beginning {
  next: Map<string, Beginning>;
  named?: { kind: Kind; name: string };
}

/**
 * Finds known names in texts, as whole words, without looking at case and accents, but for names that are also words.
 * The longest name wins.
 */
export function nameFinder(known: KnownNames): (text: string) => NamedInText[] {
  const start: Beginning = { next: new Map() };
  for (const kind of ['labels', 'orgs', 'projects', 'people'] as const) {
    for (const name of known[kind] ?? []) {
      let place = start;
      for (const [word] of wordsOf(name)) {
        const next = place.next.get(word) ?? { next: new Map() };
        place.next.set(word, next);
        place = next;
      }
      place.named = { kind, name };
    }
  }
  return (text) => {
    const words = wordsOf(text);
    const found: NamedInText[] = [];
    for (let first = 0; first < words.length; first += 1) {
      const longest = longestFrom(words, first, start);
      if (!longest) continue;
      const { last, named } = longest;
      const at = words[first]?.index ?? 0;
      const end = last.index + last[0].length;
      if (named.kind !== 'labels' && isAlsoWord(named.name) && !isMeantAsName(text, at, end))
        continue;
      found.push({ ...named, at, end });
      first = words.indexOf(last, first);
    }
    return found;
  };
}

const JOINING = /^(?:[^\p{L}\p{N}]|\b(?:y|e|and)\b)*$/u;

/** Whether a text is nothing but names, as a heading may be. */
export function isOnlyNames(text: string, found: readonly Pick<NamedInText, 'at' | 'end'>[]) {
  if (found.length === 0) return false;
  const between = found.map(({ at }, index) => text.slice(found[index - 1]?.end ?? 0, at));
  return [...between, text.slice(found.at(-1)?.end)].every((rest) => JOINING.test(rest));
}

const ONE_OF_EACH = new Set(['orgs', 'projects']);

/**
 * A line's own names and those of its headings, the nearest first. Whoever names a client or a project means that one,
 * and no other from above.
 */
export function withNamesAbove<Name extends { kind: string }>(
  own: readonly Name[],
  above: readonly (readonly Name[])[],
): Name[] {
  const names = [...own];
  for (const heading of above) {
    const taken = new Set(names.map(({ kind }) => kind));
    names.push(...heading.filter(({ kind }) => !(ONE_OF_EACH.has(kind) && taken.has(kind))));
  }
  return names;
}

function longestFrom(words: readonly RegExpExecArray[], first: number, start: Beginning) {
  let longest: { named: NonNullable<Beginning['named']>; last: RegExpExecArray } | null = null;
  let place = start;
  for (let at = first; at < words.length; at += 1) {
    const last = words[at];
    const next = last && place.next.get(last[0]);
    if (!next) break;
    place = next;
    if (next.named) longest = { named: next.named, last };
  }
  return longest;
}

/** One capital and then small letters, up to four such words. The later ones may be "S.A.", too. */
const CAPITALISED =
  /(?<![\p{L}\p{N}])\p{Lu}\p{Ll}+(?:(?: (?:de|del|de la))? \p{Lu}(?:\p{L}+|(?:\.\p{Lu})+\.?)){0,3}/gu;

const ends = (...patterns: string[]) => new RegExp(`(?:^|[\\s(])(?:${patterns.join('|')}) $`, 'u');

const BEFORE_PROJECT = ends(
  '(?:el )?proyecto|iniciativa|campana|producto|project|initiative|campaign',
);
const BEFORE_COMPANY = ends(
  'cliente|empresa|proveedor|banco|agencia|client|company|customer|vendor',
);
const BEFORE_PERSON = ends(
  // To meet or talk with somebody.
  '(?:habl|reun|junt|almorz|almuerz|cen|llam|charl|coordin|vemos|cafe|cita|entrevist)\\p{L}*(?: \\p{L}+){0,2} con',
  '(?:meeting|call|lunch|coffee|talk|spoke|met)\\p{L}*(?: \\p{L}+){0,2} with',
  '(?:llam|habl|escrib|avis|ped|preg|dec|mand|pas|record|contact|invit)\\p{L}* a',
  '(?:1:1|1 a 1|one on one|follow up) (?:con|with)|cumple(?:anos)? de',
  '(?:asistentes|participantes|presentes|invitados|attendees|participants|present|guests|responsables?|owners?):',
  'vien\\p{L}*|vino|vinieron',
  'call|ask|tell|email|meet|met|ping|remind|sra?\\.?|dra?\\.?|mrs?\\.?|ms\\.?',
);
const BEFORE_ANYBODY = ends('con|with');
const FULL_NAME = /^\p{Lu}\p{Ll}+ \p{Lu}\p{Ll}+$/u;
/** "Julia Sosa de Acme" works there. "Inés de la Torre" is called so. */
const WHERE_FROM = / de (?=\p{Lu}).*/u;
const COMPANY = /\b(?:S\.?A\.?|S\.?R\.?L\.?|SAS|Inc|LLC|Ltd|GmbH|Corp)\.?$/u;
/** What companies, shops and institutions are, which stands first in their names: "Banco Galicia". */
const INSTITUTION =
  /^(?:banco|bar|cafe|clinica|colegio|consultorio|correo|distribuidora|editorial|escuela|estudio|farmacia|ferreteria|fundacion|grupo|hospital|hotel|imprenta|instituto|laboratorio|libreria|mercado|ministerio|molinos?|municipalidad|panaderia|restaurante|sanatorio|seguros|supermercado|taller|universidad|bank|hospital|school|university) /u;
const isInstitution = (name: string) => INSTITUTION.test(plegar(name));
const SAYS =
  /^ (?:dijo|dice|pidio|pide|mando|propuso|aviso|confirmo|pregunto|quiere|va a|tiene que|se ocupa|said|says|asked|will|wants|sent|to \p{L}+ (?:the|an?|my|our|it|them|us))\b/u;
const JOINED = /^(?:,| y| e|, y| and|, and) $/u;

const wordSet = (words: string) => new Set(words.trim().split(/\s+/));

/** What a sentence begins with before it names somebody: "Después Julia dijo", "Cliente Acme". */
const LEADING = wordSet(`
  de del yo vos tu el ella nosotros nosotras ellos ellas usted ustedes alguien nadie quien cada todo todos todas me te se
  le les nos lo la los las esto eso este ese esta esa uno un una no si ya que como cuando aunque pero porque tambien
  tampoco todavia aun ahora antes despues luego entonces finalmente igual ademas solo siempre nunca ojala hola
  gracias hoy ayer manana con y o i you he she we they it this that who somebody someone nobody everybody everyone
  the a no yes then now later also still finally only when but and or thanks hi remember need try today yesterday tomorrow cliente
  clientes cumple cumpleanos proyecto empresa proveedor client clients customer customers project company vendor`);
/** Never names by themselves, though they may begin with a capital. */
const COMMON = wordSet(`
  lunes martes miercoles jueves viernes sabado domingo enero febrero marzo abril mayo junio julio agosto
  septiembre octubre noviembre diciembre monday tuesday wednesday thursday friday saturday sunday january february
  march april may june july august september october november december dios navidad mama papa mom dad jefe jefa
  boss equipo team gente people legales legal marketing finanzas finance ventas sales soporte support compras
  produccion imprenta contaduria contabilidad accounting sistemas rrhh recursos humanos operaciones operations producto
  product diseno design desarrollo engineering administracion direccion directorio gerencia management logistica
  prensa comunicacion semana santa`);
/** Where people go and send things: "Mandar a Córdoba". Those that are names of people, too, aren't among them. */
const PLACES =
  /^(?:argentina|barcelona|bariloche|berlin|bogota|brasil|buenos aires|chile|cordoba|espana|europa|la plata|lima|londres|london|madrid|mar del plata|mendoza|mexico|miami|montevideo|neuquen|new york|nueva york|quito|san pablo|tucuman|uruguay)$/u;

export function isName(written: string): boolean {
  const name = plegar(written);
  const isCommon =
    LEADING.has(name) || PLACES.test(name) || name.split(' ').every((word) => COMMON.has(word));
  return !isCommon && /^\p{Lu}\p{Ll}/u.test(written);
}

/** How many letters come before the name itself. */
function leadOf(written: string): number {
  let lead = 0;
  for (const [word] of written.matchAll(/\S+ /gu)) {
    if (!LEADING.has(plegar(word.trim()))) break;
    lead += word.length;
  }
  return lead;
}

const WEEKDAYS =
  '(?:Mon|Tues?|Weds?|Thu(?:rs?)?|Fri|Sat|Sun|(?:Mon|Tues|Wednes|Thurs|Fri|Satur|Sun)day)';
/** Some people are called April, May or June. */
const MONTHS = '(?:January|February|March|July|August|(?:Septem|Octo|Novem|Decem)ber)';
const MONTHS_BEFORE_NUMBERS =
  '(?:Jan|Feb|Mar|Apr|April|May|June?|Jul|Aug|Sept?|Oct|Nov|Dec)[.]?(?= \\d)';
/** What English writes with a capital behind a name without being a part of it: "Call Bob Friday", "Call Bob May 3". */
const WHEN_BEHIND = new RegExp(
  ` (?:${WEEKDAYS}|${MONTHS}|${MONTHS_BEFORE_NUMBERS}|Today|Tomorrow|Tonight|ASAP|EOD|EOW|COB)(?![\\p{L}\\p{N}])`,
  'u',
);

/** How far before a name words are looked for that tell what it is. */
const TELLING = 200;

/**
 * Whether a name that ends here goes on in another word of it: "Marta Gómez" isn't Marta, and "Banco Litoral Seguros" is
 * no bank. In "Call Marta Friday" it doesn't.
 */
export function goesOnAsName(text: string, end: number): boolean {
  const rest = text.slice(end, end + TELLING);
  const next = /^[ \u00a0](\p{Lu}['’]?\p{L}*\p{Ll}\p{L}*)/u.exec(rest)?.[1];
  if (!next || WHEN_BEHIND.exec(rest)?.index === 0) return false;
  const word = plegar(next);
  return !LEADING.has(word) && !COMMON.has(word);
}

/** Names that nobody has saved yet, where the words around them tell what they are. */
export function guessNames(text: string): NamedInText[] {
  const folded = plegar(text);
  const found: NamedInText[] = [];
  let read = 0;
  for (const { 0: whole, index } of text.matchAll(CAPITALISED)) {
    const next = text.slice(index + whole.length, index + whole.length + 3);
    const when = WHEN_BEHIND.exec(whole + next)?.index ?? whole.length;
    const written = whole.slice(0, when);
    const last = found.at(-1);
    const isJoined = last && JOINED.test(folded.slice(read, index));
    // "Con Banco Galicia y Ana Ruiz": what it is tells nothing about who comes along.
    const joined = isJoined ? (isInstitution(last.name) ? 'people' : last.kind) : null;
    const named = nameIn(written, index, folded, joined);
    if (!named) continue;
    found.push({ ...named, end: named.at + named.name.length });
    read = index + written.length;
  }
  return found;
}

/** The name may begin behind the first words: "Ask Tom", "Después Julia". */
function nameIn(written: string, index: number, folded: string, joined: Kind | null) {
  const after = folded.slice(index + written.length);
  for (let lead = leadOf(written); lead < written.length; ) {
    const whole = written.slice(lead);
    const at = index + lead;
    const before = folded.slice(Math.max(0, at - TELLING), at);
    const known = isInstitution(whole) ? 'orgs' : joined;
    const kind = isName(whole) ? (known ?? kindOf(whole, before, after)) : null;
    if (kind) return { kind, at, name: kind === 'people' ? whole.replace(WHERE_FROM, '') : whole };
    lead = written.indexOf(' ', lead) + 1 || written.length;
  }
  return null;
}

function kindOf(name: string, before: string, after: string): Kind | null {
  if (BEFORE_PROJECT.test(before)) return 'projects';
  if (BEFORE_COMPANY.test(before) || COMPANY.test(name)) return 'orgs';
  if (before.endsWith('@') || BEFORE_PERSON.test(before) || SAYS.test(after)) return 'people';
  const isFull = FULL_NAME.test(name.replace(WHERE_FROM, ''));
  return BEFORE_ANYBODY.test(before) && isFull ? 'people' : null;
}
