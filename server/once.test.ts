/*
 * Checks against a database that long replies are kept whole only up to a limit for each person,
 * and that those beyond it leave just their id.
 */
import { randomUUID } from 'node:crypto';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import type { OpenDatabase } from './database/database';
import { sql } from './database/sql';
import { once } from './once';
import { emptyDatabase } from './testing/server';

// Vitest moves this above the imports, so once already sees the lower limit.
vi.mock('./limits', async (original) => ({ ...(await original()), KEPT_FOR_A_WHILE: 100_000 }));

let db: OpenDatabase;
beforeAll(async () => {
  db = await emptyDatabase();
});
afterAll(() => db.close());

test('of long answers so many are kept for a person, and of the others what was made', async () => {
  const { id: userId } = await db.one<{ id: string }>(sql`
    insert into users (email) values ('ana@example.com') returning id`);
  const ask = (id: string, place: number) =>
    once(db, { id, userId }, async () => {
      // Random digits, because repeated text would be compressed and pg_column_size would hardly
      // grow.
      const letters = Array.from({ length: 20_000 }, () => randomUUID()[0]).join('');
      return { data: { id: place, letters } };
    });
  const ids = Array.from({ length: 12 }, () => randomUUID());
  for (const [place, id] of ids.entries()) await ask(id, place);
  const { kept } = await db.one<{ kept: number }>(sql`
    select sum(pg_column_size(reply)) as kept from answered_requests`);
  // The 10,000 above the limit leave room for the shortened replies.
  expect(kept).toBeLessThan(110_000);
  // Asked again with 99, both answer with their first place, so the work didn't run a second time.
  expect((await ask(ids[0] ?? '', 99)).data).toMatchObject({ id: 0, letters: expect.any(String) });
  expect(await ask(ids.at(-1) ?? '', 99)).toEqual({ data: { id: 11 } });
});
