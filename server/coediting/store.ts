import { FIRST_BLOCKS } from '../../src/records/coediting';
import { type Heard, keepWordsOfGone } from '../../src/records/goneWriters';
import type { Database } from '../database/database';
import { column, sql } from '../database/sql';
import { SHARED_STATE } from '../limits';
import { refuse } from '../refusal';
import type { Settings } from '../settings';
import { requireRoomForTexts } from '../storage/textQuota';
import { type Item, isItem, texts } from './items';
import { followText, joinHeard, whatIsNew } from './states';
import { untangled } from './tangled';

const EMPTY = new Uint8Array([0, 0]);

/** Makes room for what is kept about an item. */
const roomFor = ({ type, id }: Item) => sql`
  insert into coedited_states (entity_type, entity_id, workspace_id)
  select ${type}::text, id, workspace_id from ${column(texts[type].table)} where id = ${id}
  on conflict do nothing`;

/** Letters that somebody types take up next to nothing. */
export const isShort = (change: Uint8Array): boolean => change.length < 1000;

/**
 * For what editors say, which comes by no function that would ask for room. The stored text beside it does, and says
 * where there is none: these words find as much again, so that they are there when the page is opened anew.
 */
export async function requireRoom(
  db: Database,
  settings: Settings,
  item: Item,
  change: Uint8Array,
): Promise<void> {
  if (isShort(change)) return;
  await requireFew(db, item, change);
  const { workspace_id } = await db.one<{ workspace_id: string }>(
    sql`select workspace_id from ${column(texts[item.type].table)} where id = ${item.id}`,
  );
  const twice = { ...settings, storageQuotaMb: 2 * settings.storageQuotaMb };
  await requireRoomForTexts(db, twice, workspace_id, change.length);
}

/** Whoever opens a text brings in all that is kept of it, and holds up everybody meanwhile. */
export async function requireFew(db: Database, item: Item, change: Uint8Array): Promise<void> {
  const { kept } = await db.one<{ kept: number }>(sql`
    select coalesce(sum(octet_length(bytes)), 0) as kept from (
      select bytes from coedited_updates where ${isItem(item)}
      union all select state from coedited_states where ${isItem(item)}) as parts`);
  if (kept + change.length > SHARED_STATE) refuse(413, 'El texto es demasiado largo.');
}

/** Keeps a change as it was heard; it is merged when the state is next asked for. */
export async function keepChange(
  db: Database,
  item: Item,
  change: Uint8Array,
  by: string | null,
): Promise<void> {
  await db.run(sql`
    with room as (${roomFor(item)})
    insert into coedited_updates (entity_type, entity_id, bytes, said_by)
    values (${item.type}, ${item.id}, ${change}, ${by})`);
}

/** Within this time a writer whose words a colleague has taken along puts them back, unless they have gone. */
export const LOOKED_AFTER_MS = 5_000;

/**
 * So long what was heard stays beside the state: a colleague whose connection stalls, which shows after a minute, may
 * still take along what was written meanwhile.
 */
const KEPT_MS = 70_000;

/** While people write, what was heard is merged so many changes at a time. */
const MOST_BESIDE = 200;

interface Kept extends Heard {
  id: number;
  age: number;
}

/** What is stored, for nobody else to change meanwhile. */
async function locked(inside: Database, item: Item) {
  await inside.run(roomFor(item));
  const { state } = await inside.one<{ state: Uint8Array | null }>(
    sql`select state from coedited_states where ${isItem(item)} for no key update`,
  );
  const heard = await inside.many<Kept>(sql`
    select id, bytes, said_by as by,
      (extract(epoch from clock_timestamp() - heard_at) * 1000)::int as age
    from coedited_updates where ${isItem(item)} order by id`);
  return { state, heard };
}

const bytesOf = (heard: readonly Heard[]) => heard.map(({ bytes }) => bytes);

/** Changes the shared state, one after the other. It is null while nobody has begun it. */
export function changeState<State extends Uint8Array | null>(
  db: Database,
  item: Item,
  change: (stored: Uint8Array | null, inside: Database) => State | Promise<State>,
): Promise<State> {
  return db.transaction(async (inside) => {
    const { state, heard } = await locked(inside, item);
    const isAnyHeard = heard.length > 0;
    const stored = isAnyHeard ? joinHeard(state ?? firstState(item), bytesOf(heard)) : state;
    const next = await change(stored, inside);
    if (!next || next === stored) return next;
    if (isAnyHeard) await keepChange(inside, item, whatIsNew(stored, next), null);
    else await inside.run(sql`update coedited_states set state = ${next} where ${isItem(item)}`);
    return next;
  });
}

