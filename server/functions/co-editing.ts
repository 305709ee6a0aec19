import { z } from 'zod';
import type { CollabState, SharedClaim } from '../../src/records/coediting';
import { coeditedTypes, type Item, isItem, ownerOf, tellEditors, texts } from '../coediting/items';
import { type Joined, join, missing, propertiesIn } from '../coediting/states';
import {
  changeState,
  firstState,
  forgetOutsideTexts,
  isShort,
  keepChange,
  outsideTexts,
  requireFew,
  settle,
  settleOutsideText,
  stateOf,
  storedText,
} from '../coediting/store';
import { TooTangled } from '../coediting/tangled';
import { followOutsideTexts } from '../coediting/transcripts';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { noteWriter } from '../documents/writers';
import { serverFunction, topLevel } from '../frame';
import { itemId } from '../input';
import { SHARED_STATE } from '../limits';
import { Refusal, refuse } from '../refusal';
import { allows } from '../rights';
import type { Services } from '../services';
import { canOpen } from '../sharing/rights';
import { noteNamedFiles } from '../storage/named';

const item = {
  entity_type: z.enum(coeditedTypes).default('document'),
  entity_id: itemId,
};
const state = z
  .string()
  .min(1)
  // As letters, of which three bytes take four.
  .max((4 / 3) * SHARED_STATE, 'El texto es demasiado largo.');

export const documentYjs = serverFunction({
  name: 'document-yjs',
  input: z.discriminatedUnion('action', [
    // With the vector of a state that one has, "get" answers only what is missing in it.
    z.object({ action: z.literal('get'), ...item, since: z.string().optional() }),
    z.object({ action: z.enum(['claim', 'reset']), ...item }),
    z.object({ action: z.literal('save'), ...item, state }),
    // Either what a text begins with, under its claim, or a text from outside that was brought in.
    z.object({
      action: z.literal('seed'),
      ...item,
      state,
      claim: z.number().optional(),
      outside: z.number().optional(),
    }),
  ]),
  right: ({ action, entity_type, entity_id }) =>
    canOpen(action === 'get' ? 'read' : 'write', texts[entity_type].table, entity_id),
  async run({ db, user, services, input, afterCommit }) {
    const which: Item = { type: input.entity_type, id: input.entity_id };
    if (input.action === 'save' || input.action === 'seed') {
      const properties = orRefusal(() => propertiesIn(decoded(input.state)));
      await noteNamedFiles(db, ownerOf(which), user.id, properties);
    }
    switch (input.action) {
      case 'get': {
        const change =
          which.type === 'meeting_transcription' && (await followOutsideTexts(db, which));
        if (change) afterCommit(() => tell(services, which, change));
        const { change: keptWords } = await settle(db, which);
        if (keptWords) afterCommit(() => tell(services, which, keptWords));
        const mayWrite = await allows(canOpen('write', texts[which.type].table, which.id), {
          db,
          userId: user.id,
        });
        const state = await currentState(db, which, input.since);
        return topLevel({ ...state, read_only: !mayWrite });
      }
      case 'claim':
        return topLevel(await claim(db, which));
      case 'save':
        await changeState(db, which, async (stored, inside) => {
          const { state, change } = merged(which, stored, decoded(input.state));
          if (!change) return stored ?? state;
          if (which.type === 'document') await noteWriter(inside, which.id, user.id);
          // Open editors may not have heard of it: it comes from one who can't reach them.
          afterCommit(() => tell(services, which, change));
          return keepSaid(inside, which, { stored, state, change });
        });
        return topLevel({});
      case 'seed': {
        const change = decoded(input.state);
        const seeded = await seed(db, which, change, input);
        if (seeded) afterCommit(() => tell(services, which, change));
        return topLevel({ seeded });
      }
      case 'reset':
        await db.run(sql`delete from coedited_states where ${isItem(which)}`);
        return topLevel({});
    }
  },
});

async function currentState(db: Database, which: Item, since?: string): Promise<CollabState> {
  const state = await stateOf(db, which);
  if (!state) return { state: null, stale: false, content: await storedText(db, which) };
  const [outside] = await outsideTexts(db, which);
  const wanted = since ? missingIn(decoded(since), state) : state;
  const fresh = { state: Buffer.from(wanted).toString('base64'), stale: false, content: null };
  if (!outside) return fresh;
  const { id, base, content } = outside;
  return { ...fresh, stale: true, content, base, outside: id };
}

/** Lets one client read the stored text into an empty state; a second copy of it would double the text. */
async function claim(db: Database, which: Item): Promise<SharedClaim> {
  let claimed: SharedClaim = { claimed: false };
  await changeState(db, which, async (stored, inside) => {
    if (stored) return stored;
    const mine = await inside.maybe<{ claim: number }>(sql`
      update coedited_states set claims = claims + 1, claimed_until = now() + interval '5 seconds'
      where ${isItem(which)} and (claimed_until is null or claimed_until < now())
      returning claims as claim`);
    if (!mine) return null;
    await forgetOutsideTexts(inside, which);
    claimed = { claimed: true, ...mine, content: await storedText(inside, which) };
    return null;
  });
  return claimed;
}

/** Answers whether the change was taken: nobody else had begun the text, or brought in the one from outside. */
async function seed(
  db: Database,
  which: Item,
  change: Uint8Array,
  { claim, outside }: { claim?: number | undefined; outside?: number | undefined },
): Promise<boolean> {
  let seeded = false;
  await changeState(db, which, async (stored, inside) => {
    if (outside) seeded = await settleOutsideText(inside, which, outside);
    else seeded = !stored && (claim === undefined || (await isLastClaim(inside, which, claim)));
    if (!seeded) return stored;
    const { state, change: news } = merged(which, stored, change);
    return news ? keepSaid(inside, which, { stored, state, change: news }) : state;
  });
  return seeded;
}

async function isLastClaim(db: Database, which: Item, claim: number): Promise<boolean> {
  const last = await db.one<{ claims: number }>(
    sql`select claims from coedited_states where ${isItem(which)}`,
  );
  return last.claims === claim;
}

/** As it was said, so that what it takes out without naming it is looked after. Answers what else is to be stored. */
async function keepSaid(
  inside: Database,
  which: Item,
  { stored, state, change }: { stored: Uint8Array | null; state: Uint8Array; change: Uint8Array },
): Promise<Uint8Array> {
  if (!isShort(change)) await requireFew(inside, which, change);
  if (!stored || which.type === 'meeting_transcription') return state;
  await keepChange(inside, which, change, 'saved');
  return stored;
}

function tell({ channels, editors }: Services, which: Item, change: Uint8Array) {
  tellEditors(channels, which, change);
  editors.settleLater(which);
}

function decoded(state: string): Uint8Array {
  return Buffer.from(state, 'base64');
}

/** Clients save their whole state, also after a break in which each went on alone. */
function merged(which: Item, stored: Uint8Array | null, state: Uint8Array): Joined {
  const known = stored ? [firstState(which), stored] : [firstState(which)];
  return orRefusal(() => join(known, state));
}

const missingIn = (vector: Uint8Array, state: Uint8Array) =>
  orRefusal(() => missing(vector, state));

function orRefusal<Result>(work: () => Result): Result {
  try {
    return work();
  } catch (error) {
    if (error instanceof Refusal) throw error;
    if (error instanceof TooTangled) refuse(413, 'Son demasiados cambios para unirlos de una vez.');
    return refuse(400, 'Eso no es un estado de edición.');
  }
}
