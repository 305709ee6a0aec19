import { readdir, stat, statfs } from 'node:fs/promises';
import { join } from 'node:path';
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
