import { randomBytes } from 'node:crypto';
import { mkdir, readFile, writeFile } from 'node:fs/promises';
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
  // 'wx' fails when the file is there: of two servers starting together one writes, both read.
  await writeFile(file, JSON.stringify(fresh, null, 2), { mode: 0o600, flag: 'wx' }).catch(
    (error: NodeJS.ErrnoException) => {
      if (error.code !== 'EEXIST') throw error;
    },
  );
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

function newKey(): string {
  return randomBytes(32).toString('base64url');
}
