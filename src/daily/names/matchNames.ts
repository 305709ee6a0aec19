import type { DetectedEntities } from '../../records/dailyNote';
import type { KnowledgeEntity } from '../../records/entity';
import type { IntelligenceItem } from '../../records/lines/types';
import { claveSinAcentos, normalizarNombre } from '../../records/names';
import { tipoDe } from './atlasIndex';

/** Who is meant by the names that a note mentions: "Tomás", "Quiroga Tomás", "Tomasito Quiroga". */

export type NameKind = 'person' | 'project' | 'organization';

export const KINDS: readonly (readonly [NameKind, 'people' | 'projects' | 'organizations'])[] = [
  ['person', 'people'],
  ['project', 'projects'],
  ['organization', 'organizations'],
];

interface NameMatch {
  confidence: 'certain' | 'uncertain' | 'none';
  entity: KnowledgeEntity | null;
  candidates: readonly KnowledgeEntity[];
}

const NOBODY: NameMatch = { confidence: 'none', entity: null, candidates: [] };
const certain = (entity: KnowledgeEntity): NameMatch => ({
  confidence: 'certain',
  entity,
  candidates: [entity],
});

export function matchNameToAtlas(
  rawName: string,
  kind: NameKind,
  atlas: readonly KnowledgeEntity[],
): NameMatch {
  const key = normalizarNombre(rawName);
  if (!key) return NOBODY;
  const words = key.split(' ');
  const [first = '', ...rest] = words;
  const entities = atlas
    .filter((entity) => tipoDe(entity) === kind)
    .map((entity) => ({ entity, key: normalizarNombre(entity.canonical_name) }));
  const called = (name: string) => entities.find((each) => each.key === name)?.entity;

  const known =
    called(key) ??
    entities.find(({ entity }) => entity.aliases?.some((alias) => normalizarNombre(alias) === key))
      ?.entity;
  if (known) return certain(known);

  const short = stripDiminutive(first);
  if (rest.length > 0) {
    const turned =
      called(words.toReversed().join(' ')) ??
      (short !== first
        ? (called([short, ...rest].join(' ')) ?? called([...rest, short].join(' ')))
        : undefined);
    if (turned) return certain(turned);
  }

  const isAlike = (name: string) => {
    const [own, ...more] = name.split(' ');
    return (own === first || own === short) && (rest.length === 0 || more.length === 0);
  };
  // "Juan Pablo" is Juan Pablo Ríos. "Banco Litoral" isn't Banco Litoral Seguros.
  const begun =
    kind === 'person' && rest.length > 0
      ? entities.filter((each) => each.key.startsWith(`${key} `))
      : [];
  const fitting = begun.length > 0 ? begun : entities.filter((each) => isAlike(each.key));
  const candidates = fitting.map(({ entity }) => entity);
  const [only] = candidates;
  if (!only) return NOBODY;
  if (candidates.length === 1) return certain(only);
  return { confidence: 'uncertain', entity: null, candidates };
}

/** "Tomasito" is Tomás. */
function stripDiminutive(word: string): string {
  const key = normalizarNombre(word);
  const ending = ['cito', 'cita', 'ito', 'ita'].find((each) => key.endsWith(each));
  return ending && key.length > ending.length + 2 ? key.slice(0, -ending.length) : key;
}

const ABSORBED = 'absorbed';

/**
 * The note itself may say who is meant: somebody whose whole name stands there. With `ABSORBED` the short name
 * only ever stands inside whole ones, of different people.
 */
function absorbedByLongerName(
  rawName: string,
  candidates: readonly KnowledgeEntity[],
  noteText: string,
): KnowledgeEntity | typeof ABSORBED | null {
  const text = normalizarNombre(noteText);
  const short = normalizarNombre(rawName);
  if (!text || !short || candidates.length < 2) return null;
  const longest = candidates
    .map((entity) => ({ entity, key: normalizarNombre(entity.canonical_name) }))
    .sort((a, b) => b.key.length - a.key.length);
  const isLetter = (at: number) => /[a-z0-9]/.test(text.charAt(at));

  const found = new Set<KnowledgeEntity>();
  let isBare = false;
  for (let at = text.indexOf(short); at >= 0; at = text.indexOf(short, at + short.length)) {
    if (at > 0 && isLetter(at - 1)) continue;
    const whole = longest.find(({ key }) => text.startsWith(key, at) && !isLetter(at + key.length));
    if (whole) found.add(whole.entity);
    else isBare = true;
  }
  if (found.size > 1) return isBare ? null : ABSORBED;
  return [...found][0] ?? null;
}

