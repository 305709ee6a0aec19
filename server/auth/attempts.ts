import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import { callerAddress } from './callerAddress';
import { hashOf } from './oneTime';

/** How often something may be tried (and fail) within so many minutes. */
const limits = {
  password: { most: 10, minutes: 15 },
  passwordFromAddress: { most: 100, minutes: 15 },
  passwordOfAccount: { most: 500, minutes: 15 },
  passwordAgain: { most: 10, minutes: 15 },
  codeOfAccount: { most: 15, minutes: 15 },
  mail: { most: 10, minutes: 60 },
  mailFromAddress: { most: 100, minutes: 60 },
  mailToAccount: { most: 100, minutes: 60 },
  /** Letters of one person to another, of which the server only is the messenger. */
  mailToAcquaintance: { most: 10, minutes: 60 },
  mailFromAccount: { most: 200, minutes: 60 },
  /** To addresses of which nobody knows whether they want any. */
  mailToStrangers: { most: 10, minutes: 24 * 60 },
  mailToStranger: { most: 3, minutes: 24 * 60 },
  /** What a person's pages show of a gift. */
  newsToAcquaintance: { most: 10, minutes: 60 },
  /** That there are more gifts than were told. */
  moreToAcquaintance: { most: 1, minutes: 60 },
  /** Whether an address has an account, as whoever shares with it is told. */
  accountLookup: { most: 200, minutes: 60 },
  /** A chat is linked by six figures. */
  chatCode: { most: 10, minutes: 15 },
  /** Each is read whole before it counts. */
  calendarSubscription: { most: 20, minutes: 60 },
  /** All of an account at once. */
  accountExport: { most: 1, minutes: 15 },
  registrationFromAddress: { most: 500, minutes: 60 },
  authorizationFromAddress: { most: 500, minutes: 60 },
  openingFromAddress: { most: 500, minutes: 60 },
} as const;

export type Limit = keyof typeof limits;
export type Subject = readonly [limit: Limit, who: string];

/**
 * What an attempt from outside counts for: few from one address on one account, and many more on the account from
 * everywhere, so that a stranger who fails on purpose keeps no one else out.
 */
export function attemptOn(what: 'password' | 'mail', email: string, request: Request): Subject[] {
  const address = callerAddress(request);
  return [
    // First, so that a flood of made-up accounts leaves nothing else behind.
    [`${what}FromAddress`, address],
    [what, `${email} ${address}`],
    [what === 'mail' ? 'mailToAccount' : 'passwordOfAccount', email],
  ];
}

/**
 * Counts an attempt before it is made, so that many at once don't slip through, and refuses it beyond
 * the limit. Needs a database outside of any transaction: a refusal would take the count back.
 */
export async function countAttempt(db: Database, ...subjects: Subject[]): Promise<void> {
  await db.run(sql`delete from attempts where forgotten_at < now()`);
  for (const [limit, who] of subjects) {
    const { most, minutes } = limits[limit];
    const { made } = await db.one<{ made: number }>(sql`
      insert into attempts (subject_hash, made, forgotten_at)
      values (${subjectHash(limit, who)}, 1, now() + make_interval(mins => ${minutes}))
      on conflict (subject_hash) do update set made = attempts.made + 1
      returning made`);
    if (made > most) {
      refuse(429, 'Fueron demasiados intentos. Esperá unos minutos y probá de nuevo.');
    }
  }
}

/** An attempt that succeeded doesn't count. */
export async function forgiveAttempt(db: Database, ...subjects: Subject[]): Promise<void> {
  for (const [limit, who] of subjects) {
    await db.run(sql`
      update attempts set made = made - 1 where subject_hash = ${subjectHash(limit, who)}`);
  }
}

function subjectHash(limit: string, who: string): string {
  return hashOf(`${limit}:${who}`);
}
