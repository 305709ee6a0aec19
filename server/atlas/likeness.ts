import type { CandidataDeSombra, SugerenciaDeJerarquia } from '../../src/records/atlas';
import { normalizarNombre } from '../../src/records/names';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { similarityTo } from '../tasks/similarity';
import { readEntityRow } from './entities';

/** From here on two names may be one that was written in two ways. */
const ALIKE = 0.6;

/** Whether two names may mean the same: nearly the same letters, or one is the beginning of the other. */
export function areNamedAlike(one: string, other: string): boolean {
  const [a, b] = [one, other].map((name) => normalizarNombre(name).split(' '));
  if (!a || !b) return false;
  const [short, long] = a.length < b.length ? [a, b] : [b, a];
  const begins = short.length < long.length && short.every((word, index) => word === long[index]);
  return begins || similarityTo(one)(other) >= ALIKE;
}

/** The confirmed entities that an unconfirmed one may be: by its name, or by the company that it keeps. */
export async function candidatesFor(
  db: Database,
  workspaceId: string,
  id: number,
): Promise<CandidataDeSombra[]> {
  const shadow = await readEntityRow(db, workspaceId, id);
  const others = await db.many<{
    id: number;
    canonical_name: string;
    type: string;
    shared: number;
  }>(sql`
    with company as (
      select distinct theirs.entity_id from entity_appearances mine
      join entity_appearances theirs using (kind, item_id)
      where mine.entity_id = ${id} and theirs.entity_id <> ${id}),
    -- How much of its company an entity has appeared with, too.
    shares as (
      select mine.entity_id, count(distinct theirs.entity_id)::float8 / (select count(*) from company) as shared
      from entity_appearances mine join entity_appearances theirs using (kind, item_id)
      where theirs.entity_id in (select entity_id from company) and theirs.entity_id <> mine.entity_id
        and mine.workspace_id = ${workspaceId}
      group by mine.entity_id)
    select id, canonical_name, type, coalesce(shared, 0) as shared
    from knowledge_entities left join shares on entity_id = id
    where workspace_id = ${workspaceId} and deleted_at is null and confianza = 'confirmada'
      and id <> ${id} and type = ${shadow.type}`);
  return others
    .map(({ shared, ...entity }) => {
      const byName = areNamedAlike(shadow.canonical_name, entity.canonical_name);
      const bySubject = shared >= 0.6;
      const motivo = byName && bySubject ? 'ambos' : byName ? 'nombre' : bySubject ? 'tema' : null;
      return { ...entity, motivo, weight: Number(byName) * 2 + shared };
    })
    .filter((entity) => entity.motivo !== null)
    .sort((a, b) => b.weight - a.weight)
    .slice(0, 5)
    .map(({ weight: _, ...entity }) => entity as CandidataDeSombra);
}

/** Projects nearly all of whose meetings of the last three months were also about another, larger one. */
export async function hierarchyHints(
  db: Database,
  workspaceId: string,
  id: number,
): Promise<SugerenciaDeJerarquia[]> {
  return db.many<SugerenciaDeJerarquia>(sql`
    with held as (
      select meeting_id, entity_id from meeting_entities
      join meetings on meetings.id = meeting_id
      join knowledge_entities entity on entity.id = entity_id
      where meetings.workspace_id = ${workspaceId} and meetings.deleted_at is null
        and entity.deleted_at is null and type = 'project' and date > now() - interval '90 days'),
    counts as (select entity_id, count(*) as meetings from held group by entity_id)
    select json_build_object('id', child.id, 'nombre', child.canonical_name) as hijo,
      json_build_object('id', parent.id, 'nombre', parent.canonical_name) as padre,
      count(*) as juntas, of_child.meetings as del_hijo,
      (array_agg(meetings.name order by date desc) filter (where meetings.name <> ''))[1:3] as ejemplos
    from held one join held other using (meeting_id)
    join meetings on meetings.id = meeting_id
    join counts of_child on of_child.entity_id = one.entity_id
    join counts of_parent on of_parent.entity_id = other.entity_id
    join knowledge_entities child on child.id = one.entity_id
    join knowledge_entities parent on parent.id = other.entity_id
    where one.entity_id <> other.entity_id and ${id} in (child.id, parent.id)
      and of_parent.meetings > of_child.meetings and of_child.meetings >= 3
      and not exists (
        select 1 from entity_relations
        where from_entity_id in (child.id, parent.id) and to_entity_id in (child.id, parent.id))
      and not exists (
        select 1 from dismissed_hierarchies where child_id = child.id and parent_id = parent.id)
    group by child.id, parent.id, of_child.meetings
    having count(*) >= 0.8 * of_child.meetings
    order by count(*) desc limit 5`);
}
