import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { openCluster } from './cluster';
import type { OpenDatabase } from './database';
import { sql } from './sql';

const address = process.env.TEST_DATABASE_URL;
let db: OpenDatabase;
beforeAll(async () => {
  if (address) db = await openCluster(address, 500);
});
afterAll(() => db?.close());

const isAlive = async () => (await db.one<{ one: number }>(sql`select 1 as one`)).one === 1;

test.skipIf(!address)(
  'a connection lost in the middle of a transaction harms nobody else',
  async () => {
    const cut = db.transaction(async (inside) => {
      const { pid } = await inside.one<{ pid: number }>(sql`select pg_backend_pid() as pid`);
      await db.run(sql`select pg_terminate_backend(${pid})`);
      await new Promise((resolve) => setTimeout(resolve, 100));
      await inside.run(sql`select 1`);
    });
    await expect(cut).rejects.toMatchObject({ isAnswer: false });
    expect(await isAlive()).toBe(true);
  },
);

test.skipIf(!address)('nobody waits for ever on a server that hangs', async () => {
  const slow = sql`select pg_sleep(5)`;
  await expect(db.run(slow)).rejects.toMatchObject({ isAnswer: false });
  await expect(db.transaction((inside) => inside.run(slow))).rejects.toThrow('timeout');
  expect(await isAlive()).toBe(true);
});

test.skipIf(!address)(
  'a day without a zone is one of UTC, wherever the machine stands',
  async () => {
    const name = (await db.one<{ name: string }>(sql`select current_database() as name`)).name;
    await db.script(`alter database "${name}" set timezone to 'America/Lima'`);
    const later = await openCluster(address ?? '');
    const { zone } = await later.one<{ zone: string }>(
      sql`select current_setting('timezone') as zone`,
    );
    await later.close();
    await db.script(`alter database "${name}" reset timezone`);
    expect(zone).toBe('UTC');
  },
);

test.skipIf(!address)('a closed database can be dropped, and nothing is lost by that', async () => {
  const warned = vi.spyOn(console, 'warn');
  const own = new URL(address ?? '');
  own.pathname = '/dropped';
  await db.script('create database dropped');
  const other = await openCluster(own.href);
  await Promise.all(Array.from({ length: 10 }, () => other.run(sql`select pg_sleep(0.05)`)));
  await other.close();
  await db.script('drop database dropped with (force)');
  expect(warned).not.toHaveBeenCalled();
});

test.skipIf(!address)(
  'a query that comes often is answered also once its table has changed',
  async () => {
    await db.script('create table changing (id int); insert into changing values (1)');
    const all = sql`select * from changing where id = ${1}`;
    for (let time = 0; time < 10; time++) expect(await db.many(all)).toEqual([{ id: 1 }]);
    await db.script('alter table changing add column name text');
    expect(await db.many(all)).toEqual([{ id: 1, name: null }]);

    for (let time = 0; time < 10; time++) await db.many(all);
    await db.script('alter table changing drop column name');
    const inside = db.transaction((within) => within.many(all));
    await expect(inside).rejects.toMatchObject({ gaveWay: true });
    expect(await db.transaction((within) => within.many(all))).toEqual([{ id: 1 }]);
    await db.script('drop table changing');
  },
);
