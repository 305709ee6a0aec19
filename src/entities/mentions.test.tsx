// @vitest-environment jsdom
import { act, useRef } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AuthContext } from '../backend/session/AuthContext';
import type { AuthContextValue } from '../backend/session/types';
import { fakeBackend, tokenFor } from '../backend/testing/fakeBackend';
import { onWindowEvent } from '../backend/windowEvents';
import type { WorkspaceContextValue } from '../backend/workspace';
import { WorkspaceContext } from '../backend/workspace/WorkspaceContext';
import { click, fire, render } from '../ui/testing';
import { ThemeProvider } from '../ui/theme';
import { MentionChip, type MentionChipProps } from './MentionChip';
import { type ClicEnMencion, useMentionOpener } from './useMentionOpener';

const opened: string[] = [];
onWindowEvent('qv:abrir-en-atlas', ({ nombre }) => opened.push(nombre));

/** Each test has a workspace of its own, since what was read of one is kept for a minute. */
let workspace = 0;
beforeEach(() => {
  opened.length = 0;
  workspace += 1;
  vi.useFakeTimers();
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
});
afterEach(() => vi.useRealTimers());

const token = tokenFor(3600);

function show(node: React.ReactNode, role = 'editor') {
  const auth = { token, getToken: () => token } as unknown as AuthContextValue;
  const id = `w${workspace}`;
  const selected = {
    selectedWorkspaceId: id,
    userWorkspaces: [{ id, role }],
  } as WorkspaceContextValue;
  return render(
    <ThemeProvider>
      <AuthContext value={auth}>
        <WorkspaceContext value={selected}>{node}</WorkspaceContext>
      </AuthContext>
    </ThemeProvider>,
  ).container;
}

const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const card = () => document.querySelector('[role=dialog]');
const mouse = (type: string, init: MouseEventInit = {}) =>
  new MouseEvent(type, { bubbles: true, cancelable: true, ...init });

function chip(props: Partial<MentionChipProps>, role?: string): Element {
  const element = show(
    <MentionChip nombre="Nueva" tipo="Cliente" {...props} />,
    role,
  ).querySelector('[role=link]');
  if (!element) throw new Error('no chip');
  return element;
}

test('what has no page is told without a request, and gets one', async () => {
  const { calls } = fakeBackend({ '*': () => ({ body: { success: true, data: [{ id: 1 }] } }) });
  const element = chip({ existe: false });
  click(element);
  await pass(0);
  expect(card()?.textContent).toContain('no page in the Atlas yet');
  expect(calls).toEqual([]);
  fire(element, mouse('mouseout', { relatedTarget: document.body }));
  await pass(1000);
  const create = [...document.querySelectorAll('[role=dialog] button')].at(0);
  if (create) click(create);
  await pass(0);
  expect(calls[0]?.body.entities).toEqual([{ canonical_name: 'Nueva', type: 'organization' }]);
  expect([opened, card()]).toEqual([['Nueva'], null]);
});

test('whoever may only read is offered no new page', async () => {
  click(chip({ existe: false }, 'viewer'));
  await pass(0);
  expect(card()?.querySelector('button')).toBeNull();
});

test('a page that could not be made leaves the card open', async () => {
  chip({ existe: false, onCrear: async () => false });
  click(document.querySelector('[role=link]') ?? document.body);
  await pass(0);
  click(document.querySelector('[role=dialog] button') ?? document.body);
  await pass(1000);
  expect(card()?.querySelector('[role=alert]')).not.toBeNull();
  expect(opened).toEqual([]);
});

test('the card comes after a moment over the chip, and goes after one away from it', async () => {
  fakeBackend({ '*': () => ({ status: 500 }) });
  const onTarjeta = vi.fn();
  const element = chip({ onTarjeta });
  // It appeared under a pointer at rest.
  fire(element, mouse('mouseover'));
  await pass(1000);
  expect(card()).toBeNull();
  fire(element, mouse('mousemove'));
  await pass(349);
  expect(card()).toBeNull();
  await pass(1);
  expect(card()?.textContent).toContain('Open page');
  fire(element, mouse('mouseout', { relatedTarget: document.body }));
  await pass(199);
  expect(card()).not.toBeNull();
  await pass(1);
  expect(card()).toBeNull();
  expect(onTarjeta.mock.calls).toEqual([[true], [false]]);
});

function Text({ clic }: { clic: ClicEnMencion }) {
  const text = useRef<HTMLParagraphElement>(null);
  const opener = useMentionOpener(text, { clic });
  return (
    <>
      <p ref={text}>
        Con <span className="kb-entity-pill" title="Ana @ Mar" data-tipo="persona" />
      </p>
      {opener}
    </>
  );
}

test.each<[ClicEnMencion, MouseEventInit, string[]]>([
  ['abrir', {}, ['Ana']],
  ['abrir', { button: 1 }, []],
  ['modificador', {}, []],
  ['modificador', { ctrlKey: true }, ['Ana']],
])('in mode "%s" a click with %j opens %j', (clic, init, names) => {
  const pill = show(<Text clic={clic} />).querySelector('span') ?? document.body;
  const passed = fire(pill, mouse('click', init));
  expect([opened, passed]).toEqual([names, names.length === 0]);
});

test('a finger gets the card of a name that it taps in a text that is written', async () => {
  fakeBackend({ '*': () => ({ status: 500 }) });
  vi.stubGlobal('matchMedia', (query: string) => ({
    matches: query === '(pointer: coarse)',
    addEventListener() {},
    removeEventListener() {},
  }));
  const pill = show(<Text clic="modificador" />).querySelector('span') ?? document.body;
  click(pill);
  if (pill.parentElement) fire(pill.parentElement, mouse('mouseleave'));
  await pass(1000);
  expect(card()?.textContent).toContain('Ana');
  fire(pill, mouse('mousedown'));
  expect(card()).toBeNull();
});
