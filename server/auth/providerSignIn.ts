import { z } from 'zod';
import type { Database } from '../database/database';
import { sql } from '../database/sql';
import { Refusal, refuse } from '../refusal';
import type { Services } from '../services';
import { forgetMailTokens } from './mailTokens';
import { hashOf, newToken } from './oneTime';
import { challengeOf } from './pkce';
import {
  authorizationUrl,
  type Identity,
  identityFromCode,
  type Provider,
  providerNamed,
} from './providers';
import { returnAddress } from './returnAddress';
import { seal, unseal } from './sealing';
import type { Account } from './sessions';

const MINUTES_AT_PROVIDER = 15;
const SEAL = 'provider sign-in';

/** What the server wants to know again when the person comes back; it travels along, sealed. */
const journey = z.object({
  provider: z.string(),
  returnTo: z.string(),
  codeChallenge: z.string(),
  codeVerifier: z.string(),
  nonce: z.string(),
  until: z.number(),
});

/** Where to send the browser so that somebody can sign in at a provider. */
export async function startAtProvider(
  services: Services,
  asked: { provider: string; redirectTo: string | undefined; codeChallenge: string },
): Promise<string> {
  const returnTo = returnAddress(services.settings, asked.redirectTo);
  const provider = providerNamed(services.settings, asked.provider);
  if (!provider?.clientSecret) {
    return withError(returnTo, 'provider_disabled', 'Este servidor no ofrece ese ingreso.');
  }
  const codeVerifier = newToken();
  const nonce = newToken();
  const state = seal(
    services.secrets,
    SEAL,
    JSON.stringify({
      provider: provider.name,
      returnTo: returnTo.href,
      codeChallenge: asked.codeChallenge,
      codeVerifier,
      nonce,
      until: Date.now() + MINUTES_AT_PROVIDER * 60_000,
    } satisfies z.infer<typeof journey>),
  );
  try {
    return await authorizationUrl(provider, {
      redirectUri: callbackUrl(services),
      state,
      nonce,
      codeChallenge: challengeOf(codeVerifier),
    });
  } catch (error) {
    console.error(`[auth] ${provider.name} can't be reached:`, error);
    return withError(returnTo, 'provider_unreachable', 'No se pudo llegar al proveedor.');
  }
}

/** Where to send the browser that comes back from a provider: on with a code of ours, or with the reason why not. */
export async function returnFromProvider(
  services: Services,
  query: { state?: string; code?: string; error?: string },
): Promise<string> {
  const begun = readState(services, query.state);
  if (!begun) {
    return withError(
      returnAddress(services.settings, null),
      'bad_oauth_state',
      'El ingreso venció. Empezá de nuevo.',
    );
  }
  const returnTo = new URL(begun.returnTo);
  const provider = providerNamed(services.settings, begun.provider);
  if (!provider || !query.code) {
    return withError(returnTo, query.error ?? 'access_denied', 'El ingreso se canceló.');
  }
  try {
    const identity = await identityFromCode(provider, {
      code: query.code,
      redirectUri: callbackUrl(services),
      codeVerifier: begun.codeVerifier,
      nonce: begun.nonce,
    });
    const code = newToken();
    await services.db.transaction(async (db) => {
      const account = await accountOf(db, provider, identity);
      await db.run(sql`delete from sign_in_codes where expires_at < now()`);
      await db.run(sql`
        insert into sign_in_codes (code_hash, user_id, code_challenge, expires_at)
        values (${hashOf(code)}, ${account.id}, ${begun.codeChallenge}, now() + interval '5 minutes')`);
    });
    returnTo.searchParams.set('code', code);
    return returnTo.href;
  } catch (error) {
    if (error instanceof Refusal) return withError(returnTo, 'access_denied', error.message);
    console.error(`[auth] sign-in at ${provider.name} failed:`, error);
    return withError(returnTo, 'server_error', 'No se pudo completar el ingreso.');
  }
}

/** Uses up the code of a finished provider sign-in, for the browser that began it. */
export async function redeemSignInCode(
  db: Database,
  code: string,
  codeVerifier: string,
): Promise<Account | null> {
  return db.maybe<Account>(sql`
    delete from sign_in_codes using users
    where users.id = user_id and code_hash = ${hashOf(code)}
      and code_challenge = ${challengeOf(codeVerifier)} and expires_at > now()
    returning users.id, users.email`);
}

/** The account of somebody known by a provider, made at the first sign-in. */
export async function accountOf(
  db: Database,
  provider: Provider,
  identity: Identity,
): Promise<Account> {
  const known = await db.maybe<Account>(sql`
    select users.id, users.email from identities join users on users.id = user_id
    where provider = ${provider.name} and subject = ${identity.sub}`);
  if (known) return known;
  if (!identity.email || !identity.email_verified) {
    return refuse(403, 'El proveedor no confirmó tu email.');
  }
  // A sign-up that was never confirmed may be a stranger's: its password must not open this account.
  const account = await db.one<Account>(sql`
    insert into users (email, confirmed_at) values (${identity.email}, now())
    on conflict (email) do update set
      password_hash = case when users.confirmed_at is not null then users.password_hash end,
      confirmed_at = coalesce(users.confirmed_at, now())
    returning id, email`);
  await forgetMailTokens(db, account.id, 'confirm');
  await db.run(sql`
    insert into identities (provider, subject, user_id)
    values (${provider.name}, ${identity.sub}, ${account.id})
    on conflict do nothing`);
  await db.run(sql`
    insert into profiles (user_id, full_name, first_name, last_name)
    values (${account.id}, ${identity.name}, ${identity.given_name}, ${identity.family_name})
    on conflict (user_id) do nothing`);
  return account;
}

function readState(services: Services, state = ''): z.infer<typeof journey> | null {
  try {
    const begun = journey.parse(JSON.parse(unseal(services.secrets, SEAL, state)));
    return begun.until > Date.now() ? begun : null;
  } catch {
    return null;
  }
}

function callbackUrl({ settings }: Services): string {
  return `${settings.publicUrl}/auth/v1/callback`;
}

/** The page reads the fragment, the phone app the query. */
function withError(returnTo: URL, code: string, description: string): string {
  const fields = { error: 'access_denied', error_code: code, error_description: description };
  const address = new URL(returnTo);
  for (const [name, value] of Object.entries(fields)) address.searchParams.set(name, value);
  address.hash = new URLSearchParams(fields).toString();
  return address.href;
}
