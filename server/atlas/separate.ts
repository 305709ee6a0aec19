import type { AnnouncedTable } from '../../src/records/kinds';
import { normalizarNombre } from '../../src/records/names';
import type { Database } from '../database/database';
import { assignments, column, type SqlText, sql } from '../database/sql';
import { isNamedIn } from '../nameSearch';
import { refuse } from '../refusal';
import { ensureEntities, entityToChange } from './entities';
import { type Acting, noteHistory } from './history';
import { areNamedAlike } from './likeness';
import { mentionsOf } from './mentions';
import { ties } from './merge';
import { returnTies } from './mergedTies';
import { otherNames } from './names';

interface OtherName {
  id: number;
  alias: string;
  /** How many recaps speak of both. */
  recaps: number;
}

/** Recaps that name the two side by side from which on they are taken to be two. */
const SURE = 2;
const MOST = 300;

/** Further names of entities that mean something else: whoever writes about a thing calls it by one name at a time. */
export async function separableNames(db: Database, workspaceId: string): Promise<OtherName[]> {
  const named = await db.many<{ id: number; canonical_name: string; alias: string }>(sql`
    select id, canonical_name, alias from knowledge_entities, unnest(aliases) as alias
    where workspace_id = ${workspaceId} and deleted_at is null and confianza = 'confirmada'
      and external_source is null and exists (select from meeting_entities where entity_id = id)
    order by updated_at desc, id limit ${MOST}`);
  const found: OtherName[] = [];
  for (const { id, canonical_name: name, alias } of named) {
    const [own, other] = [name, alias].map((each) => ` ${normalizarNombre(each)} `);
    const isPart = own?.includes(other ?? '') || other?.includes(own ?? '');
    if (isPart || areNamedAlike(name, alias)) continue;
    const { recaps } = await db.one<{ recaps: number }>(sql`
      select count(*) as recaps from meetings join meeting_entities on meeting_id = meetings.id
      where entity_id = ${id} and deleted_at is null
        and ${isNamedIn(sql`summary`, name)} and ${isNamedIn(sql`summary`, alias)}`);
    if (recaps >= SURE) found.push({ id, alias, recaps });
  }
  return found;
}

/** The words of what can go along with a name, by the table that ties it to entities. */
const WORDS: {
  items: 'meetings' | 'documents' | 'tasks';
  links: string;
  id: string;
  text: SqlText;
}[] = [
  {
    items: 'meetings',
    links: 'meeting_entities',
    id: 'meeting_id',
    text: sql`concat_ws(' ', item.name, item.summary, item.transcription)`,
  },
  {
    items: 'documents',
    links: 'document_entities',
    id: 'document_id',
    text: sql`concat_ws(' ', item.name, item.content)`,
  },
  {
    items: 'tasks',
    links: 'task_entities',
    id: 'task_id',
    text: sql`concat_ws(' ', item.title, item.description)`,
  },
];

/**
 * Makes two of one entity: the further name becomes an entity of its own, with whatever names it. What names only
 * that one leaves the first.
 */
export async function separateName(
  db: Database,
  acting: Acting,
  id: number,
  alias: string,
): Promise<{ id: number; isNew: boolean; moved: Map<AnnouncedTable, number[]> }> {
  const entity = await entityToChange(db, acting.workspaceId, id);
  const isIt = (name: string) => normalizarNombre(name) === normalizarNombre(alias);
  if (!entity.aliases.some(isIt)) return refuse(404, 'Esa etiqueta no existe o ya no está.');
  const left = entity.aliases.filter((name) => !isIt(name));
  await db.run(sql`
    update knowledge_entities
    set ${assignments({ ...otherNames(entity.canonical_name, left) })}, updated_at = now()
    where id = ${id}`);
  const given = { canonical_name: alias, type: entity.type };
  const { ids, created } = await ensureEntities(db, acting, [given]);
  const [own = id] = ids;

  const returned = await returnTies(db, ties, { from: id, to: own, name: normalizarNombre(alias) });
  const ofAlias = await mentionsOf(db, acting.workspaceId, [alias]);
  const ofFirst = await mentionsOf(db, acting.workspaceId, [entity.canonical_name, ...left]);
  const moved = new Map<AnnouncedTable, number[]>();
  for (const { items, links, id: item, text } of WORDS) {
    const rows = await db.ids(sql`
      insert into ${column(links)} (${column(item)}, entity_id)
      select item.id, ${own}::bigint from ${column(links)} join ${column(items)} item on item.id = ${column(item)}
      where entity_id = ${id} and ${ofAlias.isIn(text)}
      on conflict do nothing returning ${column(item)} as id`);
    await db.run(sql`
      delete from ${column(links)} using ${column(items)} item
      where item.id = ${column(item)} and item.id = any(${rows}) and entity_id = ${id} and not ${ofFirst.isIn(text)}`);
    moved.set(items, items === 'tasks' ? [...new Set([...rows, ...returned])] : rows);
  }
  await db.run(sql`update atlas_pages set is_stale = true where entity_id = ${id}`);
  const detalle = { antes: { alias }, despues: { alias: null } };
  await noteHistory(db, { ...acting, accion: 'editada', detalle }, entity);
  return { id: own, isNew: created.length > 0, moved };
}
