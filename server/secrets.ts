import { createHash, randomBytes, randomUUID, timingSafeEqual } from 'node:crypto';
import { link, mkdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { SignJWT } from 'jose';
import { z } from 'zod';
import type { Database } from './database/database';
import { sql } from './database/sql';
import type { Settings } from './settings';
import { StartError } from './startError';

/** The server's own keys, made at the first start and readable by its owner alone. */
export interface Secrets {
  tokenKey: Uint8Array;
  storageKey: Uint8Array;
  /** The public key that the application sends where nobody is signed in. It opens nothing by itself. */
  anonymousKey: string;
}

const key = z.string().regex(/^[\w-]{43}$/);
const storedKeys = z.object({ tokenKey: key, storageKey: key });
type StoredKeys = z.infer<typeof storedKeys>;

/**
 * The keys of a data folder, which have to be those that the database was used with. With others nobody's
 * session, second factor or address of a file would be good any more, and half of them with several servers.
 */
export async function loadSecrets(
  { dataDir, newKeys }: Pick<Settings, 'dataDir' | 'newKeys'>,
  db: Database,
): Promise<Secrets> {
  const file = join(dataDir, 'secrets.json');
  const isFirst = !(await markOf(db));
  const stored = (await readKeys(file)) ?? (await makeKeys(file, { isFirst, newKeys }));
  const mark = createHash('sha256').update(`${stored.tokenKey} ${stored.storageKey}`).digest('hex');
  await db.run(sql`
    insert into keys_in_use (mark) values (${mark})
    on conflict (single) do update set mark = excluded.mark where ${newKeys}`);
  if ((await markOf(db)) !== mark) throw wrongKeys(file);
  const tokenKey = Buffer.from(stored.tokenKey, 'base64url');
  return {
    tokenKey,
    storageKey: Buffer.from(stored.storageKey, 'base64url'),
    anonymousKey: await new SignJWT({ role: 'anon' })
      .setProtectedHeader({ alg: 'HS256', typ: 'JWT' })
      .setIssuer('quorvanelle')
      .sign(tokenKey),
  };
}

const wrongKeys = (file: string) =>
  new StartError(
    `${file} doesn't hold the keys that this database was used with. Servers that share a database share DATA_DIR, too. If the file was lost, restore it from a backup, or start once with NEW_KEYS=1: then everybody has to sign in again, those with a second factor by a recovery code.`,
  );

async function markOf(db: Database): Promise<string | undefined> {
  return (await db.maybe<{ mark: string }>(sql`select mark from keys_in_use`))?.mark;
}

/** Null where they are missing or damaged. */
async function readKeys(file: string): Promise<StoredKeys | null> {
  const text = await readFile(file, 'utf8').catch((error: NodeJS.ErrnoException) => {
    if (error.code === 'ENOENT') return '';
    throw error;
  });
  try {
    return storedKeys.parse(JSON.parse(text));
  } catch {
    return null;
  }
}

async function makeKeys(
  file: string,
  { isFirst, newKeys }: { isFirst: boolean; newKeys: boolean },
): Promise<StoredKeys> {
  if (newKeys) await rm(file, { force: true });
  if (newKeys || isFirst) {
    const fresh: StoredKeys = { tokenKey: newKey(), storageKey: newKey() };
    await writeWhole(file, JSON.stringify(fresh, null, 2));
  }
  return (await readKeys(file)) ?? Promise.reject(wrongKeys(file));
}

/** The file is there with all that it holds, or not at all. Of two servers starting together one writes, both read. */
export async function writeWhole(file: string, content: string): Promise<void> {
  const draft = `${file}.${randomUUID()}`;
  await mkdir(dirname(file), { recursive: true });
  try {
    await writeFile(draft, content, { mode: 0o600, flush: true });
    await link(draft, file).catch((error: NodeJS.ErrnoException) =>
      // Some file systems know no links.
      error.code === 'EEXIST' ? undefined : rename(draft, file),
    );
  } finally {
    await rm(draft, { force: true });
  }
}

function newKey(): string {
  return randomBytes(32).toString('base64url');
}

/** Takes as long wherever they differ, so that nobody finds a secret out sign by sign. */
export function isSameSecret(given: string, right: string): boolean {
  const [one, other] = [Buffer.from(given), Buffer.from(right)];
  return one.length === other.length && timingSafeEqual(one, other);
}
