import { type EntityTypeKey, seenAfterMerge, type ToldOfMerge } from '../../src/records/entity';
import type { Voiceprint } from '../../src/records/voice';
import { guestsOfEntities } from '../boards/guests';
import type { Database } from '../database/database';
import { assignments, column, json, sql } from '../database/sql';
import { blendVoices } from '../recaps/voices';
import { refuse } from '../refusal';
import { selfOf } from './entities';
import { filings } from './filing';
import { type Acting, noteHistory } from './history';
import { noteTies } from './mergedTies';
import { otherNames } from './names';

/** Whatever is tied to entities by a table of pairs, with the column of the other side. */
export const ties = [
  ...Object.values(filings),
  { items: 'tasks', links: 'task_entities', id: 'task_id' },
  { items: 'definitions', links: 'definition_entities', id: 'definition_id' },
  { items: 'calendar_events', links: 'event_entities', id: 'event_id' },
  { items: 'action_items', links: 'action_item_entities', id: 'item_id' },
  { items: 'watchlists', links: 'watchlist_entities', id: 'watchlist_id' },
];

export interface Mergeable {
  id: number;
  canonical_name: string;
  aliases: string[];
  type: EntityTypeKey;
  self_of: string | null;
  linked_email: string | null;
  linked_user_id: string | null;
}

/**
 * Whoever merges was told which account sees everything of both from now on, null where none does, and which guests
 * of boards do. Without that nobody was asked: nobody sees more then, and an account that the first one had goes.
 */
interface Merging extends ToldOfMerge {
  keepName?: boolean;
}

/** Nobody was told yet who would see more. The refusal says who, for whoever can ask. */
export const NOT_TOLD = 'sin_avisar';

/**
 * Makes one entity of two: everything that pointed to the first points to the second, whose own fields win.
 * The first one's names stay as aliases, unless told otherwise.
 */
export async function mergeEntities(
  db: Database,
  acting: Acting,
  source: number,
  target: number,
  { keepName = true, ...told }: Merging = {},
): Promise<{ from: Mergeable; into: Mergeable }> {
  if (source === target) return refuse(400, 'Son la misma etiqueta.');
  // Nothing new can be tied to either of them before this is done.
  const rows = await db.many<Mergeable>(sql`
    select id, canonical_name, aliases, type, linked_email, linked_user_id, ${selfOf}
    from knowledge_entities
    where id in (${source}, ${target}) and workspace_id = ${acting.workspaceId} and deleted_at is null
    order by id for update`);
  const [from, into] = [source, target].map((id) => rows.find((row) => row.id === id));
  if (!from || !into) return refuse(404, 'Esa etiqueta no existe o ya no está.');
  if (from.self_of && into.self_of) return refuse(409, 'Son dos personas de este workspace.');
  // A member's own entity always survives.
  if (from.self_of) return mergeEntities(db, acting, target, source, { keepName, ...told });
  const account = await requireTold(db, acting.workspaceId, from, into, told);

  await noteTies(db, ties, source, target);
  for (const { links, id } of ties) {
    await db.run(sql`
      insert into ${column(links)} (${column(id)}, entity_id)
      select ${column(id)}, ${target}::bigint from ${column(links)} where entity_id = ${source}
      on conflict do nothing`);
  }
  await db.run(
    sql`update tasks set assignee_entity_id = ${target} where assignee_entity_id = ${source}`,
  );
  await moveConditions(db, acting.workspaceId, source, target);
  await moveRelations(db, source, target);
  await db.run(
    sql`update atlas_contributions set entity_id = ${target} where entity_id = ${source}`,
  );
  await moveVoice(db, source, target);
  await db.run(sql`update atlas_pages set is_stale = true where entity_id = ${target}`);
  const names = [...into.aliases, ...(keepName ? [from.canonical_name] : []), ...from.aliases];
  await joinFields(db, source, target, otherNames(into.canonical_name, names));
  if (account && account !== into.linked_email) await moveLink(db, source, target);
  await db.run(sql`delete from knowledge_entities where id = ${source}`);
  const detalle = { destino: into.canonical_name };
  await noteHistory(db, { ...acting, accion: 'fusionada', detalle }, from);
  return { from, into };
}

/** Refuses where somebody sees more than whoever merges was told. Answers the account that sees both from now on. */
async function requireTold(
  db: Database,
  workspaceId: string,
  from: Mergeable,
  into: Mergeable,
  told: ToldOfMerge,
): Promise<string | null> {
  const guestsOf = await guestsOfEntities(db, workspaceId);
  const { sees, guests } = seenAfterMerge(
    { ...from, invitados: guestsOf.get(from.id) ?? [] },
    { ...into, es_miembro: into.self_of !== null, invitados: guestsOf.get(into.id) ?? [] },
  );
  const { account, guests: toldGuests } = told;
  const isOther = account !== undefined && account !== sees;
  if (isOther || guests.some((guest) => toldGuests?.includes(guest) === false)) {
    refuse(409, 'Quién va a ver lo de las dos cambió mientras tanto. Fijate y probá de nuevo.');
  }
  const opensToAccount =
    account === undefined && into.linked_email && (await isShared(db, from.id));
  const opensToGuests =
    toldGuests === undefined && (await isMoreForGuests(db, guestsOf, [from.id, into.id]));
  if (opensToAccount || opensToGuests) {
    refuse(
      409,
      'Otras personas verían también lo de la otra. Juntalas con «Mergear con otra etiqueta», que dice quiénes.',
      NOT_TOLD,
      { account: sees, guests },
    );
  }
  return account ?? null;
}