/**
 * Looks after the words of writers who have gone, and takes what was heard long enough ago into the state. Answers
 * what open editors have still to hear of, and whether there is more to come.
 */
export async function settle(
  db: Database,
  item: Item,
): Promise<{ change: Uint8Array | null; isAnyLeft: boolean }> {
  // Mostly there is nothing to do, and the state may be long: each change is looked after a few times.
  const { isAny, isDue } = await db.one<{ isAny: boolean; isDue: boolean }>(sql`
    select count(*) > 0 as "isAny", coalesce(bool_or(
      age between ${LOOKED_AFTER_MS}::int and ${4 * LOOKED_AFTER_MS}::int or age > ${KEPT_MS}::int
    ), false) as "isDue"
    from (
      select extract(epoch from clock_timestamp() - heard_at) * 1000 as age
      from coedited_updates where ${isItem(item)}
    ) heard`);
  if (!isDue) return { change: null, isAnyLeft: isAny };
  return db.transaction(async (inside) => {
    const { state, heard } = await locked(inside, item);
    const before = state ?? firstState(item);
    const olderThan = (time: number) => heard.filter(({ age }) => age > time);
    const due = olderThan(LOOKED_AFTER_MS).length;
    const pressing = olderThan(2 * LOOKED_AFTER_MS).length;
    const old = olderThan(KEPT_MS);
    const isRich = item.type !== 'meeting_transcription';
    const change =
      due > 0 && isRich ? untangled(() => keepWordsOfGone(before, heard, due, pressing)) : null;
    if (change) await keepChange(inside, item, change, 'server');
    const isAnyLeft = old.length < heard.length || change !== null;
    const last = old.at(-1)?.id;
    if (last && (!isAnyLeft || old.length > MOST_BESIDE)) {
      const next = joinHeard(before, bytesOf(old));
      await inside.run(sql`update coedited_states set state = ${next} where ${isItem(item)}`);
      await inside.run(sql`delete from coedited_updates where ${isItem(item)} and id <= ${last}`);
    }
    return { change, isAnyLeft };
  });
}

/** What editors begin by themselves with, and leave out of what they send. */
export const firstState = ({ type }: Item): Uint8Array =>
  type === 'meeting_transcription' ? EMPTY : Buffer.from(FIRST_BLOCKS, 'base64');

/**
 * The shared state with everything that was heard. The first to ask begins it, where that takes no
 * editor: a rich text that has been written already has to be read by one, and stays null until then.
 */
export function stateOf(db: Database, item: Item): Promise<Uint8Array | null> {
  return changeState(db, item, async (stored, inside) => {
    if (stored) return stored;
    const content = await storedText(inside, item);
    const isText = item.type === 'meeting_transcription';
    if (!isText && !isBlank(content)) return null;
    await forgetOutsideTexts(inside, item);
    return isText ? followText(EMPTY, { base: '', content }).state : firstState(item);
  });
}

const isBlank = (content: string) => /^\s*(\[\s*\]\s*)?$/.test(content);

export async function storedText(db: Database, { type, id }: Item): Promise<string> {
  const { table, text } = texts[type];
  const { content } = await db.one<{ content: string }>(
    sql`select ${column(text)} as content from ${column(table)} where id = ${id}`,
  );
  return content;
}

/** A text that something other than an editor wrote, and what it was written over. */
export interface OutsideText {
  id: number;
  base: string;
  content: string;
}

/** Those that the shared state doesn't have yet, in the order in which they were written. */
export function outsideTexts(db: Database, item: Item): Promise<OutsideText[]> {
  return db.many(
    sql`select id, base, content from outside_texts where ${isItem(item)} order by id`,
  );
}

/** Answers whether it was still waiting. */
export async function settleOutsideText(db: Database, item: Item, id: number): Promise<boolean> {
  const settled = await db.run(sql`delete from outside_texts where ${isItem(item)} and id = ${id}`);
  return settled > 0;
}

/** For a state that begins with the text as it stands now. */
export async function forgetOutsideTexts(db: Database, item: Item): Promise<void> {
  await db.run(sql`delete from outside_texts where ${isItem(item)}`);
}
