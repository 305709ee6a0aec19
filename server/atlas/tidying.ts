import type { EntidadPropuesta, PropuestaDeAtlas } from '../../src/records/atlasProposal';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { areNamedAlike } from './likeness';
import { separableNames } from './separate';

interface Weighed extends EntidadPropuesta {
  alias_keys: string[];
  name_key: string;
  is_shadow: boolean;
  is_own: boolean;
  evidencia: number;
  fuentes: number;
  days: number;
}

/** Mentions from which on somebody is taken to be real, and days after which nobody misses a name. */
const REAL = 3;
const FORGOTTEN = 60;
const MOST = 200;

/**
 * What would put the atlas in order: names that mean the same, those that don't, those to confirm, and those that
 * nobody uses.
 */
export async function tidyingProposals(
  db: Database,
  workspaceId: string,
): Promise<PropuestaDeAtlas[]> {
  const entities = await db.many<Weighed>(sql`
    select id, canonical_name, type, alias_keys, name_key, confianza = 'sombra' as is_shadow,
      self_of is not null as is_own, evidencia, coalesce(appearances, 0) as fuentes,
      extract(day from now() - updated_at)::integer as days
    from knowledge_entities left join (
      select entity_id, count(*) as appearances from entity_appearances
      where workspace_id = ${workspaceId} group by entity_id) as counted on entity_id = id
    where workspace_id = ${workspaceId} and deleted_at is null
    order by confianza = 'sombra', coalesce(appearances, 0) desc, id limit 3000`);
  const proposals: PropuestaDeAtlas[] = [];
  const gone = new Set<number>();
  const seenBefore = new Map<string, Weighed[]>();
  for (const other of entities) {
    const beginnings = beginningsOf(other);
    const near = new Set(beginnings.flatMap((beginning) => seenBefore.get(beginning) ?? []));
    const match = other.is_own ? undefined : sameAs(other, near);
    if (match) {
      gone.add(other.id);
      proposals.push({ ...about('fusionar', other, match.motivo), destino: shown(match.entity) });
      continue;
    }
    for (const beginning of beginnings)
      seenBefore.set(beginning, [...(seenBefore.get(beginning) ?? []), other]);
  }
  for (const entity of entities.filter(({ id, is_shadow }) => is_shadow && !gone.has(id))) {
    const seen = Math.max(entity.evidencia, entity.fuentes);
    if (seen >= REAL) proposals.push(about('confirmar', entity, 'menciones'));
    else if (entity.days > FORGOTTEN) proposals.push(about('borrar', entity, 'sin_uso'));
  }
  const byId = new Map(entities.map((entity) => [entity.id, entity]));
  for (const { id, alias, recaps } of await separableNames(db, workspaceId)) {
    const entity = gone.has(id) ? undefined : byId.get(id);
    if (!entity) continue;
    const separation = { ...about('separar', entity, 'juntas'), alias, fuentes: recaps };
    proposals.push({ ...separation, clave: `separar:${id}:${alias}` });
  }
  return proposals.slice(0, MOST);
}

/** How the words of its names begin. Only names that share one of these are compared, or it would take minutes. */
const beginningsOf = ({ type, name_key, alias_keys }: Weighed) => [
  ...new Set(
    [name_key, ...alias_keys]
      .flatMap((name) => name.split(' '))
      .map((word) => `${type}:${word.slice(0, 3)}`),
  ),
];

function sameAs(other: Weighed, near: Iterable<Weighed>) {
  for (const entity of near) {
    const motivo = sameBy(entity, other);
    if (motivo) return { entity, motivo };
  }
}

function sameBy(one: Weighed, other: Weighed): 'alias' | 'nombre' | null {
  const shares = [other.name_key, ...other.alias_keys].some((key) => one.alias_keys.includes(key));
  if (shares || other.alias_keys.includes(one.name_key)) return 'alias';
  // Of two that people confirmed, like names are most often two.
  const isOpen = one.is_shadow || other.is_shadow;
  return isOpen && areNamedAlike(one.canonical_name, other.canonical_name) ? 'nombre' : null;
}

const shown = ({ id, canonical_name, type }: Weighed): EntidadPropuesta => ({
  id,
  canonical_name,
  type,
});

const about = (
  accion: PropuestaDeAtlas['accion'],
  entity: Weighed,
  motivo: PropuestaDeAtlas['motivo'],
): PropuestaDeAtlas => ({
  clave: `${accion}:${entity.id}`,
  accion,
  entidad: shown(entity),
  motivo,
  fuentes: Math.max(entity.evidencia, entity.fuentes),
});
