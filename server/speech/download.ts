import { createHash } from 'node:crypto';
import { constants, createReadStream } from 'node:fs';
import { mkdir, open, rename, rm, stat } from 'node:fs/promises';
import { dirname } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';

export interface Wanted {
  address: string;
  /** SHA-256 of the whole file. */
  sum: string;
  file: string;
}

export interface DownloadOptions {
  onProgress?(done: number, total: number): void;
  signal?: AbortSignal;
  /** Milliseconds before the second attempt; each further one waits twice as long. */
  pause?: number;
}

/** The published file isn't the one that was meant. */
export class WrongFile extends Error {}

const ATTEMPTS_WITHOUT_A_BYTE = 5;

/**
 * Fetches a file into its place, where it only appears when it is whole and right. A download that broke off
 * goes on where it ended, also after a restart. Two processes that fetch the same write the same bytes.
 */
export async function download(wanted: Wanted, options: DownloadOptions = {}): Promise<void> {
  await mkdir(dirname(wanted.file), { recursive: true });
  await fetchWhole(wanted, options);
  if (await takeIfRight(wanted)) return;
  await fetchWhole(wanted, options);
  if (!(await takeIfRight(wanted))) throw new WrongFile(wanted.address);
}

const partOf = ({ file }: Wanted) => `${file}.part`;

async function fetchWhole(wanted: Wanted, options: DownloadOptions): Promise<void> {
  const { pause = 1000, signal } = options;
  for (let failures = 0; ; failures += 1) {
    const before = await sizeOf(partOf(wanted));
    try {
      return await fetchRest(wanted, before, options);
    } catch (error) {
      signal?.throwIfAborted();
      if ((await sizeOf(partOf(wanted))) > before) failures = 0;
      if (failures >= ATTEMPTS_WITHOUT_A_BYTE - 1 || isOfDisk(error)) throw error;
    }
    await wait(pause * 2 ** failures, undefined, signal && { signal });
  }
}

async function fetchRest(
  wanted: Wanted,
  have: number,
  { onProgress, signal }: DownloadOptions,
): Promise<void> {
  const response = await fetch(wanted.address, {
    headers: have > 0 ? { range: `bytes=${have}-` } : {},
    ...(signal ? { signal } : {}),
  });
  // There is nothing after what we have.
  if (response.status === 416) return;
  if (!response.ok || !response.body) throw new Error(`${wanted.address}: ${response.status}`);
  // Not everybody can send a rest.
  let done = response.status === 206 ? have : 0;
  const total = done + Number(response.headers.get('content-length') ?? Number.NaN);

  const part = await open(partOf(wanted), constants.O_WRONLY | constants.O_CREAT);
  try {
    for await (const block of response.body) {
      await part.write(block, 0, block.length, done);
      done += block.length;
      onProgress?.(done, total);
    }
  } finally {
    await part.close();
  }
  if (done < total) throw new Error(`${wanted.address} broke off at ${done} of ${total}`);
}

/** A wrong file goes at once: the next attempt must not go on with it. */
async function takeIfRight(wanted: Wanted): Promise<boolean> {
  const part = partOf(wanted);
  const hash = createHash('sha256');
  try {
    for await (const block of createReadStream(part)) hash.update(block);
  } catch {
    // Another process was quicker.
    return (await sizeOf(wanted.file)) > 0;
  }
  const isRight = hash.digest('hex') === wanted.sum;
  await (isRight ? rename(part, wanted.file) : rm(part, { force: true }));
  return isRight;
}

export const sizeOf = (file: string): Promise<number> =>
  stat(file).then(
    ({ size }) => size,
    () => 0,
  );

export const isOfDisk = (error: unknown): boolean =>
  ['ENOSPC', 'EDQUOT', 'EROFS', 'EACCES'].includes((error as { code?: string }).code ?? '');
