import { createMcpHandler } from '@modelcontextprotocol/server';
import { z } from 'zod';
import { type Caller, holderOf, isApiToken } from '../auth/apiTokens';
import { accessChallenge } from '../auth/discovery';
import { bearerOf, identify } from '../auth/identify';
import { clientOfSession } from '../auth/outsideClients';
import { letPass } from '../bodies';
import type { ServerFunction, Visit } from '../frame';
import { serverFor } from '../mcp/server';
import { Refusal, refusalReply } from '../refusal';
import type { Services } from '../services';

const handler = createMcpHandler(({ authInfo }) => serverFor(authInfo?.extra as unknown as Visit));

/** The Model Context Protocol, over which outside programs work in a person's name. */
export const mcp: ServerFunction<'mcp'> = {
  name: 'mcp',
  method: 'POST',
  input: z.unknown(),
  async answer(services, request) {
    try {
      const caller = await programOf(services, bearerOf(request)).catch(async (error) => {
        await letPass(request);
        throw error;
      });
      const visit: Visit = { ...caller, services, request };
      const authInfo = { token: '', clientId: '', scopes: [], extra: { ...visit } };
      return await handler.fetch(request, { authInfo });
    } catch (error) {
      const reply = refusalReply(error, 'mcp');
      if (error instanceof Refusal && error.status === 401) {
        reply.headers.set('www-authenticate', accessChallenge(services.settings));
      }
      return reply;
    }
  },
};

/** A program that its person let in works in all of their workspaces; one with a token in that of the token. */
async function programOf(services: Services, token: string | null): Promise<Caller> {
  if (isApiToken(token)) return holderOf(services, token, 'mcp');
  const user = await identify(services, token, ['client']);
  const name = await clientOfSession(services.db, user.sessionId);
  return { user, outside: { name, workspaceId: null, via: 'mcp' } };
}
