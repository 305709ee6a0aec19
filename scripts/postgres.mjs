import { spawnSync } from 'node:child_process';
import { existsSync, mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import { clearAtEnd } from './ending.mjs';

/** Starts a throw-away PostgreSQL cluster where one is installed; answers its address and how to end it, or null. */
export async function startPostgres() {
  const bin = findBin();
  const asRoot = process.getuid?.() === 0;
  // PostgreSQL refuses to run as root; its packages bring a user of their own.
  if (!bin || (asRoot && spawnSync('id', ['postgres']).status !== 0)) return null;
  const run = (command, ...args) => {
    const line = [join(bin, command), ...args];
    const { status, stderr } = asRoot
      ? spawnSync('runuser', ['-u', 'postgres', '--', ...line], { encoding: 'utf8', cwd: '/' })
      : spawnSync(line[0], line.slice(1), { encoding: 'utf8' });
    if (status !== 0) throw new Error(`${command} failed: ${stderr}`);
  };

  const folder = mkdtempSync(join(tmpdir(), 'quorvanelle-postgres-'));
  if (asRoot) spawnSync('chown', ['postgres', folder]);
  const port = await freePort();
  const data = join(folder, 'data');
  run(
    'initdb',
    '-D',
    data,
    '-U',
    'postgres',
    '--auth=trust',
    '-E',
    'UTF8',
    '--locale=C.UTF-8',
    '-N',
  );
  const options = `-p ${port} -k ${folder} -c listen_addresses=127.0.0.1 -c fsync=off -c max_connections=200`;
  run('pg_ctl', '-D', data, '-o', options, '-l', join(folder, 'log'), '-w', 'start');
  return {
    address: `postgres://postgres@127.0.0.1:${port}/postgres`,
    stop: clearAtEnd(() => {
      run('pg_ctl', '-D', data, '-m', 'immediate', 'stop');
      rmSync(folder, { recursive: true, force: true });
    }),
  };
}

function findBin() {
  const debian = '/usr/lib/postgresql';
  const versions = existsSync(debian)
    ? readdirSync(debian).map((name) => join(debian, name, 'bin'))
    : [];
  return [...versions, ...(process.env.PATH ?? '').split(delimiter)].find((folder) =>
    existsSync(join(folder, 'initdb')),
  );
}

function freePort() {
  return new Promise((resolve, reject) => {
    const server = createServer().once('error', reject);
    server.listen(0, '127.0.0.1', () => {
      const { port } = server.address();
      server.close(() => resolve(port));
    });
  });
}
