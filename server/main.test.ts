import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdir, mkdtemp, rm, stat } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';

test('nobody else on the machine gets at what people write', { timeout: 60_000 }, async () => {
  const folder = await mkdtemp(join(tmpdir(), 'quorvanelle-main-'));
  const dataDir = join(folder, 'data');
  await mkdir(join(dataDir, 'storage'), { recursive: true, mode: 0o755 });
  const main = new URL('main.ts', import.meta.url).pathname;
  const server = spawn(process.execPath, ['--import', 'tsx', main], {
    env: { ...process.env, PORT: '0', DATA_DIR: dataDir, DATABASE_URL: '' },
  });
  onTestFinished(async () => {
    server.kill('SIGTERM');
    await once(server, 'exit');
    await rm(folder, { recursive: true });
  });
  await once(server.stdout, 'data');
  for (const name of ['database', 'storage', 'secrets.json']) {
    expect({ name, others: (await stat(join(dataDir, name))).mode & 0o077 }).toEqual({
      name,
      others: 0,
    });
  }
});
