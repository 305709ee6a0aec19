// @vitest-environment jsdom
import { act, StrictMode, useState } from 'react';
import { BrowserRouter } from 'react-router';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { RowId } from '../../backend/events';
import { fakeBackend, tokenFor } from '../../backend/testing/fakeBackend';
import { onWindowEvent, sendWindowEvent } from '../../backend/windowEvents';
import { openOverlay } from '../../ui/overlays';
import { render } from '../../ui/testing';
import { useDireccion } from './useDireccion';
import type { Caminos } from './useLugar';
import { useLugar } from './useLugar';

let caminos: Caminos;
let enter: (workspace: string) => void;
/** What the lists of any workspace have. */
const listed = new Set<RowId>();

function Screen() {
  const [workspace, setWorkspace] = useState('w');
  const { lugar, ...rest } = useLugar(workspace);
  caminos = rest;
  enter = (id) => act(() => setWorkspace(id));
  const entrar = (id: string) => {
    if (id !== 'gone') setWorkspace(id);
    return id !== 'gone';
  };
  useDireccion(lugar, { id: workspace, entrar, tiene: ({ id }) => listed.has(id) });
  return <>{`${workspace} ${lugar.seccion}`}</>;
}

const page = (
  <StrictMode>
    <BrowserRouter>
      <Screen />
    </BrowserRouter>
  </StrictMode>
);
const open = (query: string) => {
  window.history.replaceState(null, '', `/workspace${query}`);
  return render(page);
};
const search = () => window.location.search;
const go = (section: Parameters<Caminos['abrir']['seccion']>[0]) =>
  act(() => caminos.abrir.seccion(section));

/** Where the server says that a document is. */
const isIn = (...ids: string[]) =>
  fakeBackend({ 'get-item-workspaces': () => ({ body: { data: ids } }) });

beforeEach(() => {
  vi.useFakeTimers();
  listed.clear();
  localStorage.setItem('authToken', tokenFor(3600));
  window.history.replaceState(null, '');
});
afterEach(() => void vi.useRealTimers());

it('a link is opened exactly once, though React starts the screen twice', async () => {
  const asked: unknown[] = [];
  const stop = onWindowEvent('qv:abrir-en-workspace', (detail) => asked.push(detail));
  open('?task=7&ws=B&theme=x');
  expect(search()).toBe('?theme=x');
  await act(() => vi.runAllTimersAsync());
  expect(asked).toEqual([{ ws: 'B', evento: 'qv:chat-open-task', detail: { id: 7 } }]);
  go('calendar');
  expect(search()).toBe('?theme=x&tab=calendar');
  stop();
});

it.each(['?tab=docs&doc=5', '?tab=status&entidad=Portal', '?tab=workstreams&workstream=-3'])(
  '%s leads into the workspace that has it, unless the page is loaded again',
  async (address) => {
    isIn('other');
    const asked: unknown[] = [];
    const stop = onWindowEvent('qv:abrir-en-workspace', ({ ws }) => asked.push(ws));
    const { unmount } = open(address);
    await act(() => vi.runAllTimersAsync());
    unmount();
    render(page);
    await act(() => vi.runAllTimersAsync());
    expect(asked).toEqual(['other', null]);
    stop();
  },
);

it('begins in the section and view that the address names', () => {
  expect(open('?tab=status&sub=digest').container.textContent).toBe('w status');
  expect(search()).toBe('?tab=status&sub=digest');
});

it('an item of a kept section makes one step, whatever it had open before', () => {
  open('?tab=tasks');
  act(() => sendWindowEvent('qv:nav-item', { tipo: 'recap', valor: 12 }));
  const before = window.history.length;
  act(() => caminos.abrir.recap(15));
  act(() => {
    caminos.tomados.recap();
    sendWindowEvent('qv:nav-item', { tipo: 'recap', valor: 15 });
  });
  expect(search()).toBe('?tab=transcriber&recap=15');
  expect(window.history.length).toBe(before + 1);
});