export interface PendingDisambiguation {
  id: string;
  /** As the note has it. */
  rawName: string;
  type: NameKind;
  candidates: readonly KnowledgeEntity[];
}

/** What somebody answered: this one, a new one, or nothing. */
export type Respuesta = Pick<KnowledgeEntity, 'canonical_name' | 'type'> | 'skipped';

export interface Resolution {
  /** Who is meant, by the name as it was written. */
  resolved: ReadonlyMap<string, KnowledgeEntity>;
  pending: readonly PendingDisambiguation[];
}

interface NamesOfDay {
  detected: DetectedEntities;
  atlas: readonly KnowledgeEntity[];
  respuestas: ReadonlyMap<string, Respuesta>;
  /** Questions that nobody wants to hear again. */
  salteadas: ReadonlySet<string>;
  noteText: string;
}

export const claveDeSalteo = (kind: NameKind, rawName: string) =>
  `${kind}:${claveSinAcentos(rawName)}`;

export function resolveNames({
  detected,
  atlas,
  respuestas,
  salteadas,
  noteText,
}: NamesOfDay): Resolution {
  const resolved = new Map<string, KnowledgeEntity>();
  const pending: PendingDisambiguation[] = [];
  const known = new Set(atlas.map(({ canonical_name }) => normalizarNombre(canonical_name)));
  const seen = new Set<string>();
  for (const [type, list] of atlas.length > 0 ? KINDS : []) {
    for (const rawName of nombresDe(detected[list])) {
      const key = normalizarNombre(rawName);
      const id = `${type}:${key}`;
      const isSettled =
        seen.has(id) ||
        respuestas.has(rawName) ||
        salteadas.has(claveDeSalteo(type, rawName)) ||
        known.has(key);
      seen.add(id);
      if (isSettled) continue;
      const { entity, candidates } = matchNameToAtlas(rawName, type, atlas);
      const meant = entity ?? absorbedByLongerName(rawName, candidates, noteText);
      if (meant === ABSORBED) continue;
      if (meant) resolved.set(rawName, meant);
      else if (candidates.length > 0) {
        pending.push({ id, rawName, type, candidates: likeliest(candidates) });
      }
    }
  }
  return { resolved, pending };
}

const MOST_OFFERED = 6;

/** After some years there are dozens of Anas. Whoever is meant by a rarer one writes the whole name. */
const likeliest = (candidates: readonly KnowledgeEntity[]): KnowledgeEntity[] =>
  candidates
    .toSorted((a, b) => (b.occurrence_count ?? 0) - (a.occurrence_count ?? 0))
    .slice(0, MOST_OFFERED);

/** The names of a list that holds words or records. */
export const nombresDe = (list: DetectedEntities['people'] = []): string[] =>
  list.map((each) => (typeof each === 'string' ? each : (each.name ?? ''))).filter(Boolean);

/** The names of one kind as they are shown, each once. */
export function nombresPorMostrar(
  list: readonly string[],
  { resolved }: Resolution,
  respuestas: ReadonlyMap<string, Respuesta>,
): string[] {
  const shown = new Map<string, string>();
  for (const rawName of list) {
    const answer = respuestas.get(rawName);
    const chosen = answer === 'skipped' ? undefined : answer;
    const name = chosen?.canonical_name ?? resolved.get(rawName)?.canonical_name ?? rawName;
    const key = normalizarNombre(name);
    if (key && !shown.has(key)) shown.set(key, name);
  }
  return [...shown.values()];
}

/** An item with the names of those who are meant, as far as that is known. */
export function conQuienes(
  item: IntelligenceItem,
  resolution: Resolution,
  respuestas: ReadonlyMap<string, Respuesta>,
): IntelligenceItem {
  const meant = (names: readonly string[] = []) => nombresPorMostrar(names, resolution, respuestas);
  return {
    ...item,
    relatedPersons: meant(item.relatedPersons),
    relatedProjects: meant(item.relatedProjects),
    relatedOrganizations: meant(item.relatedOrganizations),
  };
}
