import { type Context, Hono } from 'hono';
import { z } from 'zod';
import { Refusal, refusalReply, refuse } from '../refusal';
import type { Services } from '../services';
import { bearerOf, identify } from './identify';
import { parse, read } from './input';
import { confirmAddress, redeemMailToken } from './mailTokens';
import { outsideClientRoutes } from './outsideRoutes';
import { accountOf, redeemSignInCode, returnFromProvider, startAtProvider } from './providerSignIn';
import { identityFromToken, providerNamed } from './providers';
import { openHandover, renewSession, revokeOtherSessions, revokeSession } from './sessions';
import { sessionRecord, userRecord } from './userRecord';

/** The addresses that the client library itself calls, answered in its own shapes. */
export function authRoutes(services: Services): Hono {
  const { db } = services;
  const routes = new Hono();
  routes.onError(libraryError);

  routes.get('/authorize', async ({ req, redirect }) => {
    const asked = parse(startOfSignIn, req.query());
    return redirect(
      await startAtProvider(services, {
        provider: asked.provider,
        redirectTo: asked.redirect_to,
        codeChallenge: asked.code_challenge,
      }),
    );
  });

  routes.get('/callback', async ({ req, redirect }) =>
    redirect(await returnFromProvider(services, req.query())),
  );

  routes.post('/verify', async (context) => {
    const { token_hash } = await read(context, z.object({ token_hash: z.string() }));
    return db.transaction(async (inside) => {
      const account = await redeemMailToken(inside, 'enter', token_hash);
      if (!account) return refuse(403, 'Email link is invalid or has expired', 'otp_expired');
      await confirmAddress(inside, account.id, null);
      return sessionRecord(services, inside, await openHandover(services, inside, account));
    });
  });

  routes.post('/token', (context) => {
    const grant = grants.get(context.req.query('grant_type') ?? '');
    return grant?.(services, context) ?? refuse(400, 'Ese ingreso no existe.', 'validation_failed');
  });

  routes.get('/user', async ({ req }) => {
    const { id } = await identify(services, bearerOf(req.raw), anySignIn);
    return Response.json(await userRecord(db, id));
  });

  routes.post('/logout', async ({ req, body }) => {
    const person = await identify(services, bearerOf(req.raw), anySignIn);
    const scope = req.query('scope') ?? 'global';
    if (scope !== 'local') await revokeOtherSessions(db, person);
    if (scope !== 'others') await revokeSession(db, person.sessionId);
    return body(null, 204);
  });
  routes.route('/', outsideClientRoutes(services));
  return routes;
}

const anySignIn = ['app', 'handover'] as const;

const startOfSignIn = z.object({
  provider: z.string(),
  redirect_to: z.string().optional(),
  code_challenge: z.string().length(43),
  code_challenge_method: z.string().regex(/^s256$/i),
});

const grants = new Map<string, (services: Services, context: Context) => Promise<Response>>(
  Object.entries({
    async pkce(services: Services, context: Context) {
      const shape = z.object({ auth_code: z.string(), code_verifier: z.string() });
      const { auth_code, code_verifier } = await read(context, shape);
      return services.db.transaction(async (db) => {
        const account = await redeemSignInCode(db, auth_code, code_verifier);
        if (!account) return refuse(403, 'El ingreso ya se usó o venció.', 'flow_state_expired');
        return sessionRecord(services, db, await openHandover(services, db, account));
      });
    },

    async id_token(services: Services, context: Context) {
      const shape = z.object({ provider: z.string(), id_token: z.string(), nonce: z.string() });
      const { provider: name, id_token, nonce } = await read(context, shape);
      const provider = providerNamed(services.settings, name);
      if (!provider)
        return refuse(400, 'Este servidor no ofrece ese ingreso.', 'provider_disabled');
      const identity = await identityFromToken(provider, id_token, nonce);
      return services.db.transaction(async (db) => {
        const account = await accountOf(db, provider, identity);
        return sessionRecord(services, db, await openHandover(services, db, account));
      });
    },

    async refresh_token(services: Services, context: Context) {
      const { refresh_token } = await read(context, z.object({ refresh_token: z.string() }));
      const renewed = await renewSession(services, refresh_token);
      if (!renewed) return refuse(400, 'Invalid Refresh Token', 'refresh_token_not_found');
      return sessionRecord(services, services.db, renewed);
    },
  }),
);

/** The library looks for the code under a name of its own. */
function libraryError(error: unknown): Response {
  if (!(error instanceof Refusal)) return refusalReply(error, 'auth');
  const { status, message, code, fields } = error;
  return refusalReply(new Refusal(status, message, code, { ...fields, error_code: code }), 'auth');
}
