import { z } from 'zod';
import { attemptOn, countAttempt } from '../auth/attempts';
import { emailInput, passwordInput } from '../auth/input';
import { confirmAddress, issueMailToken, redeemMailToken } from '../auth/mailTokens';
import { hashPassword, passwordMatches } from '../auth/passwords';
import { type Account, openHandover } from '../auth/sessions';
import type { Database } from '../database/database';
import { json, sql } from '../database/sql';
import { publicFunction, topLevel } from '../frame';
import { confirmationMail, mailLanguage } from '../mail/letters';
import { sendNow } from '../mail/mailer';
import { refuse } from '../refusal';
import { isUuid } from '../rights';
import type { Services } from '../services';

const app = z.string().nullish();

const newPassword = passwordInput
  .min(8, 'La contraseña tiene que tener al menos 8 caracteres')
  .regex(/[a-z]/, 'La contraseña tiene que tener minúsculas')
  .regex(/[A-Z]/, 'La contraseña tiene que tener mayúsculas')
  .regex(/[0-9]/, 'La contraseña tiene que tener números');

export const authSignup = publicFunction({
  name: 'auth-signup',
  transaction: false,
  input: z.object({
    email: emailInput,
    password: newPassword,
    name: z.string().trim().min(1).max(200, 'Ese nombre es demasiado largo'),
    terminos_version: z.string().max(50).nullish(),
    origen: z
      .record(z.string(), z.unknown())
      .refine((origin) => JSON.stringify(origin).length < 20_000)
      .nullish(),
    app,
  }),
  async run({ services, request, input }) {
    const { email, name } = input;
    await countAttempt(services.db, ...attemptOn('mail', email, request));
    const passwordHash = await hashForSignUp(services.db, email, input.password);
    const { account, token } = await services.db.transaction(async (db) => {
      const account = await createAccount(db, email, passwordHash);
      const [firstName, ...lastNames] = name.split(/\s+/);
      await db.run(sql`
        insert into profiles (user_id, full_name, first_name, last_name)
        values (${account.id}, ${name}, ${firstName}, ${lastNames.join(' ')})
        on conflict (user_id) do update
          set full_name = excluded.full_name, first_name = excluded.first_name, last_name = excluded.last_name`);
      if (input.terminos_version) {
        await db.run(sql`
          insert into consents (user_id, document, version, origin)
          values (${account.id}, 'terminos', ${input.terminos_version}, 'signup')`);
      }
      if (input.origen) {
        await db.run(sql`
          insert into acquisitions (user_id, payload) values (${account.id}, ${json(input.origen)})
          on conflict do nothing`);
      }
      return { account, token: await issueMailToken(db, account.id, 'confirm', passwordHash) };
    });
    await sendConfirmation(services, request, account, token, input.app);
    return topLevel({
      message: 'Te mandamos un mail para confirmar tu cuenta.',
      user_id: account.id,
    });
  },
});

export const authSignupCallback = publicFunction({
  name: 'auth-signup-callback',
  input: z.object({ email: emailInput, confirmation_token: z.string().min(10).max(200) }),
  async run({ db, services, input }) {
    const account = await redeemMailToken(db, 'confirm', input.confirmation_token.trim());
    if (account?.email !== input.email) {
      return refuse(403, 'Este link ya se usó o venció. Pedí uno nuevo.');
    }
    await confirmAddress(db, account.id, account.password_hash);
    const { jwt, refresh_token } = await openHandover(services, db, account);
    return topLevel({ message: 'Tu email quedó confirmado.', jwt, refresh_token });
  },
});

/** The page that signed up asks this until the mail has been answered, on whatever device. */
export const estadoDelAlta = publicFunction({
  name: 'estado-del-alta',
  transaction: false,
  input: z.object({ user_id: z.string() }),
  async run({ db, input }) {
    const confirmed =
      isUuid(input.user_id) &&
      (await db.maybe(
        sql`select 1 from users where id = ${input.user_id} and confirmed_at is not null`,
      ));
    return topLevel({ confirmado: Boolean(confirmed) });
  },
});

export const resendConfirmationEmail = publicFunction({
  name: 'resend-confirmation-email',
  transaction: false,
  input: z.object({ email: emailInput, app }),
  async run({ db, services, request, input }) {
    await countAttempt(db, ...attemptOn('mail', input.email, request));
    const account = await db.maybe<Account & { password_hash: string | null }>(sql`
      select id, email, password_hash from users
      where email = ${input.email} and confirmed_at is null`);
    // Whoever asks learns nothing about who has an account.
    if (account) {
      const token = await issueMailToken(db, account.id, 'confirm', account.password_hash);
      await sendConfirmation(services, request, account, token, input.app);
    }
    return topLevel({});
  },
});

/** Somebody who signs up again with the same password repeats the same sign-up. */
async function hashForSignUp(db: Database, email: string, password: string): Promise<string> {
  const before = await db.maybe<{ password_hash: string }>(sql`
    select password_hash from users
    where email = ${email} and confirmed_at is null and password_hash is not null`);
  const isSame = before && (await passwordMatches(password, before.password_hash));
  return isSame ? before.password_hash : hashPassword(password);
}

/**
 * Until an address is confirmed anybody may sign up with it, and each password waits in its own letter. The account
 * itself keeps one only as long as all of them agree: a letter that is asked for later can't tell whose it would be.
 */
async function createAccount(db: Database, email: string, passwordHash: string): Promise<Account> {
  const account = await db.maybe<Account>(sql`
    insert into users (email, password_hash) values (${email}, ${passwordHash})
    on conflict (email) do update set
        password_hash = case when users.password_hash = excluded.password_hash then users.password_hash end
      where users.confirmed_at is null
    returning id, email`);
  return (
    account ?? refuse(409, 'Ya hay una cuenta con ese email. Entrá con ella.', 'already_registered')
  );
}

async function sendConfirmation(
  services: Services,
  request: Request,
  { email }: Account,
  token: string,
  startedIn: string | null | undefined,
): Promise<void> {
  const link = new URL(`${services.settings.publicUrl}/confirm-email`);
  link.searchParams.set('token', token);
  link.searchParams.set('email', email);
  if (startedIn === 'escritorio') link.searchParams.set('app', startedIn);
  // Nobody has chosen a language before the first sign-in; the browser's is the one the pages have, too.
  const language = mailLanguage(request.headers.get('accept-language'));
  await sendNow(services, confirmationMail(email, language, link.href));
}
