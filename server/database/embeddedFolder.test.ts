import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { claimFolder, refuseRemains } from './embeddedFolder';

let root: string;
beforeAll(async () => {
  root = await mkdtemp(join(tmpdir(), 'quorvanelle-test-'));
});
afterAll(() => rm(root, { recursive: true }));

test('of many servers that start together one gets the folder', async () => {
  const folder = join(root, 'database');
  for (let round = 0; round < 10; round++) {
    const claims = await Promise.allSettled(Array.from({ length: 8 }, () => claimFolder(folder)));
    const leaving = claims.flatMap((claim) => (claim.status === 'fulfilled' ? [claim.value] : []));
    expect(leaving).toHaveLength(1);
    await leaving[0]?.();
  }
});

test('folders are told apart however long their names are', async () => {
  const long = join(root, 'x'.repeat(120));
  const leave = await claimFolder(join(long, 'a'));
  await (await claimFolder(join(long, 'b')))();
  await expect(claimFolder(join(long, 'a'))).rejects.toThrow('Another server is using');
  await leave();
});

test('what is left of a database is not taken for a new one', async () => {
  const folder = join(root, 'remains');
  await mkdir(join(folder, 'base'), { recursive: true });
  await expect(refuseRemains(folder)).rejects.toThrow('no PG_VERSION');
  await writeFile(join(folder, 'PG_VERSION'), '17');
  await refuseRemains(folder);
});
