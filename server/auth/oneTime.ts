import { createHash, randomBytes } from 'node:crypto';

/** A secret that only its holder knows; the database keeps its `hashOf`. */
export function newToken(): string {
  return randomBytes(32).toString('base64url');
}

export function hashOf(token: string): string {
  return createHash('sha256').update(token).digest('base64url');
}
