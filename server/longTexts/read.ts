import { whoAsks } from '../asking';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { lanes } from '../lanes';
import { answerOf, ProcessEnded, startProcess } from '../ownProcess';
import { refuse } from '../refusal';
import { type Given, type Read, type Reading, readings } from './readings';

const PROGRAM = new URL('./process.ts', import.meta.url);
/** Letters that are read in less time than a process takes to begin. */
const SHORT = 400_000;
/** To find out what a line or a sentence is takes as long as so many letters. */
const BEGINNING = 40;
const LONGEST = 20_000;
const MEGABYTES = 1024;
const inLane = lanes(2);

/**
 * Reads texts of a workspace. Long ones would hold up everybody: they are read in a process of its own, which ends
 * where it takes too long. So nobody may ask for this inside of a transaction.
 */
export async function readTexts<Name extends Reading>(
  name: Name,
  given: Given<Name>,
  { db, workspaceId, texts }: { db: Database; workspaceId: string; texts: readonly string[] },
): Promise<Read<Name>> {
  if (effortOf(texts) <= SHORT) {
    const read = readings[name] as (given: Given<Name>) => Read<Name>;
    return read(given);
  }
  return inLane(whoAsks() ?? (await ownerOf(db, workspaceId)), async () => {
    const child = startProcess(PROGRAM, [], [`--max-old-space-size=${MEGABYTES}`]);
    try {
      child.send({ name, given });
      return await answerOf<Read<Name>>(child, LONGEST);
    } catch (error) {
      if (!(error instanceof ProcessEnded)) throw error;
      return refuse(413, 'Es demasiado texto para leerlo de una vez.');
    } finally {
      child.kill('SIGKILL');
    }
  });
}

function effortOf(texts: readonly string[]): number {
  let effort = 0;
  for (const text of texts) {
    effort += text.length;
    // What is long by its letters alone needs no counting.
    if (effort > SHORT) break;
    effort += BEGINNING * (text.match(/[\n.?!]\s*/g)?.length ?? 0);
  }
  return effort;
}

/** However many workspaces somebody has, what is read there unasked takes one lane. */
async function ownerOf(db: Database, workspaceId: string): Promise<string> {
  const owner = await db.maybe<{ user_id: string }>(sql`
    select user_id from workspace_members where workspace_id = ${workspaceId} and role = 'owner'
    order by joined_at limit 1`);
  return owner?.user_id ?? workspaceId;
}
