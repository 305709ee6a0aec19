import { createCipheriv, createDecipheriv, hkdfSync, randomBytes } from 'node:crypto';
import type { Secrets } from '../secrets';

const IV_LENGTH = 12;
const TAG_LENGTH = 16;

/** Text that only this server can read again, and only for the same use. */
export function seal(secrets: Secrets, use: string, text: string): string {
  const iv = randomBytes(IV_LENGTH);
  const cipher = createCipheriv('aes-256-gcm', keyFor(secrets, use), iv);
  const sealed = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()]);
  return Buffer.concat([iv, cipher.getAuthTag(), sealed]).toString('base64url');
}

/** Throws when the text was not sealed here or has been changed. */
export function unseal(secrets: Secrets, use: string, sealed: string): string {
  const bytes = Buffer.from(sealed, 'base64url');
  const decipher = createDecipheriv(
    'aes-256-gcm',
    keyFor(secrets, use),
    bytes.subarray(0, IV_LENGTH),
    { authTagLength: TAG_LENGTH },
  );
  decipher.setAuthTag(bytes.subarray(IV_LENGTH, IV_LENGTH + TAG_LENGTH));
  const text = decipher.update(bytes.subarray(IV_LENGTH + TAG_LENGTH));
  return Buffer.concat([text, decipher.final()]).toString('utf8');
}

function keyFor(secrets: Secrets, use: string): Buffer {
  return Buffer.from(hkdfSync('sha256', secrets.tokenKey, '', `quorvanelle ${use}`, 32));
}
