import { z } from 'zod';
import { readAccessToken } from '../auth/accessTokens';
import { countAttempt, forgiveAttempt, type Subject } from '../auth/attempts';
import { callerAddress } from '../auth/callerAddress';
import { emailInput, passwordInput } from '../auth/input';
import { passwordMatches } from '../auth/passwords';
import {
  type Account,
  openSession,
  renewSession,
  revokeSession,
  takeHandover,
} from '../auth/sessions';
import { sql } from '../database/sql';
import { publicFunction, topLevel } from '../frame';
import { refuse } from '../refusal';
import { workspacesOf } from './workspaces';

export const authLogin = publicFunction({
  name: 'auth-login',
  transaction: false,
  input: z.object({ email: emailInput, password: passwordInput }),
  async run({ db, services, request, input }) {
    const subjects: Subject[] = [
      ['passwordOfAccount', input.email],
      ['passwordFromAddress', callerAddress(request)],
    ];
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
    return topLevel({
      ...(await db.transaction((inside) => openSession(services, inside, account))),
    });
  },
});

/** Takes a session that a mailed link or an outside provider opened, and opens the application's own. */
export const authOauthCallback = publicFunction({
  name: 'auth-oauth-callback',
  input: z.object({ access_token: z.string() }),
  async run({ db, services, input }) {
    const token = await readAccessToken(services, input.access_token);
    const account = await takeHandover(db, token);
    const session = await openSession(services, db, account);
    return topLevel({ ...session, workspaces: await workspacesOf(db, account.id) });
  },
});

/** The request also carries the expired access token as its bearer: only the refresh token counts. */
export const authRefresh = publicFunction({
  name: 'auth-refresh',
  transaction: false,
  input: z.object({ refresh_token: z.string() }),
  async run({ services, input }) {
    const { jwt, refresh_token } = await renewSession(services, input.refresh_token);
    return topLevel({ jwt, refresh_token });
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
