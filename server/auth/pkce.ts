import { createHash } from 'node:crypto';

/** What a code's later holder must be able to explain: the digest of a text that it keeps to itself. */
export function challengeOf(verifier: string): string {
  return createHash('sha256').update(verifier).digest('base64url');
}
