import { fsyncSync } from 'node:fs';
import { mkdir, rm } from 'node:fs/promises';
import { connect, createServer } from 'node:net';
import { join, relative } from 'node:path';
import type { PGlite } from '@electric-sql/pglite';
import { NodeFS } from '@electric-sql/pglite/nodefs';
import { StartError } from '../startError';

type Options = Parameters<NodeFS['init']>[1];

/** A folder whose files are on the disk when PostgreSQL has asked for that, and not only on their way. */
export class SyncedFolder extends NodeFS {
  override async init(pglite: PGlite, options: Options) {
    const { emscriptenOpts } = await super.init(pglite, options);
    const preRun = [...(emscriptenOpts.preRun ?? []), (module: { NODEFS: object }) => sync(module)];
    return { emscriptenOpts: { ...emscriptenOpts, preRun } };
  }
}

function sync({ NODEFS }: { NODEFS: object }): void {
  const { stream_ops } = NODEFS as { stream_ops: Record<string, unknown> };
  stream_ops.fsync = ({ nfd }: { nfd?: number }) => {
    if (nfd !== undefined) fsyncSync(nfd);
    return 0;
  };
}

/**
 * Keeps every other process out of a folder until the returned function is called. A socket beside it answers
 * as long as this process lives, however that ends; the number of a process could by then be another one's.
 */
export async function claimFolder(folder: string): Promise<() => Promise<void>> {
  await mkdir(folder, { recursive: true });
  const address = addressFor(folder);
  if (await isAnswered(address)) {
    throw new StartError(`Another server is using ${folder}: stop it, or set another DATA_DIR.`);
  }
  await rm(address, { force: true });
  const claim = createServer((visitor) => visitor.destroy());
  await new Promise<void>((resolve, reject) => {
    claim.once('error', reject).listen(address, resolve).unref();
  });
  return () => new Promise((resolve) => claim.close(() => resolve()));
}

/** Beside the folder. Sockets have short addresses only: the one from here is often the shorter one. */
function addressFor(folder: string): string {
  if (process.platform === 'win32') return join('\\\\?\\pipe', folder);
  const whole = `${folder}.in-use`;
  const fromHere = relative('', whole);
  return fromHere.length < whole.length ? fromHere : whole;
}

function isAnswered(address: string): Promise<boolean> {
  return new Promise((resolve) => {
    const visit = connect(address, () => {
      visit.destroy();
      resolve(true);
    });
    visit.once('error', () => resolve(false));
  });
}
