import { type KnowledgeEntity, normalizarTipoDeEntidad } from '../entity';
import { plegar } from '../search';
import type { FoundNames } from './types';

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

const LIST_OF = {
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

const WORD = /[\p{L}\p{N}]+/gu;
const keyOf = (name: string) => plegar(name).match(WORD)?.join(' ') ?? '';

/** Finds known names in texts, as whole words, without looking at case and accents. The longest name wins. */
export function nameFinder(known: KnownNames): (text: string) => NamedInText[] {
  const byKey = new Map<string, { kind: Kind; name: string }>();
  let longest = 1;
  for (const kind of ['labels', 'orgs', 'projects', 'people'] as const) {
    for (const name of known[kind] ?? []) {
      const key = keyOf(name);
      if (!key) continue;
      byKey.set(key, { kind, name });
      longest = Math.max(longest, key.split(' ').length);
    }
  }
  return (text) => {
    const words = [...plegar(text).matchAll(WORD)];
    const found: NamedInText[] = [];
    for (let first = 0; first < words.length; first += 1) {
      for (let count = Math.min(longest, words.length - first); count > 0; count -= 1) {
        const run = words.slice(first, first + count);
        const match = byKey.get(run.map(([word]) => word).join(' '));
        if (!match) continue;
        const last = run.at(-1);
        const end = last ? last.index + last[0].length : 0;
        found.push({ ...match, at: run[0]?.index ?? 0, end });
        first += count - 1;
        break;
      }
    }
    return found;
  };
}

/** One capital and then small letters, up to four such words. */
const CAPITALISED =
  /(?<![\p{L}\p{N}])\p{Lu}\p{Ll}+(?:(?: (?:de|del|de la))? \p{Lu}[\p{L}.]+){0,3}/gu;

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
  'call|ask|tell|email|meet|ping|remind|sra?\\.?|dra?\\.?|mrs?\\.?|ms\\.?',
);
const BEFORE_ANYBODY = ends('con|with');
const FULL_NAME = /^\p{Lu}\p{Ll}+ \p{Lu}\p{Ll}+$/u;
const COMPANY = /\b(?:S\.?A\.?|S\.?R\.?L\.?|SAS|Inc|LLC|Ltd|GmbH|Corp)\.?$/u;
const SAYS =
  /^ (?:dijo|dice|pidio|pide|mando|propuso|aviso|confirmo|pregunto|quiere|va a|tiene que|se ocupa|said|says|asked|will|wants|sent)\b/u;
const JOINED = /^(?:,| y| e|, y| and|, and) $/u;

/** Never names, though they may begin with a capital. */
const COMMON = new Set(
  `lunes martes miercoles jueves viernes sabado domingo enero febrero marzo abril mayo junio julio agosto
  septiembre octubre noviembre diciembre monday tuesday wednesday thursday friday saturday sunday january february
  march april may june july august september october november december hoy ayer manana dios navidad
  yo vos tu el ella nosotros nosotras ellos ellas usted ustedes alguien nadie quien cada todo todos todas
  esto eso este ese uno i you he she we they it this that who somebody someone nobody everybody everyone`
    .trim()
    .split(/\s+/),
);

/** Names that nobody has saved yet, where the words around them tell what they are. */
export function guessNames(text: string): NamedInText[] {
  const folded = plegar(text);
  const found: NamedInText[] = [];
  for (const { 0: written, index: at } of text.matchAll(CAPITALISED)) {
    // A full stop ends the sentence, unless it is one of "S.A.".
    const name = COMPANY.test(written) ? written : written.replace(/\.+$/, '');
    if (COMMON.has(plegar(name))) continue;
    const end = at + name.length;
    const last = found.at(-1);
    const isJoined = last && JOINED.test(folded.slice(last.end, at));
    const kind = kindOf(name, folded.slice(0, at), folded.slice(end)) ?? (isJoined && last.kind);
    if (kind) found.push({ kind, name, at, end });
  }
  return found;
}

function kindOf(name: string, before: string, after: string): Kind | null {
  if (BEFORE_PROJECT.test(before)) return 'projects';
  if (BEFORE_COMPANY.test(before) || COMPANY.test(name)) return 'orgs';
  if (BEFORE_PERSON.test(before) || SAYS.test(after)) return 'people';
  return BEFORE_ANYBODY.test(before) && FULL_NAME.test(name) ? 'people' : null;
}
