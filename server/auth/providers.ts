import { createHash } from 'node:crypto';
import { createRemoteJWKSet, type JWTVerifyGetKey, jwtVerify } from 'jose';
import { z } from 'zod';
import { refuse } from '../refusal';
import type { Settings } from '../settings';

export interface Provider {
  name: string;
  issuer: string;
  clientId: string;
  /** Absent where people can only bring an identity token, not start from a page. */
  clientSecret: string | null;
}

/** Who somebody is at a provider, as its signed token says. */
export type Identity = z.infer<typeof identityClaims>;

const TIMEOUT = 10_000;

const identityClaims = z.object({
  sub: z.string().min(1),
  email: z.string().toLowerCase().optional(),
  // One provider writes the truth as a text.
  email_verified: z.union([z.boolean(), z.stringbool()]).optional(),
  nonce: z.string().optional(),
  name: z.string().optional(),
  given_name: z.string().optional(),
  family_name: z.string().optional(),
});

const configuration = z.object({
  issuer: z.string(),
  authorization_endpoint: z.url(),
  token_endpoint: z.url(),
  jwks_uri: z.url(),
});

/** A provider as the settings describe it, or null when this server has no account there. */
export function providerNamed(settings: Settings, name: string): Provider | null {
  const { googleIssuer, googleClientId, googleClientSecret, appleIssuer, phoneAppId } = settings;
  if (name === 'google' && googleClientId) {
    return {
      name,
      issuer: googleIssuer,
      clientId: googleClientId,
      clientSecret: googleClientSecret,
    };
  }
  if (name === 'apple') {
    return { name, issuer: appleIssuer, clientId: phoneAppId, clientSecret: null };
  }
  return null;
}

export async function authorizationUrl(
  provider: Provider,
  request: { redirectUri: string; state: string; nonce: string; codeChallenge: string },
): Promise<string> {
  const { endpoints } = await discover(provider.issuer);
  const url = new URL(endpoints.authorization_endpoint);
  const fields = {
    response_type: 'code',
    client_id: provider.clientId,
    redirect_uri: request.redirectUri,
    scope: 'openid email profile',
    state: request.state,
    nonce: request.nonce,
    code_challenge: request.codeChallenge,
    code_challenge_method: 'S256',
  };
  for (const [name, value] of Object.entries(fields)) url.searchParams.set(name, value);
  return url.href;
}

/** Trades the provider's code for its identity token and reads that. */
export async function identityFromCode(
  provider: Provider,
  grant: { code: string; redirectUri: string; codeVerifier: string; nonce: string },
): Promise<Identity> {
  const { endpoints } = await discover(provider.issuer);
  const response = await fetch(endpoints.token_endpoint, {
    method: 'POST',
    signal: AbortSignal.timeout(TIMEOUT),
    body: new URLSearchParams({
      grant_type: 'authorization_code',
      code: grant.code,
      redirect_uri: grant.redirectUri,
      code_verifier: grant.codeVerifier,
      client_id: provider.clientId,
      client_secret: provider.clientSecret ?? '',
    }),
  });
  if (!response.ok) throw new Error(`${provider.name} refused the code: ${response.status}`);
  const { id_token } = z.object({ id_token: z.string() }).parse(await response.json());
  const identity = await readIdentityToken(provider, id_token);
  if (identity.nonce !== grant.nonce) throw new Error(`${provider.name} answered another sign-in`);
  return identity;
}

/** Reads an identity token that an app brought along; it holds the digest of the nonce that the app kept. */
export async function identityFromToken(
  provider: Provider,
  token: string,
  nonce: string | undefined,
): Promise<Identity> {
  const identity = await readIdentityToken(provider, token).catch(() =>
    refuse(403, 'No se pudo comprobar tu identidad. Probá de nuevo.', 'bad_id_token'),
  );
  const digest = nonce && createHash('sha256').update(nonce).digest('hex');
  if (!digest || identity.nonce !== digest) {
    return refuse(403, 'No se pudo comprobar tu identidad. Probá de nuevo.', 'bad_id_token');
  }
  return identity;
}

async function readIdentityToken(provider: Provider, token: string): Promise<Identity> {
  const { endpoints, keys } = await discover(provider.issuer);
  const { payload } = await jwtVerify(token, keys, {
    issuer: endpoints.issuer,
    audience: provider.clientId,
  });
  return identityClaims.parse(payload);
}

interface Discovered {
  endpoints: z.infer<typeof configuration>;
  keys: JWTVerifyGetKey;
}

const discovered = new Map<string, Promise<Discovered>>();

function discover(issuer: string): Promise<Discovered> {
  const known = discovered.get(issuer);
  if (known) return known;
  const found = fetchConfiguration(issuer);
  discovered.set(issuer, found);
  found.catch(() => discovered.delete(issuer));
  return found;
}

async function fetchConfiguration(issuer: string): Promise<Discovered> {
  const response = await fetch(`${issuer}/.well-known/openid-configuration`, {
    signal: AbortSignal.timeout(TIMEOUT),
  });
  const endpoints = configuration.parse(await response.json());
  if (endpoints.issuer !== issuer) throw new Error(`${issuer} calls itself ${endpoints.issuer}`);
  return { endpoints, keys: createRemoteJWKSet(new URL(endpoints.jwks_uri)) };
}
