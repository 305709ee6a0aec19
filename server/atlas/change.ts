/*
 * Changes the fields of an entity and confirms inferred ones. Both start from `entityToChange`,
 * whose row serves as the state before the change. `changeFields` first lets go of what only a
 * person may have, then updates, then tells the history what differs. `confirmEntity` either
 * confirms the entity in place or merges it into a confirmed one, so the id it returns may not be
 * the one it was given.
 */
import type { EntityTypeKey } from '../../src/records/entity';
import type { Database } from '../database/database';
import { assignments, json, sql } from '../database/sql';
import { refuse } from '../refusal';
import { type EntityRow, entityToChange } from './entities';
import { type Acting, noteHistory } from './history';
import { clearLink } from './links';
import { mergeEntities } from './merge';

/**
 * Undefined means that a field wasn't given, while null is a value to be stored.
 */
export interface EntityFields {
  type?: EntityTypeKey | undefined;
  context?: string | null | undefined;
  description?: string | null | undefined;
  is_favorite?: boolean | undefined;
  relations_cache?: Record<string, unknown> | null | undefined;
}

/** The fields of which the history tells, by the names that it uses. */
const told = { type: 'tipo', context: 'contexto', description: 'descripcion' } as const;

export async function changeFields(
  db: Database,
  acting: Acting,
  id: number,
  { relations_cache, ...fields }: EntityFields,
): Promise<void> {
  const before = await entityToChange(db, acting.workspaceId, id);
  // Comes before the update because it may refuse, and because it goes by the old type.
  if (fields.type && fields.type !== before.type) await leavePeople(db, before);
  // Kept apart from the other fields because it has to be wrapped as JSON, and left out entirely
  // when it wasn't given.
  const cache = relations_cache === undefined ? {} : { relations_cache: json(relations_cache) };
  await db.run(sql`
    update knowledge_entities set ${assignments({ ...fields, ...cache, updated_at: sql`now()` })}
    where id = ${id}`);

  // Null and the empty string count as the same here, so going from one to the other is no change.
  // `is_favorite` and `relations_cache` are stored without being told.
  const changed = (['type', 'context', 'description'] as const).filter(
    (name) => fields[name] !== undefined && (fields[name] ?? '') !== (before[name] ?? ''),
  );
  if (changed.length === 0) return;
  // A person made a project gives `antes` { tipo: 'person' } and `despues` { tipo: 'project' },
  // with nothing about fields that stayed as they were.
  const listed = (values: EntityFields | EntityRow) =>
    Object.fromEntries(changed.map((name) => [told[name], values[name]]));
  const detalle = { antes: listed(before), despues: listed(fields) };
  await noteHistory(db, { ...acting, accion: 'editada', detalle }, before);
}

/** Only a person can be responsible for tasks, or be somebody with an account. */
async function leavePeople(db: Database, { id, type, self_of }: EntityRow): Promise<void> {
  if (type !== 'person') return;
  // Refused before the tasks below lose their assignee.
  if (self_of) return refuse(409, 'Esa persona es parte del equipo: no puede ser otra cosa.');
  await db.run(sql`update tasks set assignee_entity_id = null where assignee_entity_id = ${id}`);
  await clearLink(db, id);
}

/** Makes an inferred entity real. One that turns out to be known by that name already takes it in. */
export async function confirmEntity(db: Database, acting: Acting, id: number): Promise<number> {
  const { workspaceId } = acting;
  const { name_key: key } = await entityToChange(db, workspaceId, id);
  // Compares the key of this entity's name with the aliases of confirmed ones. Where several have
  // it, the lowest id wins, so the outcome doesn't depend on the order of the rows.
  const known = await db.maybe<{ id: number }>(sql`
    select id from knowledge_entities
    where workspace_id = ${workspaceId} and ${key} = any(alias_keys) and confianza = 'confirmada'
      and deleted_at is null and id <> ${id}
    order by id limit 1`);
  if (known) {
    await mergeEntities(db, acting, id, known.id);
    // The caller has to go on with this id, since the entity it asked for has been merged into
    // this one.
    return known.id;
  }
  await db.run(sql`
    update knowledge_entities set confianza = 'confirmada', probable = false, updated_at = now()
    where id = ${id}`);
  return id;
}
