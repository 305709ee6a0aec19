import { noteHistory } from '../atlas/history';
import { mergeEntities } from '../atlas/merge';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { singleItems, type TrashKind } from './kind';

interface Gone {
  id: number;
  workspace_id: string;
  canonical_name: string;
}

const kind = singleItems({
  table: 'knowledge_entities',
  list: 'entities',
  announcedAs: 'knowledge_entities',
  name: sql`canonical_name`,
});

export const entities: TrashKind = {
  ...kind,

  along: async (db, rows) => [
    [
      'entity_relations',
      await db.ids(sql`
        select id from entity_relations
        where from_entity_id = any(${rows}) or to_entity_id = any(${rows})`),
    ],
  ],

  /** One whose name was given to another entity in the meantime comes back as a part of that. */
  async restore(db, id, userId, told) {
    const gone = await inTrash(db, id);
    if (!gone) return [];
    const namesake = await db.maybe<{ id: number }>(sql`
      select living.id from knowledge_entities living
      join knowledge_entities gone using (workspace_id, name_key)
      where gone.id = ${id} and living.deleted_at is null`);
    await db.run(sql`
      update knowledge_entities
      set deleted_at = null, deleted_by = null
        ${namesake ? sql`, name_key = name_key || ' ' || id` : sql``}
      where id = ${id}`);
    const acting = { workspaceId: gone.workspace_id, userId };
    await noteHistory(db, { ...acting, accion: 'restaurada' }, gone);
    if (!namesake) return [id];
    await mergeEntities(db, acting, id, namesake.id, told);
    return [namesake.id];
  },

  async purge(db, id, userId) {
    const gone = await inTrash(db, id);
    if (!gone) return [];
    await db.run(sql`delete from knowledge_entities where id = ${id}`);
    await noteHistory(db, { workspaceId: gone.workspace_id, userId, accion: 'borrada' }, gone);
    return [id];
  },
};

function inTrash(db: Database, id: number): Promise<Gone | null> {
  return db.maybe(sql`
    select id, workspace_id, canonical_name from knowledge_entities
    where id = ${id} and deleted_at is not null for update`);
}
