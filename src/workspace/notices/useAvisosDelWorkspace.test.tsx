// @vitest-environment jsdom
import { act } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { emitInsufficientBalance } from '../../backend/events';
import { fakeBackend } from '../../backend/testing/fakeBackend';
import { cambiarIdioma } from '../../i18n';
import { render } from '../../ui/testing';
import { textoDeAviso } from '../chrome/warnings/aviso';
import { useAvisosDelWorkspace } from './useAvisosDelWorkspace';

cambiarIdioma('es', { reload: false });
beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

let avisos: ReturnType<typeof useAvisosDelWorkspace>;
function Avisos({ workspace = 'a', token = 't', warnings = [] as unknown }) {
  avisos = useAvisosDelWorkspace({ selectedWorkspaceId: workspace, warnings, token });
  return null;
}
const settle = (ms = 0) => act(() => vi.advanceTimersByTimeAsync(ms));
const texts = () => avisos.activeWarnings.map((aviso) => textoDeAviso(aviso).slice(0, 12));
const dismiss = (clave: string) =>
  act(() => avisos.setDismissedWarnings((dismissed) => new Set(dismissed).add(clave)));

test('what was dismissed comes back only with another workspace', async () => {
  const warnings: Record<string, unknown> = {
    a: [{ id: 'x', message: 'Uno' }, { message: 'Dos' }, 'Tres'],
    b: 'nonsense',
  };
  fakeBackend({
    'get-workspace': ({ body }) => ({
      body: { data: { settings: { warnings: warnings[String(body.workspace_id)] } } },
    }),
  });
  const { show } = render(<Avisos warnings={['Uno']} />);
  expect(texts()).toEqual(['Uno']);
  await settle(31 * 60_000);
  expect(texts()).toEqual(['Uno', 'Dos', 'Tres']);
  dismiss('Dos');
  dismiss('x');
  show(<Avisos token="renewed" />);
  await settle(31 * 60_000);
  expect(texts()).toEqual(['Tres']);

  for (const _ of 'ab') act(() => emitInsufficientBalance('402'));
  expect(texts()).toEqual(['Tres', 'Sin crédito ']);
  show(<Avisos workspace="b" token="renewed" />);
  await settle(31 * 60_000);
  expect(texts()).toEqual(['Sin crédito ']);
  show(<Avisos token="renewed" />);
  await settle(31 * 60_000);
  expect(texts()).toEqual(['Uno', 'Dos', 'Tres', 'Sin crédito ']);
});

test('a late answer about the former workspace changes nothing', async () => {
  let answer = () => {};
  fakeBackend({
    'get-workspace': async ({ body }) => {
      if (body.workspace_id === 'a') await new Promise<void>((resolve) => (answer = resolve));
      return { body: { data: { settings: { warnings: [`De ${body.workspace_id}`] } } } };
    },
  });
  const { show } = render(<Avisos />);
  await settle(30 * 60_000);
  show(<Avisos workspace="b" />);
  await settle(30 * 60_000);
  answer();
  await settle();
  expect(texts()).toEqual(['De b']);
});
