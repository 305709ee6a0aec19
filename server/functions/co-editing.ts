import { z } from 'zod';
import type { CoeditedType, CollabState } from '../../src/records/coediting';
import { askEditors } from '../coediting/room';
import { followText, mergeStates } from '../coediting/states';
import type { Database } from '../database/database';
import { column, sql } from '../database/sql';
import { serverFunction, topLevel } from '../frame';
import { itemId } from '../input';
import { refuse } from '../refusal';
import { canOpen } from '../sharing/rights';

/** Where the text of what is edited together is stored for everybody else. */
const texts = {
  document: { table: 'documents', text: 'content' },
  meeting: { table: 'meetings', text: 'notes' },
  meeting_usernotes: { table: 'meetings', text: 'user_notes' },
  meeting_transcription: { table: 'meetings', text: 'transcription' },
} as const satisfies Record<CoeditedType, object>;

interface Item {
  type: CoeditedType;
  id: number;
}

const item = {
  entity_type: z.enum(Object.keys(texts) as CoeditedType[]).default('document'),
  entity_id: itemId,
};

export const documentYjs = serverFunction({
  name: 'document-yjs',
  // Nobody's answer may be waited for with a transaction open.
  transaction: false,
  input: z.discriminatedUnion('action', [
    z.object({ action: z.enum(['get', 'claim', 'reset']), ...item }),
    z.object({ action: z.enum(['save', 'seed']), ...item, state: z.string().min(1) }),
  ]),
  right: ({ action, entity_type, entity_id }) =>
    canOpen(action === 'get' ? 'read' : 'write', texts[entity_type].table, entity_id),
  async run({ db, services, workspaceId, input }) {
    const which: Item = { type: input.entity_type, id: input.entity_id };
    switch (input.action) {
      case 'get':
        return topLevel(
          await currentState(db, which, () =>
            askEditors(services.channels, `yjs-${which.type}-${which.id}`),
          ),
        );
      case 'claim':
        return topLevel({ claimed: await claim(db, which, workspaceId) });
      case 'save':
        await save(db, which, workspaceId, decoded(input.state));
        return topLevel({});
      case 'seed':
        return topLevel({ seeded: await seed(db, which, workspaceId, decoded(input.state)) });
      case 'reset':
        await db.run(sql`delete from coedited_states where ${isItem(which)}`);
        return topLevel({});
    }
  },
});

const isItem = ({ type, id }: Item) => sql`entity_type = ${type} and entity_id = ${id}`;

/**
 * The shared state. It is stale when the stored text changed after it was saved, unless somebody has
 * the item open: an editor saves the text before the state, so it is the editor who knows better.
 */
async function currentState(
  db: Database,
  which: Item,
  ask: () => Promise<Uint8Array | null>,
): Promise<CollabState> {
  const { table, text } = texts[which.type];
  const stored = await db.maybe<{ state: Uint8Array; stale: boolean; content: string }>(sql`
    select state, ${column(`${text}_saved_at`)} > saved_at as stale, ${column(text)} as content
    from coedited_states join ${column(table)} on id = entity_id
    where ${isItem(which)} and state is not null`);
  if (!stored) return { state: null, stale: false, content: null };
  if (!stored.stale) return fresh(stored.state);

  const live = await ask();
  if (live) return fresh(mergeStates(live, stored.state));
  // The transcript's editor never looks whether a state is stale: it gets one that isn't.
  if (which.type === 'meeting_transcription') {
    const follow = (state: Uint8Array | null) => followText(state, stored.content);
    return fresh(await replaceState(db, which, follow));
  }
  return { ...fresh(stored.state), stale: true, content: stored.content };
}

function fresh(state: Uint8Array): CollabState {
  return { state: Buffer.from(state).toString('base64'), stale: false, content: null };
}

/** Lets one client fill an empty state from the stored text; a second copy of it would double the text. */
async function claim(db: Database, { type, id }: Item, workspaceId: string): Promise<boolean> {
  const claimed = await db.run(sql`
    insert into coedited_states as stored (entity_type, entity_id, workspace_id, claimed_until)
    values (${type}, ${id}, ${workspaceId}, now() + interval '10 seconds')
    on conflict (entity_type, entity_id) do update set claimed_until = excluded.claimed_until
    where stored.state is null and (stored.claimed_until is null or stored.claimed_until < now())`);
  return claimed > 0;
}

/** Changes the stored state, one client after the other. */
function replaceState(
  db: Database,
  which: Item,
  change: (stored: Uint8Array | null) => Uint8Array,
): Promise<Uint8Array> {
  return db.transaction(async (inside) => {
    const stored = await inside.one<{ state: Uint8Array | null }>(
      sql`select state from coedited_states where ${isItem(which)} for update`,
    );
    const state = change(stored.state);
    await inside.run(sql`
      update coedited_states set state = ${state}, saved_at = now() where ${isItem(which)}`);
    return state;
  });
}

/** Clients save their whole state, also after a break in which each went on alone. */
async function save(
  db: Database,
  which: Item,
  workspaceId: string,
  state: Uint8Array,
): Promise<void> {
  await db.run(sql`
    insert into coedited_states (entity_type, entity_id, workspace_id)
    values (${which.type}, ${which.id}, ${workspaceId}) on conflict do nothing`);
  await replaceState(db, which, (stored) => merged(state, stored));
}

async function seed(
  db: Database,
  { type, id }: Item,
  workspaceId: string,
  state: Uint8Array,
): Promise<boolean> {
  const seeded = await db.run(sql`
    insert into coedited_states as stored (entity_type, entity_id, workspace_id, state, saved_at)
    values (${type}, ${id}, ${workspaceId}, ${merged(state, null)}, now())
    on conflict (entity_type, entity_id) do update
      set state = excluded.state, saved_at = excluded.saved_at
    where stored.state is null`);
  return seeded > 0;
}

function decoded(state: string): Uint8Array {
  return Buffer.from(state, 'base64');
}

/** Refuses bytes that aren't a state: once stored, nobody could open the item any more. */
function merged(state: Uint8Array, stored: Uint8Array | null): Uint8Array {
  try {
    return mergeStates(state, stored);
  } catch {
    return refuse(400, 'Eso no es un estado de edición.');
  }
}
