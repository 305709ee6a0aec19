import type { MiembroDeFrente } from '../../src/records/projectPanel';
import { requireEntities } from '../atlas/entities';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';

export interface Watchlist {
  id: number;
  nombre: string;
  objetivo: string;
  creado: string;
  miembros: (MiembroDeFrente & { id: number })[];
}

export const readWatchlists = (db: Database, workspaceId: string) =>
  db.many<Watchlist>(sql`
    select id, name as nombre, objective as objetivo, created_at::date as creado,
      (select coalesce(json_agg(
          json_build_object('id', entity.id, 'nombre', canonical_name, 'tipo', type) order by name_key), '[]')
        from watchlist_entities join knowledge_entities entity on entity.id = entity_id
        where watchlist_id = watchlists.id and deleted_at is null) as miembros
    from watchlists where workspace_id = ${workspaceId} order by lower(name), id`);

interface Fields {
  name: string;
  objective: string;
  entity_ids: readonly number[];
}

interface Wanted extends Fields {
  id?: number | undefined;
  base?: Fields | undefined;
}

/** Makes one, or changes the one with that id. What others changed in it since `base` stays. */
export async function saveWatchlist(
  db: Database,
  { workspaceId, userId }: { workspaceId: string; userId: string },
  { id: known, name, objective, entity_ids: ids, base }: Wanted,
): Promise<number> {
  const added = ids.filter((each) => !base?.entity_ids.includes(each));
  const staying = base ? sql`entity_id <> all(${base.entity_ids}::bigint[]) or` : sql``;
  await requireEntities(db, workspaceId, added);
  const saved = await db.maybe<{ id: number }>(
    known
      ? sql`update watchlists
          set name = coalesce(${name === base?.name ? null : name}, name),
            objective = coalesce(${objective === base?.objective ? null : objective}, objective)
          where id = ${known} and workspace_id = ${workspaceId} returning id`
      : sql`insert into watchlists (workspace_id, created_by, name, objective)
          values (${workspaceId}, ${userId}, ${name}, ${objective}) returning id`,
  );
  const { id } = saved ?? refuse(404, 'No existe o ya no está.');
  await db.run(sql`
    delete from watchlist_entities
    where watchlist_id = ${id} and not (${staying} entity_id = any(${ids}::bigint[]))`);
  await db.run(sql`
    insert into watchlist_entities (watchlist_id, entity_id) select ${id}, unnest(${added}::bigint[])
    on conflict do nothing`);
  return id;
}
