import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import { countAttempt, forgiveAttempt, type Subject } from './attempts';
import { passwordMatches } from './passwords';
import type { Account } from './sessions';

export async function hasPassword(db: Database, userId: string): Promise<boolean> {
  const found = await db.maybe(
    sql`select 1 from users where id = ${userId} and password_hash is not null`,
  );
  return found !== null;
}

/** Asks a signed-in person for the password again, before something that a borrowed laptop must not do. */
export async function confirmPassword(
  db: Database,
  { id }: Pick<Account, 'id'>,
  password: string,
): Promise<void> {
  const subject: Subject = ['passwordAgain', id];
  await countAttempt(db, subject);
  const { password_hash } = await db.one<{ password_hash: string | null }>(
    sql`select password_hash from users where id = ${id}`,
  );
  if (!(await passwordMatches(password, password_hash))) refuse(403, 'Contraseña incorrecta.');
  await forgiveAttempt(db, subject);
}
