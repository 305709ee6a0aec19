import { createHash, randomUUID } from 'node:crypto';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { exportJWK, generateKeyPair, SignJWT } from 'jose';

export interface TestIssuer {
  url: string;
  clientId: string;
  clientSecret: string;
  /** What the provider's page does once somebody signed in there: answers the address to return to. */
  signIn(authorizationUrl: string, claims: Record<string, unknown>): string;
  identityToken(claims: Record<string, unknown>, audience?: string): Promise<string>;
  stop(): void;
}

/** A small OpenID Connect provider on loopback. */
export async function startTestIssuer(): Promise<TestIssuer> {
  const { publicKey, privateKey } = await generateKeyPair('RS256');
  const jwk = { ...(await exportJWK(publicKey)), kid: 'test', alg: 'RS256' };
  const [clientId, clientSecret] = ['quorvanelle', randomUUID()];
  const codes = new Map<string, { request: URLSearchParams; claims: Record<string, unknown> }>();

  const server = createServer(async (request, response) => {
    const reply = (status: number, body: unknown) =>
      response.writeHead(status, { 'content-type': 'application/json' }).end(JSON.stringify(body));
    if (request.url === '/.well-known/openid-configuration') {
      return reply(200, {
        issuer: url,
        authorization_endpoint: `${url}/authorize`,
        token_endpoint: `${url}/token`,
        jwks_uri: `${url}/keys`,
      });
    }
    if (request.url === '/keys') return reply(200, { keys: [jwk] });

    const form = new URLSearchParams(Buffer.concat(await request.toArray()).toString());
    const code = form.get('code') ?? '';
    const granted = codes.get(code);
    codes.delete(code);
    const proven = createHash('sha256')
      .update(form.get('code_verifier') ?? '')
      .digest('base64url');
    const honest =
      granted?.request.get('code_challenge') === proven &&
      granted.request.get('redirect_uri') === form.get('redirect_uri') &&
      form.get('client_secret') === clientSecret;
    if (!granted || !honest) return reply(400, { error: 'invalid_grant' });
    const nonce = granted.request.get('nonce');
    reply(200, { id_token: await identityToken({ nonce, ...granted.claims }) });
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  const url = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;

  const identityToken = (claims: Record<string, unknown>, audience = clientId) =>
    new SignJWT(claims)
      .setProtectedHeader({ alg: 'RS256', kid: 'test' })
      .setIssuer(url)
      .setAudience(audience)
      .setIssuedAt()
      .setExpirationTime('5m')
      .sign(privateKey);

  return {
    url,
    clientId,
    clientSecret,
    identityToken,
    signIn(authorizationUrl, claims) {
      const request = new URL(authorizationUrl).searchParams;
      const code = randomUUID();
      codes.set(code, { request, claims });
      const back = new URL(request.get('redirect_uri') ?? '');
      back.searchParams.set('code', code);
      back.searchParams.set('state', request.get('state') ?? '');
      return back.href;
    },
    stop: () => server.close(),
  };
}