/** Whether guests of boards that ask for one of two entities would see tasks of the other. */
async function isMoreForGuests(
  db: Database,
  guestsOf: ReadonlyMap<number, unknown>,
  ids: readonly number[],
): Promise<boolean> {
  const asked = ids.filter((id) => guestsOf.has(id));
  if (asked.length === 0) return false;
  const more = await db.maybe(sql`
    select 1 from task_entities where entity_id = any(${ids})
    group by task_id having not array_agg(entity_id) @> ${asked}::bigint[] limit 1`);
  return more !== null;
}

/** The same, for whoever would make one of them unasked. */
export const opensToGuests = async (
  db: Database,
  workspaceId: string,
  ids: readonly number[],
): Promise<boolean> => isMoreForGuests(db, await guestsOfEntities(db, workspaceId), ids);

/** Whether there is something that an account gets with this entity. */
async function isShared(db: Database, id: number): Promise<boolean> {
  const { is } = await db.one<{ is: boolean }>(sql`
    select exists (select from document_entities where entity_id = ${id})
      or exists (select from task_entities where entity_id = ${id})
      or exists (select from tasks where assignee_entity_id = ${id}) as is`);
  return is;
}

/** What the second one is to somebody already holds, and a client's two rows stay together, in their order. */
async function moveRelations(db: Database, source: number, target: number): Promise<void> {
  await db.run(sql`
    with moved as (
      select *, case from_entity_id when ${source} then to_entity_id else from_entity_id end as other
      from entity_relations where ${source} in (from_entity_id, to_entity_id))
    insert into entity_relations
      (workspace_id, from_entity_id, to_entity_id, relation_type, created_at)
    select workspace_id,
      case from_entity_id when ${source} then ${target} else from_entity_id end,
      case to_entity_id when ${source} then ${target} else to_entity_id end,
      relation_type, created_at
    from moved
    where other <> ${target} and (relation_type <> 'client' or not exists (
      select 1 from entity_relations known
      where (known.from_entity_id, known.to_entity_id) in ((${target}, other), (other, ${target}))))
    order by id
    on conflict do nothing`);
}

/** Boards that ask for the first entity, those on the server and each member's own, ask for the second. */
async function moveConditions(
  db: Database,
  workspaceId: string,
  source: number,
  target: number,
): Promise<void> {
  // A text that holds the same signs has its quotes escaped.
  const [old, now] = [source, target].map((id) => `"clave": "${id}"`);
  await db.run(sql`
    update boards set definition = replace(definition::text, ${old}, ${now})::jsonb
    where workspace_id = ${workspaceId} and strpos(definition::text, ${old}) > 0`);
  await db.run(sql`
    update workspace_preferences set prefs = replace(prefs::text, ${old}, ${now})::jsonb
    where workspace_id = ${workspaceId} and strpos(prefs::text, ${old}) > 0`);
}

async function moveVoice(db: Database, source: number, target: number): Promise<void> {
  const voiceOf = (id: number) =>
    db.maybe<Voiceprint>(sql`
      select id, embedding, weight from voiceprints where knowledge_entity_id = ${id} for update`);
  const [heard, known] = [await voiceOf(source), await voiceOf(target)];
  if (!heard) return;
  if (!known) {
    await db.run(
      sql`update voiceprints set knowledge_entity_id = ${target} where id = ${heard.id}`,
    );
    return;
  }
  const { embedding, weight } = blendVoices(known, heard);
  await db.run(sql`
    update voiceprints set embedding = ${json(embedding)}, weight = ${weight}, updated_at = now()
    where id = ${known.id}`);
}

async function joinFields(
  db: Database,
  source: number,
  target: number,
  names: ReturnType<typeof otherNames>,
): Promise<void> {
  await db.run(sql`
    update knowledge_entities target
    set ${assignments({ ...names })},
      -- Of the two words, 'confirmada' comes first.
      confianza = least(target.confianza, source.confianza),
      probable = target.probable and source.confianza = 'sombra',
      evidencia = target.evidencia + source.evidencia,
      context = nullif(concat_ws(E'\n\n', nullif(target.context, ''), nullif(source.context, '')), ''),
      description = coalesce(nullif(target.description, ''), source.description),
      is_favorite = target.is_favorite or source.is_favorite,
      updated_at = now()
    from knowledge_entities source
    where target.id = ${target} and source.id = ${source}`);
}

async function moveLink(db: Database, source: number, target: number): Promise<void> {
  const link = sql`
    linked_email, linked_user_id, link_status, link_permission, link_workspace_id, linked_by, linked_at`;
  await db.run(sql`
    update knowledge_entities set (${link}) = (
      select ${link} from knowledge_entities where id = ${source})
    where id = ${target}`);
}
