import { randomBytes } from 'node:crypto';
import { Secret, TOTP } from 'otpauth';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { refuse } from '../refusal';
import type { Services } from '../services';
import { hashOf, newToken } from './oneTime';
import { seal, unseal } from './sealing';
import { type Account, openSession, type SignedIn } from './sessions';

const SEAL = 'second factor';
const RECOVERY_CODES = 10;
const RECOVERY_ALPHABET = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';

/** Lets somebody in who has shown the first factor, or hands out the ticket for the second. */
export async function enter(
  services: Services,
  db: Database,
  account: Account,
): Promise<SignedIn | { mfa_required: true; ticket: string }> {
  const factor = await db.maybe(sql`
    select 1 from factors where user_id = ${account.id} and confirmed_at is not null`);
  if (!factor) return openSession(services, db, account);
  const ticket = newToken();
  await db.run(sql`delete from sign_in_tickets where expires_at < now()`);
  await db.run(sql`
    insert into sign_in_tickets (ticket_hash, user_id) values (${hashOf(ticket)}, ${account.id})`);
  return { mfa_required: true, ticket };
}

/** Begins to set a factor up; nothing asks for it before a first code has proved that it works. */
export async function enrolFactor(
  services: Services,
  db: Database,
  account: Account,
): Promise<{ id: string; address: string; secret: string }> {
  const authenticator = authenticatorOf(new Secret({ size: 20 }), account.email);
  const secret = authenticator.secret.base32;
  const factor = await db.maybe<{ id: string }>(sql`
    insert into factors (user_id, sealed_secret)
    values (${account.id}, ${seal(services.secrets, SEAL, secret)})
    on conflict (user_id) do update
      set id = excluded.id, sealed_secret = excluded.sealed_secret, created_at = now()
      where factors.confirmed_at is null
    returning id`);
  if (!factor) return refuse(409, 'La verificación en dos pasos ya está activa.');
  return { id: factor.id, address: authenticator.toString(), secret };
}

/** Whether an authenticator shows this code now. Each code counts once. */
export async function acceptTotp(
  services: Services,
  db: Database,
  userId: string,
  code: string,
): Promise<boolean> {
  const factor = await db.maybe<{ id: string; sealed_secret: string }>(sql`
    select id, sealed_secret from factors where user_id = ${userId}`);
  if (!factor) return false;
  const secret = readSecret(services, factor.sealed_secret);
  if (!secret) return false;
  const authenticator = authenticatorOf(secret);
  // One step to either side: clocks differ, and typing takes a while.
  const drift = authenticator.validate({ token: code, window: 1 });
  if (drift === null) return false;
  const step = authenticator.counter() + drift;
  return (
    (await db.run(sql`
      update factors set last_step = ${step} where id = ${factor.id} and last_step < ${step}`)) > 0
  );
}

/** Null where it was sealed with keys that the server has lost: then only a recovery code helps. */
function readSecret({ secrets }: Services, sealed: string): Secret | null {
  try {
    return Secret.fromBase32(unseal(secrets, SEAL, sealed));
  } catch {
    return null;
  }
}

/** Whether this is the person's second factor: a code of the authenticator, or an unused recovery code. */
export async function acceptCode(
  services: Services,
  db: Database,
  userId: string,
  typed: string,
): Promise<boolean> {
  const code = plain(typed);
  if (/^\d{6}$/.test(code)) return acceptTotp(services, db, userId, code);
  return (
    (await db.run(sql`
      delete from recovery_codes where user_id = ${userId} and code_hash = ${hashOf(code)}`)) > 0
  );
}

/** New recovery codes in place of all earlier ones. This is the only time that anybody sees them. */
export async function renewRecoveryCodes(db: Database, userId: string): Promise<string[]> {
  const codes = Array.from({ length: RECOVERY_CODES }, newRecoveryCode);
  await db.run(sql`delete from recovery_codes where user_id = ${userId}`);
  for (const code of codes) {
    await db.run(sql`
      insert into recovery_codes (user_id, code_hash) values (${userId}, ${hashOf(plain(code))})`);
  }
  return codes;
}

function authenticatorOf(secret: Secret, label = ''): TOTP {
  return new TOTP({ issuer: 'Quorvanelle', label, secret });
}

/** Sixteen signs that are hard to mistake for one another, in groups of four. */
function newRecoveryCode(): string {
  const signs = [...randomBytes(16)].map((byte) => RECOVERY_ALPHABET[byte % 32]).join('');
  return signs.replace(/(.{4})(?=.)/g, '$1-');
}

function plain(code: string): string {
  return code.toUpperCase().replace(/[^A-Z0-9]/g, '');
}
