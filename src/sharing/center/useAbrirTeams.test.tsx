// @vitest-environment jsdom
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { sendWindowEvent } from '../../backend/windowEvents';
import { render } from '../../ui/testing';
import { useAbrirTeams } from './useAbrirTeams';

vi.mock('./CentroDeCompartidos', () => ({
  CentroDeCompartidos: ({ isOpen, inicial }: { isOpen: boolean; inicial: object }) =>
    JSON.stringify({ isOpen, ...inicial }),
}));

const Bar = () => useAbrirTeams();

test.each([
  ['?a=1&teams=pendientes#x', '?a=1#x', { teamId: null, pestania: 'pendientes' }],
  ['?teams=1', '', { teamId: null, pestania: 'teams' }],
  ['?teams=t7', '', { teamId: 't7', pestania: 'teams' }],
])('the link %s opens the center once', async (link, left, opened) => {
  window.history.replaceState(null, '', `/workspace${link}`);
  const { container } = render(<Bar />);
  await act(async () => void (await import('./CentroDeCompartidos')));
  expect(JSON.parse(container.textContent ?? '')).toEqual({ isOpen: true, ...opened });
  expect(window.location.search + window.location.hash).toBe(left);

  act(() => sendWindowEvent('qv:abrir-teams', { pestania: 'atlas' }));
  expect(container.textContent).toContain('atlas');
  act(() => sendWindowEvent('qv-deep-link', `quorvanelle://workspace${link}`));
  expect(JSON.parse(container.textContent ?? '')).toMatchObject(opened);
});
