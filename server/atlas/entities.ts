import { type EntityTypeKey, normalizarTipoDeEntidad } from '../../src/records/entity';
import { normalizarNombre } from '../../src/records/names';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import { type Acting, noteHistory } from './history';

export interface GivenEntity {
  canonical_name: string;
  type: string;
}

interface Stored {
  id: number;
  name_key: string;
  alias_keys: string[];
  confianza: 'sombra' | 'confirmada';
}

export interface Ensured {
  /** One for each given name, in their order. */
  ids: number[];
  created: number[];
  confirmed: number[];
  /** The recaps that had named some of those that were created. */
  recaps: number[];
}

/**
 * Entities by name: those that the workspace doesn't have yet are made, and who names one that was only
 * inferred confirms it.
 */
export async function ensureEntities(
  db: Database,
  acting: Acting,
  given: readonly GivenEntity[],
): Promise<Ensured> {
  const { workspaceId, userId } = acting;
  const wanted = new Map<string, { name: string; type: EntityTypeKey }>();
  for (const { canonical_name, type } of given) {
    const key = normalizarNombre(canonical_name);
    if (!key) refuse(400, 'Falta el nombre de la etiqueta.');
    if (!wanted.has(key)) {
      wanted.set(key, { name: canonical_name.trim(), type: normalizarTipoDeEntidad(type) });
    }
  }
  // In one order everywhere, so that two callers with the same names wait for each other at most once.
  const keys = [...wanted.keys()].sort();
  const known = await byKeys(db, workspaceId, keys);
  const fresh = keys.filter((key) => !known.has(key));
  const created = await db.many<{ id: number; canonical_name: string }>(sql`
    insert into knowledge_entities (workspace_id, created_by, name_key, canonical_name, type)
    select ${workspaceId}, ${userId}, * from unnest(
      ${fresh}::text[],
      ${fresh.map((key) => wanted.get(key)?.name)}::text[],
      ${fresh.map((key) => wanted.get(key)?.type)}::text[])
    on conflict (workspace_id, name_key) where deleted_at is null do nothing
    returning id, canonical_name`);
  await noteHistory(db, { ...acting, accion: 'creada' }, ...created);
  const recaps = await tieToRecaps(
    db,
    created.map(({ id }) => id),
  );
  // Somebody else may have made some of them in the meantime.
  const all = fresh.length > 0 ? await byKeys(db, workspaceId, keys) : known;
  const shadows = [...all.values()].filter(({ confianza }) => confianza === 'sombra');
  if (shadows.length > 0) {
    await db.run(sql`
      update knowledge_entities
      set confianza = 'confirmada', probable = false, updated_at = now()
      where id = any(${shadows.map(({ id }) => id)})`);
  }
  return {
    ids: given.flatMap(({ canonical_name }) => all.get(normalizarNombre(canonical_name))?.id ?? []),
    created: created.map(({ id }) => id),
    confirmed: shadows.map(({ id }) => id),
    recaps,
  };
}

/** What was said before the atlas had the name belongs to it, too. */
const tieToRecaps = async (db: Database, created: readonly number[]): Promise<number[]> =>
  created.length === 0
    ? []
    : db.ids(sql`
        with tied as (
          insert into meeting_entities (meeting_id, entity_id)
          select meeting_id, entity.id
          from knowledge_entities entity
          join meetings on meetings.workspace_id = entity.workspace_id
          join meeting_names found on found.meeting_id = meetings.id and found.name_key = entity.name_key
          where entity.id = any(${created}) and meetings.deleted_at is null
          on conflict do nothing returning meeting_id)
        select distinct meeting_id as id from tied`);

/** Whoever bears these names now, a canonical name before an alias. */
async function byKeys(
  db: Database,
  workspaceId: string,
  keys: readonly string[],
): Promise<Map<string, Stored>> {
  const rows = await db.many<Stored>(sql`
    select id, name_key, alias_keys, confianza from knowledge_entities
    where workspace_id = ${workspaceId} and deleted_at is null
      and (name_key = any(${keys}) or alias_keys && ${keys})
    order by id`);
  const found = new Map<string, Stored>();
  for (const row of rows) for (const key of row.alias_keys) found.set(key, row);
  for (const row of rows) found.set(row.name_key, row);
  return found;
}

/**
 * Whatever refers to an entity must lie in its workspace. Until the caller's transaction ends, the
 * entities can't be merged away.
 */
export async function requireEntities(
  db: Database,
  workspaceId: string,
  ids: readonly number[],
): Promise<void> {
  const there = await db.many(sql`
    select id from knowledge_entities
    where id = any(${ids}) and workspace_id = ${workspaceId} and deleted_at is null
    order by id for key share`);
  if (there.length < new Set(ids).size) refuse(404, 'Esa etiqueta no existe o ya no está.');
}

export interface EntityRow {
  id: number;
  canonical_name: string;
  name_key: string;
  aliases: string[];
  type: EntityTypeKey;
  confianza: 'sombra' | 'confirmada';
  context: string | null;
  description: string | null;
  /** The member whom this person is. */
  self_of: string | null;
  linked_user_id: string | null;
}

/** Who left the workspace is a person like any other. */
export const selfOf = sql`(
  select user_id from workspace_members
  where workspace_members.workspace_id = knowledge_entities.workspace_id and user_id = self_of
) as self_of`;

export async function readEntityRow(
  db: Database,
  workspaceId: string,
  id: number,
  { toChange = false } = {},
): Promise<EntityRow> {
  const row = await db.maybe<EntityRow>(sql`
    select id, canonical_name, name_key, aliases, type, confianza, context, description,
      linked_user_id, ${selfOf}
    from knowledge_entities
    where id = ${id} and workspace_id = ${workspaceId} and deleted_at is null
    ${toChange ? sql`for update` : sql``}`);
  return row ?? refuse(404, 'Esa etiqueta no existe o ya no está.');
}

/** The same, and nobody else changes it before the caller's transaction ends. */
export const entityToChange = (db: Database, workspaceId: string, id: number) =>
  readEntityRow(db, workspaceId, id, { toChange: true });
