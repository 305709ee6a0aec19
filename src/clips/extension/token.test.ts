/*
 * Checks crearTokenDeClipper against a mocked createApiToken: the label it sends, and the three
 * reply fields it accepts a token from.
 */
import { expect, test, vi } from 'vitest';
import * as workspaces from '../../backend/calls/workspaces';
import { crearTokenDeClipper } from './token';

// The second row also covers a workspace without a name, whose label falls back to "workspace".
test.each([
  ['Equipo', { token: 'a' }, 'Web Clipper · Equipo', 'a'],
  ['', { api_token: 'b' }, 'Web Clipper · workspace', 'b'],
  ['Equipo', { value: 'c' }, 'Web Clipper · Equipo', 'c'],
])('the token for "%s" is read from %j', async (workspace, reply, name, token) => {
  const create = vi.spyOn(workspaces, 'createApiToken').mockResolvedValue(reply as never);
  expect(await crearTokenDeClipper('w', workspace, 'jwt')).toBe(token);
  expect(create).toHaveBeenLastCalledWith('w', name, 'clipper', 'jwt');
});

// An empty reply must reject; otherwise undefined would end up inside a connection code.
test('a reply without a token is a failure', async () => {
  vi.spyOn(workspaces, 'createApiToken').mockResolvedValue({} as never);
  await expect(crearTokenDeClipper('w', 'Equipo', 'jwt')).rejects.toThrow(/token/);
});
