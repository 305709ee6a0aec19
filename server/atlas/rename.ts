import type { ToldOfMerge } from '../../src/records/entity';
import { normalizarNombre } from '../../src/records/names';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import { entityToChange } from './entities';
import { noteHistory } from './history';
import { mergeEntities } from './merge';
import { freeAlias, setName } from './names';
import { noteRenaming } from './renamings';

export interface Renamed {
  /** The entity that bears the name now. */
  id: number;
  /** The number under which the new name is written over the past, where it is to be. */
  renaming: number | null;
  /** Who was called so besides their own name, and isn't any more. */
  freed: number[];
}

/**
 * Gives an entity another name. Where another one bears it already, the two become one. With `rewrite`,
 * what was written in the past says the new name too, and the old one stays as an alias.
 */
export async function renameEntity(
  db: Database,
  acting: { workspaceId: string; userId: string },
  id: number,
  name: string,
  { rewrite, ...told }: ToldOfMerge & { rewrite: boolean },
): Promise<Renamed> {
  const { workspaceId } = acting;
  const entity = await entityToChange(db, workspaceId, id);
  const key = normalizarNombre(name);
  if (!key) refuse(400, 'Falta el nombre de la etiqueta.');
  if (entity.self_of) refuse(409, 'El nombre de alguien del equipo se cambia en su perfil.');

  const namesake = await db.maybe<{ id: number; canonical_name: string; confianza: string }>(sql`
    select id, canonical_name, confianza from knowledge_entities
    where workspace_id = ${workspaceId} and name_key = ${key} and deleted_at is null and id <> ${id}`);
  let renamed = { id, canonical_name: name };
  let freed: number[] = [];
  if (namesake?.confianza === 'confirmada') {
    await mergeEntities(db, acting, id, namesake.id, { keepName: rewrite, ...told });
    renamed = namesake;
  } else {
    // One that nobody confirmed gives way.
    if (namesake) await mergeEntities(db, acting, namesake.id, id);
    freed = await freeAlias(db, acting, name, id);
    await setName(db, id, name, { keepOld: rewrite });
    const detalle = { antes: entity.canonical_name, despues: name };
    await noteHistory(
      db,
      { ...acting, accion: 'renombrada', detalle },
      { id, canonical_name: name },
    );
  }
  const names = { old_name: entity.canonical_name, new_name: renamed.canonical_name };
  return {
    id: renamed.id,
    freed,
    renaming: rewrite
      ? await noteRenaming(db, { workspace_id: workspaceId, user_id: acting.userId, ...names })
      : null,
  };
}
