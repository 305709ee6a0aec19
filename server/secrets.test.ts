import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { OpenDatabase } from './database/database';
import { loadSecrets } from './secrets';
import { emptyDatabase } from './testing/server';

let root: string;
let db: OpenDatabase;
beforeAll(async () => {
  root = await mkdtemp(join(tmpdir(), 'quorvanelle-test-'));
  db = await emptyDatabase();
});
afterAll(async () => {
  await db.close();
  await rm(root, { recursive: true });
});

const load = async (folder: string, newKeys = false) => {
  const { anonymousKey } = await loadSecrets({ dataDir: join(root, folder), newKeys }, db);
  return anonymousKey;
};

test('a database is served with its own keys or not at all, until somebody gives them up', async () => {
  const [first, second] = await Promise.all([load('one'), load('one')]);
  expect(second).toBe(first);
  await expect(load('other')).rejects.toThrow('share DATA_DIR');

  const file = join(root, 'one', 'secrets.json');
  const kept = await readFile(file);
  await writeFile(file, '');
  await expect(load('one')).rejects.toThrow("doesn't hold the keys");
  await rm(file);
  await expect(load('one')).rejects.toThrow("doesn't hold the keys");
  await writeFile(file, kept);
  expect(await load('one')).toBe(first);

  await writeFile(file, '');
  const fresh = await load('one', true);
  expect(fresh).not.toBe(first);
  expect(await load('one')).toBe(fresh);
});
