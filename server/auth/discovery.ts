import { Hono } from 'hono';
import type { Settings } from '../settings';

/** Where outside programs find out how to ask for access, beginning with nothing but the address of `mcp`. */
export function discoveryRoutes({ settings }: { settings: Settings }): Hono {
  const routes = new Hono();

  const resource = () =>
    Response.json({
      resource: `${settings.publicUrl}/functions/v1/mcp`,
      authorization_servers: [settings.publicUrl],
      bearer_methods_supported: ['header'],
    });
  routes.get('/oauth-protected-resource', resource);
  routes.get('/oauth-protected-resource/*', resource);

  routes.get('/oauth-authorization-server', () => {
    const auth = `${settings.publicUrl}/auth/v1/oauth`;
    return Response.json({
      issuer: settings.publicUrl,
      authorization_endpoint: `${auth}/authorize`,
      token_endpoint: `${auth}/token`,
      registration_endpoint: `${auth}/clients/register`,
      response_types_supported: ['code'],
      grant_types_supported: ['authorization_code', 'refresh_token'],
      code_challenge_methods_supported: ['S256'],
      token_endpoint_auth_methods_supported: ['none'],
    });
  });
  return routes;
}

/** What a refused program is told in `www-authenticate`, so that it can ask for access. */
export function accessChallenge({ publicUrl }: Settings): string {
  return `Bearer resource_metadata="${publicUrl}/.well-known/oauth-protected-resource"`;
}
