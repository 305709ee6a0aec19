import { readdir, stat, statfs } from 'node:fs/promises';
import { join } from 'node:path';
import { refuse } from './refusal';
import { StartError } from './startError';

/** The files of a folder and of those in it, by their whole paths. */
export async function filesIn(folder: string): Promise<string[]> {
  const found = await readdir(folder, { recursive: true, withFileTypes: true }).catch(() => []);
  return found.filter((entry) => entry.isFile()).map((entry) => join(entry.parentPath, entry.name));
}

/** Refuses to begin what can't have room: a full disk lets nobody save anything. */
export async function requireDiskRoom(
  folder: string,
  { what, files }: { what: string; files: readonly string[] },
): Promise<void> {
  let needed = 0;
  // Some may be gone by now.
  for (const file of files) needed += (await stat(file).catch(() => null))?.size ?? 0;
  const { bavail, bsize } = await statfs(folder);
  const free = bavail * bsize;
  if (needed <= free) return;
  const [most, least] = [needed, free].map((size) => `${Math.ceil(size / 2 ** 20)} MB`);
  throw new StartError(`${what} needs ${most}, and the disk of ${folder} has ${least} left.`);
}

/** Bytes that stay free: on a full disk the database ends, and with it the server. */
const KEPT_FREE = 200 * 1024 * 1024;

/** Refuses what somebody brings where the disk is nearly full, whatever room their workspace has. */
export async function requireDiskLeft(folder: string, asked: number): Promise<void> {
  const { bavail, bsize } = await statfs(folder);
  if (bavail * bsize - asked >= KEPT_FREE) return;
  console.error(`[disk] ${folder} is nearly full: nothing long is taken any more.`);
  refuse(507, 'El servidor se quedó sin lugar para guardar.');
}
