import { FIRST_BLOCKS } from '../../src/records/coediting';
import type { Database } from '../database/database';
import { column, sql } from '../database/sql';
import { type Item, isItem, texts } from './items';
import { followText, joinHeard } from './states';

const EMPTY = new Uint8Array([0, 0]);

/** Makes room for what is kept about an item. */
const roomFor = ({ type, id }: Item) => sql`
  insert into coedited_states (entity_type, entity_id, workspace_id)
  select ${type}::text, id, workspace_id from ${column(texts[type].table)} where id = ${id}
  on conflict do nothing`;

/** Keeps a change as it was heard; it is merged when the state is next asked for. */
export async function keepChange(db: Database, item: Item, change: Uint8Array): Promise<void> {
  await db.run(sql`
    with room as (${roomFor(item)})
    insert into coedited_updates (entity_type, entity_id, bytes)
    values (${item.type}, ${item.id}, ${change})`);
}

/** Changes the shared state, one after the other. It is null while nobody has begun it. */
export function changeState<State extends Uint8Array | null>(
  db: Database,
  item: Item,
  change: (stored: Uint8Array | null, inside: Database) => State | Promise<State>,
): Promise<State> {
  return db.transaction(async (inside) => {
    await inside.run(roomFor(item));
    const { state } = await inside.one<{ state: Uint8Array | null }>(
      sql`select state from coedited_states where ${isItem(item)} for no key update`,
    );
    const heard = await inside.many<{ id: number; bytes: Uint8Array }>(
      sql`select id, bytes from coedited_updates where ${isItem(item)} order by id`,
    );
    const changes = heard.map(({ bytes }) => bytes);
    const stored = heard.length > 0 ? joinHeard(state ?? firstState(item), changes) : state;
    const next = await change(stored, inside);
    if (next && next !== state) {
      await inside.run(sql`update coedited_states set state = ${next} where ${isItem(item)}`);
    }
    const last = heard.at(-1)?.id;
    if (last) {
      await inside.run(sql`delete from coedited_updates where ${isItem(item)} and id <= ${last}`);
    }
    return next;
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
