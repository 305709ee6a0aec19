import { randomUUID } from 'node:crypto';
import { existsSync } from 'node:fs';
import { mkdir, mkdtemp, readdir, readFile, rm, utimes, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { Readable } from 'node:stream';
import { gzipSync } from 'node:zlib';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { openCluster } from '../database/cluster';
import type { Database, OpenDatabase } from '../database/database';
import { openEmbedded } from '../database/embedded';
import { embeddedFolder, openAsItIs } from '../database/open';
import { column, sql } from '../database/sql';
import { preparedDatabase } from '../testing/prepared';
import { inDraft, ROWS, removeAbandoned, tar } from './archive';
import { backUp } from './backUp';
import { restore } from './restore';
import { fill, linesOf } from './rows';

const FILE = 'storage/editor-assets/ana/foto.png';
const cluster = process.env.TEST_DATABASE_URL;
// Whole databases are written and read: a busy machine takes its time.
vi.setConfig({ testTimeout: 60_000, hookTimeout: 60_000 });

let root: string;
let dataDir: string;
let running: OpenDatabase;
let backup: string;
let saved: string[];

beforeAll(async () => {
  root = await mkdtemp(join(tmpdir(), 'quorvanelle-test-'));
  dataDir = join(root, 'data');
  await mkdir(join(dataDir, 'storage/editor-assets/ana'), { recursive: true });
  await writeFile(join(dataDir, FILE), 'foto');
  await writeFile(join(dataDir, 'secrets.json'), 'keys');
  // An upload that is under way.
  await mkdir(join(dataDir, 'storage/drafts'));
  await writeFile(join(dataDir, 'storage/drafts/half'), 'fo');
  running = await openEmbedded(embeddedFolder(dataDir), await preparedDatabase());
  await write(running);
  backup = join(root, 'backup');
  await backUp({ databaseUrl: null, dataDir }, backup);
  saved = await stateOf(running);
  await running.run(sql`update documents set name = 'Más tarde'`);
});
afterAll(async () => {
  await running.close();
  await rm(root, { recursive: true });
});

async function write(db: Database): Promise<void> {
  const { id: owner } = await db.one<{ id: string }>(sql`
    insert into users (email, confirmed_at) values ('ana@example.com', now()) returning id`);
  const { id } = await db.one<{ id: string }>(sql`
    insert into workspaces (name) values ('Ñandú') returning id`);
  await db.run(sql`
    insert into workspace_members (workspace_id, user_id, role) values (${id}, ${owner}, 'owner')`);
  const add = (name: string, parent: number | null) =>
    db.one<{ id: number }>(sql`
      insert into documents (workspace_id, name, content, parent_document_id)
      values (${id}, ${name}, ${'dos\nlíneas\u2028y "otra" \\u0041 😀'}, ${parent}) returning id`);
  const [first, last, deleted] = [await add('a', null), await add('b', null), await add('c', null)];
  // Whatever comes first names what comes later.
  await db.run(sql`update documents set parent_document_id = ${last.id} where id = ${first.id}`);
  await db.run(sql`delete from documents where id = ${deleted.id}`);
  await db.run(sql`
    insert into canvases (workspace_id, name, content) values (${id}, 'Pizarra', ${'{"a":\n1}'}::json)`);
  // As boards kept it once: the database stores it, and can't read it.
  await db.run(sql`
    insert into canvases (workspace_id, name, content)
    values (${id}, 'De un PDF', ${'{"a": "b\\u0000 \\ud83d \\ud83d\\ude42 \\\\u0000"}'}::json)`);
  await db.run(sql`
    insert into coedited_states (workspace_id, entity_type, entity_id, state)
    values (${id}, 'document', ${first.id}, ${Buffer.from([0, 10, 255])})`);
}

const stateOf = (db: Database): Promise<string[]> =>
  db.transaction(async (inside) => {
    const lines: string[] = [];
    for await (const line of linesOf(inside)) lines.push(line);
    return lines;
  });

test('a running server is backed up and comes back in another place', async () => {
  const other = { databaseUrl: null, dataDir: join(root, 'other') };
  await restore(other, backup);
  const db = await openAsItIs(other);
  expect(await stateOf(db)).toEqual(saved);
  const { found } = await db.one<{ found: number }>(sql`
    select count(*) as found from documents
    where words @@ words_like(workspace_id, 'LINEAS')`);
  expect(found).toBe(2);
  await expect(db.run(sql`update documents set parent_document_id = 77`)).rejects.toThrow(
    'foreign',
  );
  await db.close();
  expect(await readFile(join(other.dataDir, FILE), 'utf8')).toBe('foto');
  expect(await readFile(join(other.dataDir, 'secrets.json'), 'utf8')).toBe('keys');
  expect(await readdir(join(other.dataDir, 'storage'))).toEqual(['editor-assets']);
});

test('so does a backup that was made when boards kept what the database refuses', async () => {
  const db = await openEmbedded(null);
  const earlier = saved.map((line) => line.replace('De un PDF', 'De un\\u0000 PDF'));
  await fill(db, Readable.from(earlier));
  expect(await stateOf(db)).toEqual(saved);
  await db.close();
});

test('what an ended backup left is removed, and never what another one works in', async () => {
  const settings = { databaseUrl: null, dataDir: join(root, 'left') };
  const [gone, file] = [join(settings.dataDir, '.backup-a1b2c3'), join(root, 'ended.part')];
  await mkdir(settings.dataDir);
  const old = new Date(Date.now() - 3_600_000);
  await inDraft(settings.dataDir, async (draft) => {
    await mkdir(gone);
    await writeFile(join(gone, 'unfinished-file'), file);
    await writeFile(file, 'half');
    for (const folder of [gone, dirname(draft)]) await utimes(folder, old, old);
    await removeAbandoned({ ...settings, databaseUrl: 'postgres://shared' });
    expect(existsSync(gone)).toBe(true);
    await removeAbandoned(settings);
    expect([gone, file, draft].map(existsSync)).toEqual([false, false, true]);
  });
  expect(await readdir(settings.dataDir)).toEqual([]);
});

test('nothing is restored over a server that runs, nor out of something else', async () => {
  const settings = { databaseUrl: null, dataDir };
  await expect(restore(settings, backup)).rejects.toThrow('Another server is using');
  await expect(restore(settings, join(dataDir, FILE))).rejects.toThrow();
  expect((await stateOf(running)).join()).toContain('Más tarde');
});

test('one that is damaged in its middle says so', async () => {
  const folder = join(root, 'damaged');
  await mkdir(folder);
  const rows = Array.from({ length: 20_000 }, () => `workspaces {"id":"${randomUUID()}"}`);
  const packed = gzipSync([saved[0], ...rows].join('\n'));
  packed.fill(0xff, 200_000, 200_040);
  await writeFile(join(folder, ROWS), packed);
  await tar('-cf', join(root, 'bad'), '-C', folder, '.');
  const settings = { databaseUrl: null, dataDir: join(root, 'untouched') };
  await expect(restore(settings, join(root, 'bad'))).rejects.toThrow('The backup is damaged');
});

test.skipIf(!cluster)(
  'an installation moves to an empty PostgreSQL database, and back',
  async () => {
    const server = await openCluster(cluster ?? '');
    const name = `test_move_${Date.now()}`;
    await server.run(sql`create database ${column(name)}`);
    const databaseUrl = Object.assign(new URL(cluster ?? ''), { pathname: `/${name}` }).href;
    const moved = { databaseUrl, dataDir: join(root, 'moved') };
    await restore(moved, backup);
    const db = await openAsItIs(moved);
    expect(await stateOf(db)).toEqual(saved);
    await db.close();
    await expect(restore(moved, backup)).rejects.toThrow("isn't empty");
    await backUp(moved, join(root, 'again'));
    const back = { databaseUrl: null, dataDir: moved.dataDir };
    await restore(back, join(root, 'again'));
    const again = await openAsItIs(back);
    expect(await stateOf(again)).toEqual(saved);
    await again.close();
    await server.run(sql`drop database ${column(name)} with (force)`);
    await server.close();
  },
);
