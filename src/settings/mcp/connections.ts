import type { OAuthGrant } from '@supabase/supabase-js';
import type { ApiToken } from '../../records/apiToken';
import { guiaParaCliente, type McpConnectorGuide, McpConnectorGuides } from './guides';

/** What one tool is connected by. */
export interface Conexiones {
  guia: McpConnectorGuide;
  /** The newest first: a tool asks anew each time that it is connected. */
  grants: OAuthGrant[];
  tokens: ApiToken[];
}

/** Tokens for something else than assistants are named after their workspace, which says nothing of a tool. */
export const guiaDeToken = ({ name, token_type }: ApiToken): McpConnectorGuide =>
  guiaParaCliente(token_type === 'mcp' ? name : null);

export function agruparConexiones(
  grants: readonly OAuthGrant[],
  tokens: readonly ApiToken[],
): Conexiones[] {
  const newestFirst = grants.toSorted(
    (a, b) => Date.parse(b.granted_at) - Date.parse(a.granted_at),
  );
  return McpConnectorGuides.map((guia) => ({
    guia,
    grants: newestFirst.filter(({ client }) => guiaParaCliente(client.name) === guia),
    tokens: tokens.filter((token) => guiaDeToken(token) === guia),
  })).filter(({ grants, tokens }) => grants.length + tokens.length > 0);
}
