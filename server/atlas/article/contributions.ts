import type { Aporte } from '../../../src/records/atlas';
import type { Database } from '../../database/database';
import { sql } from '../../database/sql';
import { refuse } from '../../refusal';
import { entityToChange } from '../entities';
import { type Acting, noteHistory } from '../history';

/** The latest first. */
export const contributionsTo = (db: Database, entityId: number): Promise<Aporte[]> =>
  db.many(sql`
    select id, tipo, texto, created_at::date as date from atlas_contributions
    where entity_id = ${entityId} and retired_at is null order by id desc limit 50`);

/** Puts something down about an entity, in place of another contribution where one is named. */
export async function contribute(
  db: Database,
  acting: Acting,
  { entity_id: entityId, tipo, texto }: Pick<Aporte, 'tipo' | 'texto'> & { entity_id: number },
  replaces: number | undefined,
): Promise<{ id: number }> {
  const entity = await entityToChange(db, acting.workspaceId, entityId);
  if (replaces) await retire(db, acting, entityId, replaces, { reemplazado: true });
  const made = await db.one<{ id: number }>(sql`
    insert into atlas_contributions (entity_id, tipo, texto, created_by)
    values (${entityId}, ${tipo}, ${texto}, ${acting.userId}) returning id`);
  await noteHistory(db, { ...acting, accion: 'aporte', detalle: { tipo, texto } }, entity);
  await db.run(sql`update atlas_pages set is_stale = true where entity_id = ${entityId}`);
  return made;
}

export async function retire(
  db: Database,
  acting: Acting,
  entityId: number,
  id: number,
  detalle: { reemplazado?: true } = {},
): Promise<void> {
  const entity = await entityToChange(db, acting.workspaceId, entityId);
  const gone = await db.maybe<{ texto: string }>(sql`
    update atlas_contributions set retired_at = now()
    where id = ${id} and entity_id = ${entityId} and retired_at is null returning texto`);
  if (!gone) return refuse(404, 'Ese aporte no existe o ya se retiró.');
  const told = { ...detalle, texto: gone.texto };
  await noteHistory(db, { ...acting, accion: 'aporte_retirado', detalle: told }, entity);
  await db.run(sql`update atlas_pages set is_stale = true where entity_id = ${entityId}`);
}
