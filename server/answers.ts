import type { Database } from './database/database';
import { type SqlText, sql } from './database/sql';
import { ANSWER } from './limits';
import { refuse } from './refusal';

/** `sizes` selects how many bytes each row would bring as "size", which the database knows without reading the texts. */
export async function fitsAnswer(db: Database, sizes: SqlText): Promise<boolean> {
  const { size } = await db.one<{ size: number }>(sql`
    select coalesce(sum(size), 0) as size from (${sizes}) as answered`);
  return size <= ANSWER;
}

/** Refuses a list whose texts are too much for one answer. */
export async function requireAnswerable(db: Database, sizes: SqlText): Promise<void> {
  if (!(await fitsAnswer(db, sizes))) {
    refuse(413, 'Es demasiado para una sola respuesta. Pedí menos a la vez.');
  }
}
