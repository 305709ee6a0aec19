import { randomUUID } from 'node:crypto';
import { createWriteStream } from 'node:fs';
import { mkdir, rename, rm, statfs } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import type { ReadableStream as NodeStream } from 'node:stream/web';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import type { Services } from '../services';
import { refuseFull, requireRoom, type Space } from './quota';

export type Bucket = 'editor-assets' | 'avatars';

export interface StoredObject {
  mime_type: string;
  size: number;
  owner: string | null;
  workspace_id: string | null;
}

export interface NewObject extends Space {
  bucket: Bucket;
  path: string;
  mimeType: string;
  /** How long it will be, as far as the sender says. */
  announcedSize: number;
  body: ReadableStream | null;
}

export function fileOf({ settings }: Pick<Services, 'settings'>, bucket: string, path: string) {
  return join(settings.dataDir, 'storage', bucket, path);
}

export function draftsFolder({ settings }: Pick<Services, 'settings'>): string {
  return join(settings.dataDir, 'storage', 'drafts');
}

export function findObject(
  db: Database,
  bucket: Bucket,
  path: string,
): Promise<StoredObject | null> {
  return db.maybe(sql`
    select mime_type, size, owner, workspace_id from stored_objects where bucket = ${bucket} and path = ${path}`);
}

/** Receives an object beside its place and moves it there when it is whole. */
export async function storeObject(services: Services, object: NewObject): Promise<void> {
  const { db } = services;
  const { bucket, path, workspaceId, owner, mimeType } = object;
  if (await findObject(db, bucket, path)) refuseExisting();
  const room = await requireRoom(services, object, object.announcedSize);

  const draft = join(draftsFolder(services), randomUUID());
  await mkdir(dirname(draft), { recursive: true });
  try {
    const size = await receive(object.body, draft, room);
    await db.transaction(async (inside) => {
      // Others that began with the same room may have used it up.
      await inside.run(
        sql`select pg_advisory_xact_lock(hashtext(${`storage ${workspaceId ?? owner}`}))`,
      );
      await requireRoom({ db: inside, settings: services.settings }, object, size);
      const added = await inside.run(sql`
        insert into stored_objects (bucket, path, workspace_id, owner, mime_type, size)
        values (${bucket}, ${path}, ${workspaceId}, ${owner}, ${mimeType}, ${size})
        on conflict do nothing`);
      if (!added) refuseExisting();
      await inside.run(
        sql`delete from discarded_files where bucket = ${bucket} and path = ${path}`,
      );
      const place = fileOf(services, bucket, path);
      await mkdir(dirname(place), { recursive: true });
      await rename(draft, place);
    });
  } finally {
    await rm(draft, { force: true });
  }
}

/** Removes objects for good. Their files follow when this is committed. */
export async function removeObjects(
  db: Database,
  bucket: Bucket,
  paths: readonly string[],
): Promise<void> {
  await db.run(sql`delete from stored_objects where bucket = ${bucket} and path = any(${paths})`);
}

/** Reads all that comes, also what has no room: a browser hears an answer only once it has sent everything. */
async function receive(body: ReadableStream | null, file: string, room: number): Promise<number> {
  let size = 0;
  let nextLook = 0;
  let isDiskFull = false;
  await pipeline(
    body ? Readable.fromWeb(body as NodeStream) : Readable.from([]),
    async function* (chunks: AsyncIterable<Uint8Array>) {
      for await (const chunk of chunks) {
        if (size >= nextLook) {
          isDiskFull ||= await isAlmostFull(dirname(file));
          nextLook = size + LOOK_EVERY;
        }
        size += chunk.length;
        if (size <= room && !isDiskFull) yield chunk;
      }
    },
    createWriteStream(file, { flush: true }),
  );
  if (isDiskFull) refuse(507, 'El servidor se quedó sin lugar para guardar.');
  return size <= room ? size : refuseFull();
}

/** Files leave some room on the disk: without any, nobody could save a word, and the database wouldn't start. */
const KEPT_FREE = 512 * 1024 * 1024;
const LOOK_EVERY = 16 * 1024 * 1024;

async function isAlmostFull(folder: string): Promise<boolean> {
  const { bavail, bsize } = await statfs(folder);
  return bavail * bsize < KEPT_FREE;
}

function refuseExisting(): never {
  return refuse(409, 'Ya hay un archivo guardado ahí.');
}
