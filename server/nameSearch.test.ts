import { afterAll, beforeAll, expect, test } from 'vitest';
import type { OpenDatabase } from './database/database';
import { sql } from './database/sql';
import { isNamedIn, nameHolds } from './nameSearch';
import { emptyDatabase } from './testing/server';

let db: OpenDatabase;
beforeAll(async () => {
  db = await emptyDatabase();
});
afterAll(() => db.close());

test('accented capitals are found on a server whose locale knows none', async () => {
  const text = sql`('Lo pidió ÁNGELES MUÑOZ' collate "C")`;
  const found = await db.one(sql`
    select ${nameHolds(text, 'ángeles muñ')} as name, ${isNamedIn(text, 'Muñoz')} as named,
      words_of(${text}) = words_of('lo pidio angeles munoz') as words`);
  expect(found).toEqual({ name: true, named: true, words: true });
});

test('what is searched is filled again where a dump is restored, which knows no schema by itself', async () => {
  await db.transaction(async (inside) => {
    await inside.run(sql`set local search_path = ''`);
    await inside.run(sql`select public.words_in(gen_random_uuid(), 'Acta')`);
  });
});
