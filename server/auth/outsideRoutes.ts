import { Hono } from 'hono';
import { z } from 'zod';
import { refuse } from '../refusal';
import type { Services } from '../services';
import { countAttempt } from './attempts';
import { callerAddress } from './callerAddress';
import { bearerOf, identify } from './identify';
import { parse, read } from './input';
import {
  askAuthorization,
  authorizationFor,
  decide,
  decisionUrl,
  grantsOf,
  isKnownClient,
  isOwnRedirect,
  isSafeRedirect,
  redeemAuthorization,
  registerClient,
  revokeGrant,
} from './outsideClients';
import { renewSession } from './sessions';

/** How outside programs ask to work in a person's name (OAuth 2.1), and how the person decides. */
export function outsideClientRoutes(services: Services): Hono {
  const { db, settings } = services;
  const routes = new Hono();

  routes.post('/oauth/clients/register', async (context) => {
    await countAttempt(db, ['registrationFromAddress', callerAddress(context.req.raw)]);
    const asked = await read(context, registration);
    const { id, created_at } = await registerClient(db, asked.client_name, asked.redirect_uris);
    const client = {
      client_id: id,
      client_id_issued_at: Math.floor(Date.parse(created_at) / 1000),
      client_name: asked.client_name ?? undefined,
      redirect_uris: asked.redirect_uris,
      grant_types: ['authorization_code', 'refresh_token'],
      response_types: ['code'],
      token_endpoint_auth_method: 'none',
    };
    return Response.json(client, { status: 201 });
  });

  routes.get('/oauth/authorize', async ({ req, redirect }) => {
    const { client_id, redirect_uri } = parse(asker, req.query());
    if (!(await isKnownClient(db, client_id))) {
      return redirect(`${settings.publicUrl}/oauth/consent?olvidada=1`);
    }
    if (!(await isOwnRedirect(db, client_id, redirect_uri))) {
      return refuse(400, 'La aplicación que pide acceso no está registrada con esa dirección.');
    }
    const { success, data } = authorizationRequest.safeParse(req.query());
    // Anybody may register any address: without a person's decision no browser is sent there.
    if (!success) return refuse(400, 'La aplicación pidió el acceso de una forma que no vale.');
    await countAttempt(db, ['authorizationFromAddress', callerAddress(req.raw)]);
    const id = await askAuthorization(db, {
      clientId: client_id,
      redirectUri: redirect_uri,
      codeChallenge: data.code_challenge,
      scope: data.scope,
      state: data.state,
    });
    return redirect(`${settings.publicUrl}/oauth/consent?authorization_id=${id}`);
  });

  routes.get('/oauth/authorizations/:id', async ({ req }) => {
    const person = await identify(services, bearerOf(req.raw));
    const asked = await authorizationFor(db, person, req.param('id'));
    if (asked.approved !== null)
      return Response.json({ redirect_url: decisionUrl(services, asked) });
    return Response.json({
      authorization_id: asked.id,
      redirect_uri: asked.redirect_uri,
      client: { id: asked.client_id, name: asked.client_name ?? '' },
      user: { id: person.id, email: person.email },
      scope: asked.scope,
    });
  });

  routes.post('/oauth/authorizations/:id/consent', async (context) => {
    const person = await identify(services, bearerOf(context.req.raw));
    const { action } = await read(context, z.object({ action: z.enum(['approve', 'deny']) }));
    const redirect_url = await db.transaction((inside) =>
      decide(services, inside, person, context.req.param('id'), action === 'approve'),
    );
    return Response.json({ redirect_url });
  });

  routes.post('/oauth/token', async ({ req }) => {
    const { success, data: grant } = tokenRequest.safeParse(await req.parseBody());
    if (!success) return refuse(400, 'invalid_request');
    // Told so, a program registers anew; after any other answer it would ask with its old id for ever.
    if (!(await isKnownClient(db, grant.client_id))) return refuse(401, 'invalid_client');
    const granted =
      grant.grant_type === 'refresh_token'
        ? await renewed(services, grant)
        : await db.transaction((inside) =>
            redeemAuthorization(services, inside, {
              code: grant.code,
              clientId: grant.client_id,
              redirectUri: grant.redirect_uri,
              codeVerifier: grant.code_verifier,
            }),
          );
    if (!granted) return refuse(400, 'invalid_grant');
    const tokens = {
      access_token: granted.session.jwt,
      token_type: 'bearer',
      expires_in: settings.accessTokenSeconds,
      refresh_token: granted.session.refresh_token,
      scope: granted.scope,
    };
    return Response.json(tokens, { headers: { 'cache-control': 'no-store' } });
  });

  routes.get('/user/oauth/grants', async ({ req }) => {
    const { id } = await identify(services, bearerOf(req.raw));
    const grants = await grantsOf(db, id);
    return Response.json(
      grants.map(({ client_id, name, scope, granted_at }) => ({
        client: { id: client_id, name: name ?? '' },
        scopes: scope.split(' ').filter(Boolean),
        granted_at,
      })),
    );
  });

  routes.delete('/user/oauth/grants', async ({ req, body }) => {
    const { id } = await identify(services, bearerOf(req.raw));
    await db.transaction((inside) => revokeGrant(inside, id, req.query('client_id') ?? ''));
    return body(null, 204);
  });
  return routes;
}

async function renewed(services: Services, grant: { refresh_token: string; client_id: string }) {
  const session = await renewSession(services, grant.refresh_token, grant.client_id);
  return session && { session, scope: undefined };
}

const registration = z.object({
  client_name: z.string().trim().min(1).max(200).nullish().default(null),
  redirect_uris: z.array(z.string().max(2000).refine(isSafeRedirect)).min(1).max(20),
});

const asker = z.object({ client_id: z.string(), redirect_uri: z.string() });

const authorizationRequest = z.object({
  response_type: z.literal('code'),
  code_challenge: z.string().length(43),
  code_challenge_method: z.literal('S256'),
  scope: z.string().max(500).default(''),
  state: z.string().max(2000).optional(),
});

const tokenRequest = z.discriminatedUnion('grant_type', [
  z.object({
    grant_type: z.literal('authorization_code'),
    code: z.string(),
    client_id: z.uuid(),
    redirect_uri: z.string(),
    code_verifier: z.string(),
  }),
  z.object({
    grant_type: z.literal('refresh_token'),
    refresh_token: z.string(),
    client_id: z.uuid(),
  }),
]);
