import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';

/**
 * A server that ends when it is asked for "/end", without a word of farewell. The next one can't start yet, as
 * where its database is still coming up.
 */
const SERVER = `
  import { existsSync, rmSync, writeFileSync } from 'node:fs';
  import { createServer } from 'node:http';
  const notYet = new URL('not-yet', import.meta.url);
  if (existsSync(notYet)) {
    rmSync(notYet);
    process.exit(1);
  }
  const server = createServer((request, response) => {
    if (request.url === '/end') {
      writeFileSync(notYet, '');
      process.send({ begun: 1, what: 'get-meetings of ana' });
      setTimeout(() => process.kill(process.pid, 'SIGKILL'), 100);
    } else response.end(String(process.pid));
  });
  process.on('SIGTERM', () => server.close(() => process.exit(0)));
  server.listen(Number(process.argv[2]), () => process.send({ started: true }));
`;

async function freePort(): Promise<number> {
  const server = createServer().listen(0);
  await once(server, 'listening');
  const address = server.address();
  server.close();
  return typeof address === 'object' ? (address?.port ?? 0) : 0;
}

test('a server that ended is started until it is up again, and one that is told to end ends', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'quorvanelle-watch-'));
  const [port, file] = [await freePort(), join(folder, 'server.mjs')];
  const start = join(folder, 'start.mjs');
  await writeFile(file, SERVER);
  await writeFile(
    start,
    `import { watch } from '${new URL('../scripts/watch.mjs', import.meta.url)}';
    watch(${JSON.stringify(file)}, ['${port}']);`,
  );
  const watcher = spawn(process.execPath, [start]);
  let log = '';
  watcher.stderr.on('data', (text) => {
    log += text;
  });
  const ask = async (path: string) =>
    (await fetch(`http://localhost:${port}${path}`, { headers: { connection: 'close' } })).text();
  const answer = () => vi.waitFor(() => ask('/'), { timeout: 15_000, interval: 50 });
  const first = await answer();
  await ask('/end').catch(() => {});
  expect(await answer()).not.toBe(first);
  expect(log).toContain('SIGKILL');
  expect(log).toContain('get-meetings of ana');

  watcher.kill('SIGTERM');
  expect(await once(watcher, 'exit')).toEqual([0, null]);
  await expect(ask('/')).rejects.toThrow();
  await rm(folder, { recursive: true });
});
