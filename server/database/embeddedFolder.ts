import { constants, fsyncSync } from 'node:fs';
import { copyFile, cp, mkdir, mkdtemp, readdir, rm, symlink } from 'node:fs/promises';
import { connect, createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { basename, dirname, join } from 'node:path';
import { text } from 'node:stream/consumers';
import { setTimeout as wait } from 'node:timers/promises';
import type { PGlite } from '@electric-sql/pglite';
import { NodeFS } from '@electric-sql/pglite/nodefs';
import { filesIn, requireDiskRoom } from '../diskRoom';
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

/** Refuses what is left of a database, as a half restored backup: PostgreSQL would begin a new one over it. */
export async function refuseRemains(folder: string): Promise<void> {
  const files = await readdir(folder);
  if (files.length === 0 || files.includes('PG_VERSION')) return;
  throw new StartError(
    `${folder} holds part of a database only (it has no PG_VERSION): restore it whole, or empty it to begin anew.`,
  );
}

/** Where a process that uses a folder answers. */
export const claimOn = (folder: string) => `${folder}.in-use`;
const copyOf = (folder: string) => `${folder}.copy`;
const DONE = 'done';

/**
 * Keeps every other process out of a folder until the returned function is called. A socket beside it answers
 * as long as this process lives, however that ends; the number of a process could by then be another one's.
 * Whoever says a word there gets a copy of the folder, made while `still` lets nobody write.
 */
export async function claimFolder(
  folder: string,
  still?: (copy: () => Promise<void>) => Promise<void>,
): Promise<() => Promise<void>> {
  await mkdir(folder, { recursive: true });
  const place = claimOn(folder);
  const claim = createServer((visitor) => {
    visitor.on('error', () => {});
    if (!still) return visitor.destroy();
    visitor.once('data', () => {
      still(() => copyFolder(folder)).then(
        () => visitor.end(DONE),
        (error) => visitor.end(error instanceof Error ? error.message : String(error)),
      );
    });
  });
  await oneAtATime(`${place}.lock`, () =>
    nearby(place, async (address) => {
      if (await isAnswered(address)) {
        throw new StartError(
          `Another server is using ${folder}: stop it, or set another DATA_DIR.`,
        );
      }
      await rm(place, { force: true });
      await new Promise<void>((resolve, reject) => {
        claim.once('error', reject).listen(address, resolve).unref();
      });
    }),
  );
  return async () => {
    await new Promise((resolve) => claim.close(resolve));
    await rm(place, { force: true });
  };
}

/** Two servers that start together would each take the other one's fresh socket for a dead one. */
async function oneAtATime(lock: string, work: () => Promise<void>): Promise<void> {
  const since = Date.now();
  while (!(await isMade(lock))) {
    // Left behind by a process that ended in the middle.
    if (Date.now() - since > 5000) await rm(lock, { recursive: true, force: true });
    await wait(20);
  }
  try {
    await work();
  } finally {
    await rm(lock, { recursive: true, force: true });
  }
}

const isMade = (folder: string): Promise<boolean> =>
  mkdir(folder).then(
    () => true,
    (error: NodeJS.ErrnoException) => {
      if (error.code === 'EEXIST') return false;
      throw error;
    },
  );

/** The address of a socket has room for some hundred signs. Through a short link every place is near. */
async function nearby(place: string, work: (address: string) => Promise<void>): Promise<void> {
  if (process.platform === 'win32') return work(join('\\\\?\\pipe', place));
  if (Buffer.byteLength(place) < 100) return work(place);
  const shortcut = await mkdtemp(join(tmpdir(), 'qv-'));
  try {
    await symlink(dirname(place), join(shortcut, 'to'));
    await work(join(shortcut, 'to', basename(place)));
  } finally {
    await rm(shortcut, { recursive: true, force: true });
  }
}

/** Another backup may still be reading the last copy. */
async function copyFolder(folder: string): Promise<void> {
  const copy = copyOf(folder);
  const leave = await claimFolder(copy);
  try {
    await rm(copy, { recursive: true });
    await mkdir(copy);
    if (!(await isCloned(join(folder, 'PG_VERSION'), join(copy, 'PG_VERSION')))) {
      const files = await filesIn(folder);
      await requireDiskRoom(dirname(folder), { what: 'A copy of the database', files });
    }
    await cp(folder, copy, { recursive: true, mode: constants.COPYFILE_FICLONE });
  } catch (error) {
    await rm(copy, { recursive: true, force: true });
    throw error;
  } finally {
    await leave();
  }
}

/** Some disks keep two files with the same content in the room of one. */
const isCloned = (file: string, copy: string): Promise<boolean> =>
  copyFile(file, copy, constants.COPYFILE_FICLONE_FORCE).then(
    () => true,
    () => false,
  );

/** A copy of a folder that another process uses, made by that one. Null where nobody does. */
export async function requestCopy(folder: string): Promise<string | null> {
  let answer: string | null = null;
  await nearby(claimOn(folder), async (address) => {
    if (!(await isAnswered(address))) return;
    const visit = connect(address);
    visit.write(DONE);
    answer = await text(visit);
  });
  if (answer === null) return null;
  if (answer !== DONE) throw new StartError(`The database couldn't be copied: ${answer}`);
  return copyOf(folder);
}

/** Whether another process of this machine claims a folder. */
export async function isInUse(folder: string): Promise<boolean> {
  let is = true;
  await nearby(claimOn(folder), async (address) => {
    is = await isAnswered(address);
  });
  return is;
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
