import { expect, test } from 'vitest';
import { sql } from '../database/sql';
import { emptyDatabase } from '../testing/server';
import { FILED_TABLES } from './contents';

test('every kind of item that can lie in a document moves and is deleted with its folder', async () => {
  const db = await emptyDatabase();
  // Where people placed what others share with them isn't an item of its own.
  const rows = await db.many<{ name: string }>(sql`
    select distinct conrelid::regclass::text as name from pg_constraint
    where contype = 'f' and confrelid = 'documents'::regclass and confdeltype = 'n'
      and exists (select from pg_attribute where attrelid = conrelid and attname = 'id')`);
  await db.close();
  expect(rows.map(({ name }) => name).sort()).toEqual(['documents', ...FILED_TABLES].sort());
});
