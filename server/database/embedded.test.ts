import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { preparedDatabase } from '../testing/prepared';
import type { OpenDatabase } from './database';
import { openEmbedded } from './embedded';
import { json, sql } from './sql';
import { tidy } from './tidying';

let folder: string;
let db: OpenDatabase;
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'quorvanelle-test-'));
  db = await openEmbedded(join(folder, 'database'), await preparedDatabase());
  await db.script('create table lines (id int primary key, text text)');
});
afterAll(async () => {
  await db.close();
  await rm(folder, { recursive: true, force: true });
});

const one = async () => (await db.one<{ one: number }>(sql`select 1 as one`)).one;

test('a folder has one server, until that lets go of it', async () => {
  const again = () => openEmbedded(join(folder, 'database'));
  await expect(again()).rejects.toThrow('Another server is using');
  await db.close();
  db = await again();
  expect(await one()).toBe(1);
});

test.each([
  ['a value', sql`select ${'['.repeat(20_000)}::jsonb`],
  ['a text that looks like blocks', sql`select plain_beginning(${'[{"a":'.repeat(9000)}, 10)`],
])('JSON too deep for the stack is refused and harms nobody: %s', async (_, query) => {
  await expect(db.run(query)).rejects.toMatchObject({ code: '54001' });
  expect(await one()).toBe(1);
});

test('whoever would wait for their own transaction is told so', async () => {
  const wrong = db.transaction(() => one());
  await expect(wrong).rejects.toThrow('Inside of a transaction');
  expect(await one()).toBe(1);
});

test('a record keeps all that can be stored of it', async () => {
  const given = { 'a\0': ['\\u0000 \\', 'cut \ud83d', '🙂 "\n'] };
  const { kept } = await db.one<{ kept: object }>(sql`select ${json(given)} as kept`);
  expect(kept).toEqual({ a: ['\\u0000 \\', 'cut \ufffd', '🙂 "\n'] });
});

test('an error tells nothing of the values', async () => {
  const secret = json({ password: 'Secreta123' });
  const error = await db.run(sql`select ${secret} / 0`).catch((failed) => failed);
  expect(error.query).toContain('select $1');
  expect(JSON.stringify([error, error.message])).not.toContain('Secreta123');
});

test('the place of replaced rows is used again', async () => {
  await db.run(sql`insert into lines values (1, '')`);
  const size = async () => {
    for (let time = 0; time < 300; time++) {
      // What can be compressed would take no room.
      const noise = Array.from({ length: 2000 }, () => Math.random().toString(36)).join('');
      await db.run(sql`update lines set text = ${noise} where id = 1`);
    }
    // The counts of what changed are otherwise up to a second old.
    await db.run(sql`select pg_stat_force_next_flush()`);
    await tidy(db);
    return (await db.one<{ size: number }>(sql`select pg_total_relation_size('lines') as size`))
      .size;
  };
  const first = await size();
  expect(await size()).toBeLessThan(first * 1.3);
});
