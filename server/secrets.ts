import { randomBytes, randomUUID } from 'node:crypto';
import { existsSync } from 'node:fs';
import { link, mkdir, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { SignJWT } from 'jose';

/** The server's own keys, made at the first start and readable by its owner alone. */
export interface Secrets {
  tokenKey: Uint8Array;
  storageKey: Uint8Array;
  /** The public key that the application sends where nobody is signed in. It opens nothing by itself. */
  anonymousKey: string;
}

export async function loadSecrets(dataDir: string): Promise<Secrets> {
  await mkdir(dataDir, { recursive: true });
  const file = join(dataDir, 'secrets.json');
  const fresh = { tokenKey: newKey(), storageKey: newKey() };
  if (!existsSync(file)) await writeWhole(file, JSON.stringify(fresh, null, 2));
  const stored = JSON.parse(await readFile(file, 'utf8')) as typeof fresh;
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

/** The file is there with all that it holds, or not at all. Of two servers starting together one writes, both read. */
async function writeWhole(file: string, content: string): Promise<void> {
  const draft = `${file}.${randomUUID()}`;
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