it('an artifact is one step, too, whatever document was open beside it', () => {
  open('?tab=files');
  act(() => sendWindowEvent('qv:nav-item', { tipo: 'doc', valor: 5 }));
  const before = window.history.length;
  act(() => caminos.abrir.artefacto(1));
  act(() => {
    caminos.tomados.artefacto();
    sendWindowEvent('qv:nav-item', { tipo: 'doc', valor: null });
  });
  expect([search(), window.history.length]).toEqual(['?tab=docs', before + 1]);
});

it('a view of the atlas is one step, and gone once another section was shown', () => {
  open('');
  const before = window.history.length;
  act(() => {
    caminos.abrir.seccion('status');
    caminos.setAtlasPedido({ que: 'yo', n: 1 });
  });
  // The atlas takes the request, and tells both the view that it started with and the next.
  act(() => caminos.tomados.atlasPedido());
  act(() => caminos.setVista('atlas'));
  act(() => caminos.setVista('yo'));
  expect(search()).toBe('?tab=status&sub=yo');
  expect(window.history.length).toBe(before + 1);

  go('tasks');
  go('status');
  expect(search()).toBe('?tab=status');
});

const back = () =>
  act(async () => {
    window.history.back();
    await vi.advanceTimersByTimeAsync(1);
  });

it('Back leads into the workspace that a step belongs to, and opens there what was open', async () => {
  listed.add(5);
  const opened: unknown[] = [];
  const stop = onWindowEvent('qv:chat-open-document', ({ id }) => opened.push(id));
  const { container: screen } = open('?tab=tasks');
  act(() => caminos.abrir.documento(5));
  act(() => sendWindowEvent('qv:nav-item', { tipo: 'doc', valor: 5 }));
  enter('other');
  expect(search()).toBe('?tab=docs');
  act(() => void vi.advanceTimersByTime(2_000));
  go('tasks');
  enter('gone');
  expect(search()).toBe('?tab=tasks');

  await back();
  expect(screen.textContent).toBe('other tasks');
  await back();
  expect([screen.textContent, opened]).toEqual(['other docs', []]);
  await back();
  expect([screen.textContent, opened]).toEqual(['w docs', [5]]);
  expect(search()).toBe('?tab=docs&doc=5');
  stop();
});

it('Back closes what lies over the page', async () => {
  open('?tab=tasks');
  go('calendar');
  const onClose = vi.fn();
  const takeAway = openOverlay({ inside: [], onClose });
  await back();
  takeAway();
  expect([search(), onClose.mock.calls.length]).toEqual(['?tab=tasks', 1]);
});

it('what lies in a workspace that is gone stays closed', async () => {
  const { container: screen } = open('?tab=tasks');
  enter('gone');
  act(() => void vi.advanceTimersByTime(2_000));
  act(() => caminos.abrir.documento(5));
  act(() => sendWindowEvent('qv:nav-item', { tipo: 'doc', valor: 5 }));
  enter('w');
  await back();
  expect([screen.textContent, search()]).toEqual(['w docs', '?tab=docs']);
});

it('Back to a document that has been moved leads to where it is now, and no further', async () => {
  isIn('other');
  const opened: unknown[] = [];
  const stop = onWindowEvent('qv:chat-open-document', ({ id }) => opened.push(id));
  const { container: screen } = open('?tab=tasks');
  act(() => caminos.abrir.documento(5));
  act(() => {
    caminos.tomados.documento();
    sendWindowEvent('qv:nav-item', { tipo: 'doc', valor: 5 });
  });
  go('calendar');
  act(() => sendWindowEvent('qv:nav-item', { tipo: 'doc', valor: null }));
  await back();
  expect([screen.textContent, opened]).toEqual(['other docs', [5]]);
  expect(search()).toBe('?tab=docs&doc=5');
  await back();
  expect(screen.textContent).toBe('w tasks');
  stop();
});
