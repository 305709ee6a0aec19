/*
 * Checks which guide a program's name leads to, and how grants and tokens are gathered under the
 * guides.
 */
import type { OAuthGrant } from '@supabase/supabase-js';
import { expect, test } from 'vitest';
import type { ApiToken } from '../../records/apiToken';
import { agruparConexiones } from './connections';
import { guiaParaCliente } from './guides';

// The first two names also fit the wider pattern for Claude, so they fail if that one is ever
// tried first. The last two reach the fallback.
test.each([
  ['Claude Code (plugin)', 'claude-code'],
  ['ClaudeCode', 'claude-code'],
  ['Claude', 'claude'],
  ['OpenAI', 'chatgpt'],
  ['Windsurf', 'cursor'],
  ['Zed', 'otros'],
  [undefined, 'otros'],
])('%j is the tool %j', (name, id) => {
  expect(guiaParaCliente(name).id).toBe(id);
});

test('each tool shows its connections, the newest first, and other tokens stand at the end', () => {
  // The day is also the client's id, so the ids expected below reveal the order by date.
  const grant = (name: string, day: string) =>
    ({ client: { id: day, name }, granted_at: `2027-01-${day}T00:00:00Z` }) as OAuthGrant;
  const token = (name: string, token_type: string) => ({ id: name, name, token_type }) as ApiToken;
  // The grants for Claude come in oldest first, to prove the sorting. The clipper token has
  // "Claude" in its name and must still end up in `otros`, because its type isn't `mcp`.
  const groups = agruparConexiones(
    [grant('Claude', '02'), grant('Cursor', '01'), grant('Claude', '05')],
    [token('Web Clipper · Claude', 'clipper'), token('Claude', 'mcp')],
  );
  // Tools with neither grants nor tokens must be missing from the result.
  expect(
    groups.map(({ guia, grants, tokens }) => [
      guia.id,
      grants.map(({ client }) => client.id),
      tokens.map(({ id }) => id),
    ]),
  ).toEqual([
    ['claude', ['05', '02'], ['Claude']],
    ['cursor', ['01'], []],
    ['otros', [], ['Web Clipper · Claude']],
  ]);
});
