import { z } from 'zod';
import { readAccessToken } from '../auth/accessTokens';
import { attemptOn, countAttempt, forgiveAttempt } from '../auth/attempts';
import { emailInput, passwordInput } from '../auth/input';
import { issueMailToken } from '../auth/mailTokens';
import { passwordMatches } from '../auth/passwords';
import { returnAddress } from '../auth/returnAddress';
import { enter } from '../auth/secondFactor';
import { type Account, renewSession, revokeSession, takeHandover } from '../auth/sessions';
import { sql } from '../database/sql';
import { publicFunction, topLevel } from '../frame';
import { mailLanguage, signInLinkMail } from '../mail/letters';
import { sendNow } from '../mail/mailer';
import { refuse } from '../refusal';
import { workspacesOf } from './workspaces';

export const authLogin = publicFunction({
  name: 'auth-login',
  transaction: false,
  input: z.object({ email: emailInput, password: passwordInput }),
  async run({ db, services, request, input }) {
    const subjects = attemptOn('password', input.email, request);
    await countAttempt(db, ...subjects);
    const account = await db.maybe<
      Account & { password_hash: string | null; confirmed_at: string | null }
    >(sql`select id, email, password_hash, confirmed_at from users where email = ${input.email}`);
    const matches = await passwordMatches(input.password, account?.password_hash ?? null);
    if (!account || !matches) return refuse(403, 'El email o la contraseña no coinciden.');
    await forgiveAttempt(db, ...subjects);
    if (!account.confirmed_at) {
      return refuse(403, 'Falta confirmar tu email. Buscá el mail que te mandamos.');
    }
    const entered = await db.transaction((inside) => enter(services, inside, account));
    return topLevel({ ...entered });
  },
});

export const sendMagicLink = publicFunction({
  name: 'send-magic-link',
  transaction: false,
  input: z.object({ email: emailInput, redirect_to: z.string().optional() }),
  async run({ db, services, request, input }) {
    const link = returnAddress(services.settings, input.redirect_to);
    await countAttempt(db, ...attemptOn('mail', input.email, request));
    const account = await db.maybe<Account & { language: string | null }>(sql`
      select id, email, language_of(id) as language from users
      where email = ${input.email}`);
    // Whoever asks learns nothing about who has an account.
    if (account) {
      link.searchParams.set('token_hash', await issueMailToken(db, account.id, 'enter'));
      link.searchParams.set('type', 'magiclink');
      const language = mailLanguage(account.language ?? request.headers.get('accept-language'));
      await sendNow(services, signInLinkMail(account.email, language, link.href));
    }
    return topLevel({});
  },
});

/** Takes a session that a mailed link or an outside provider opened, and opens the application's own. */
export const authOauthCallback = publicFunction({
  name: 'auth-oauth-callback',
  input: z.object({ access_token: z.string() }),
  async run({ db, services, input }) {
    const token = await readAccessToken(services, input.access_token);
    const account = await takeHandover(db, token);
    const entered = await enter(services, db, account);
    if ('mfa_required' in entered) return topLevel({ ...entered });
    return topLevel({ ...entered, workspaces: await workspacesOf(db, account.id) });
  },
});

/** The request also carries the expired access token as its bearer: only the refresh token counts. */
export const authRefresh = publicFunction({
  name: 'auth-refresh',
  transaction: false,
  input: z.object({ refresh_token: z.string() }),
  async run({ services, input }) {
    const renewed = await renewSession(services, input.refresh_token);
    if (!renewed) return refuse(401, 'La sesión terminó. Volvé a entrar.');
    return topLevel({ jwt: renewed.jwt, refresh_token: renewed.refresh_token });
  },
});

/** Ends the session of a token, which may have expired or belong to a deleted account. */
export const authLogout = publicFunction({
  name: 'auth-logout',
  input: z.object({ token: z.string() }),
  async run({ db, services, input }) {
    const { sessionId } = await readAccessToken(services, input.token, { evenExpired: true });
    await revokeSession(db, sessionId);
    return topLevel({});
  },
});
