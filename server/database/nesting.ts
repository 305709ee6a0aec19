import { QueryError } from './database';

/** No text of ours comes near it, and the embedded database's stack ends at some ten thousand. */
const DEEPEST = 1000;

/**
 * A PostgreSQL server refuses JSON that nests too deep for its stack. The embedded one can't see the end of its
 * stack coming and would break, so that JSON, also one in a text that is read as such, never gets there.
 */
export function refuseDeepNesting(values: readonly unknown[]): void {
  for (const value of values) {
    if (typeof value === 'string' && /^\s*[[{]/.test(value) && isDeep(value)) {
      throw new QueryError('JSON nests too deep', '54001');
    }
  }
}

function isDeep(text: string): boolean {
  let depth = 0;
  let isQuoted = false;
  for (let at = 0; at < text.length; at++) {
    const sign = text[at];
    if (sign === '"') isQuoted = !isQuoted;
    else if (isQuoted) at += sign === '\\' ? 1 : 0;
    else if (sign === ']' || sign === '}') depth--;
    else if ((sign === '[' || sign === '{') && ++depth > DEEPEST) return true;
  }
  return false;
}
