// @vitest-environment jsdom
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, type ReactNode } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { ShownContext } from '../../ui/shown';
import { render } from '../../ui/testing';
import { eventBus } from '../events';
import type { AuthContextValue } from '../session';
import { AuthContext } from '../session/AuthContext';
import type { List } from './rows';
import { useRows } from './useRows';

type Row = { id: number; name: string };

/** An answer that the test gives when it wants to. */
function held<Value>() {
  let answer: (value: Value) => void = () => {};
  let fail: (error: Error) => void = () => {};
  const promise = new Promise<Value>((resolve, reject) => {
    answer = resolve;
    fail = reject;
  });
  return { promise, answer: (value: Value) => act(async () => answer(value)), fail };
}

let readings: { workspaceId: string; answer(rows: Row[]): Promise<void> }[];
const ROWS: List<Row> = {
  name: 'rows',
  read(workspaceId) {
    const { promise, answer } = held<Row[]>();
    readings.push({ workspaceId, answer });
    return promise;
  },
  event: 'tasks:updated',
};

let list: ReturnType<typeof useRows<Row>>;
const seen: string[] = [];
function Names({ workspaceId }: { workspaceId: string }) {
  list = useRows(ROWS, workspaceId);
  const names = list.rows.map(({ name }) => name).join(' ');
  if (seen.at(-1) !== names) seen.push(names);
  return <>{names}</>;
}

type Notes = { mayWrite: boolean };
const NOTES: List<Row, Notes> = {
  name: 'notes',
  read: async () => ({ rows: [{ id: 1, name: 'uno' }], beside: { mayWrite: false } }),
};
let notes: ReturnType<typeof useRows<Row, Notes>>;
function NotesOfA() {
  notes = useRows(NOTES, 'a');
  return null;
}

function show(shown: ReactNode) {
  const client = new QueryClient({
    defaultOptions: { queries: { retry: false, staleTime: 60_000 } },
  });
  const within = (children: ReactNode) => (
    <QueryClientProvider client={client}>
      <AuthContext value={{ getToken: () => 'token' } as AuthContextValue}>{children}</AuthContext>
    </QueryClientProvider>
  );
  const page = render(within(shown));
  return { ...page, show: (next: ReactNode) => page.show(within(next)) };
}

function open(workspaceId: string) {
  const page = show(<Names workspaceId={workspaceId} />);
  return {
    text: () => page.container.textContent,
    go: (id: string) => page.show(<Names workspaceId={id} />),
  };
}

/** The query cache tells its listeners by timers, a few steps one after another. */
async function settled() {
  for (let step = 0; step < 5; step += 1) {
    await act(() => new Promise((resolve) => setTimeout(resolve)));
  }
}
const rename = (id: number, name: string) => (rows: Row[]) =>
  rows.map((row) => (row.id === id ? { ...row, name } : row));

beforeEach(() => {
  readings = [];
  seen.length = 0;
});

it('takes off the change that failed, and only that one', async () => {
  const { text } = open('a');
  await readings[0]?.answer([
    { id: 1, name: 'uno' },
    { id: 2, name: 'dos' },
  ]);
  await settled();
  const first = held<void>();
  const second = held<void>();
  let failure: Promise<unknown> = Promise.resolve();
  await act(async () => {
    failure = list
      .change({ apply: rename(1, 'UNO'), save: () => first.promise })
      .catch((error) => error);
    void list.change({ apply: rename(2, 'DOS'), save: () => second.promise });
  });
  await settled();
  expect(text()).toBe('UNO DOS');
  first.fail(new Error('No'));
  await settled();
  expect(await failure).toEqual(new Error('No'));
  expect(text()).toBe('uno DOS');
});

it('goes on showing the newer of two names once the older one is saved', async () => {
  const { text } = open('a');
  await readings[0]?.answer([{ id: 1, name: 'uno' }]);
  await settled();
  const [older, newer] = [held<void>(), held<void>()];
  const isIn = () => false;
  await act(async () => {
    void list.change({ apply: rename(1, 'dos'), about: 'name', isIn, save: () => older.promise });
    void list.change({ apply: rename(1, 'tres'), about: 'name', isIn, save: () => newer.promise });
  });
  await older.answer();
  await settled();
  expect(text()).toBe('tres');
  await newer.answer();
  await settled();
  expect(text()).toBe('tres');
});

it('never shows a saved row twice, nor takes it back for an older reading', async () => {
  const { text } = open('a');
  await readings[0]?.answer([{ id: 1, name: 'uno' }]);
  await settled();
  const saving = held<Row>();
  await act(async () => {
    void list.change({
      apply: (rows) => [...rows, { id: -1, name: 'dos' }],
      save: () => saving.promise,
      settle: (rows, saved) => rows.map((row) => (row.id === -1 ? saved : row)),
    });
  });
  await act(async () => eventBus.emit('tasks:updated', { workspaceId: 'a' }));
  await settled();
  await saving.answer({ id: 2, name: 'dos' });
  await settled();
  // Asked for before the row was saved.
  await readings[1]?.answer([{ id: 1, name: 'uno' }]);
  await settled();
  expect(text()).toBe('uno dos');
  expect(list.rows.at(-1)?.id).toBe(2);
  expect(seen).toEqual(['', 'uno', 'uno dos']);
});

it('reads again what a change interrupted, also for whoever reads later', async () => {
  const { text } = open('a');
  await act(async () => {
    await list.change({ apply: (rows) => rows, save: async () => {}, readsLater: true });
  });
  await settled();
  await readings[1]?.answer([{ id: 1, name: 'uno' }]);
  await settled();
  expect(text()).toBe('uno');
  await act(async () => {
    await list.change({ apply: (rows) => rows, save: async () => {}, readsLater: true });
  });
  await settled();
  expect(readings).toHaveLength(2);
});

it('keeps what was saved in sight until a reading has it', async () => {
  const { text } = open('a');
  await readings[0]?.answer([{ id: 1, name: 'uno' }]);
  await settled();
  const change = (name: string) =>
    list.change({
      apply: rename(1, name),
      save: async () => {},
      about: 'the name of 1',
      isIn: (rows) => rows.some((row) => row.name === name),
    });
  await act(async () => void (await change('UNO')));
  await settled();
  // From a copy that is behind.
  await readings[1]?.answer([{ id: 1, name: 'uno' }]);
  await settled();
  expect(text()).toBe('UNO');
  await act(async () => void (await change('Uno')));
  await settled();
  await readings[2]?.answer([{ id: 1, name: 'UNO' }]);
  await settled();
  expect(text()).toBe('Uno');

  const readAgain = async (name: string) => {
    await act(async () => eventBus.emit('tasks:updated', { workspaceId: 'a' }));
    await settled();
    await readings.at(-1)?.answer([{ id: 1, name }]);
    await settled();
  };
  await readAgain('Uno');
  await readAgain('de otra persona');
  expect(text()).toBe('de otra persona');
});

it('reads a few rows alone where only these changed, once however many show them, and keeps them on the device', async () => {
  const readSome = vi.fn(
    async (): Promise<Row[]> => [
      { id: 3, name: 'tres' },
      { id: 1, name: 'UNO' },
    ],
  );
  const save = vi.fn();
  Object.assign(ROWS, { readSome, memory: { load: () => null, save } });
  const { container } = show([
    <p key="one">
      <Names workspaceId="a" />
    </p>,
    <Names key="other" workspaceId="a" />,
  ]);
  await readings[0]?.answer([
    { id: 1, name: 'uno' },
    { id: 2, name: 'dos' },
    { id: 4, name: 'cuatro' },
  ]);
  await settled();
  await act(async () => eventBus.emit('tasks:updated', { workspaceId: 'a', filas: [1, '2', 3] }));
  await settled();
  delete ROWS.readSome;
  delete ROWS.memory;
  expect(container.querySelector('p')?.textContent).toBe('tres UNO cuatro');
  const kept = save.mock.lastCall?.[1] as Row[];
  expect(kept.map(({ name }) => name)).toEqual(['tres', 'UNO', 'cuatro']);
  expect(readSome).toHaveBeenCalledExactlyOnceWith('a', 'token', [1, '2', 3], undefined);
  expect(readings).toHaveLength(1);
});

it.each([
  [25, 1],
  [101, 2],
])('of a long list in which %i rows changed, it is read whole %i times', async (count, times) => {
  const readSome = vi.fn(async (): Promise<Row[]> => []);
  Object.assign(ROWS, { readSome });
  const { text } = open('a');
  await readings[0]?.answer([
    { id: 1, name: 'uno' },
    { id: 200, name: 'otro' },
  ]);
  const ids = Array.from({ length: count }, (_, index) => index + 1);
  await act(async () => eventBus.emit('tasks:updated', { workspaceId: 'a', filas: null, ids }));
  await readings[1]?.answer([{ id: 200, name: 'otro' }]);
  await settled();
  delete ROWS.readSome;
  expect(text()).toBe('otro');
  expect(readings).toHaveLength(times);
  expect(readSome).toHaveBeenCalledTimes(2 - times);
});

it.each([
  ['alone', [2]],
  ['with the whole list', null],
])('reads what changed during the first reading after that, %s', async (_how, filas) => {
  Object.assign(ROWS, { readSome: async () => [{ id: 2, name: 'dos' }] });
  const { text } = open('a');
  await act(async () => eventBus.emit('tasks:updated', { workspaceId: 'a', filas }));
  await settled();
  await readings[0]?.answer([{ id: 1, name: 'uno' }]);
  await settled();
  await readings[1]?.answer([
    { id: 2, name: 'dos' },
    { id: 1, name: 'uno' },
  ]);
  await settled();
  delete ROWS.readSome;
  expect(text()).toBe('dos uno');
  expect(readings).toHaveLength(filas ? 1 : 2);
});

it('keeps what came beside the rows through every change of them', async () => {
  show(<NotesOfA />);
  expect(notes.beside).toBeUndefined();
  await settled();
  await act(() =>
    notes.change({ apply: rename(1, 'UNO'), save: async () => {}, readsLater: true }),
  );
  await settled();
  expect(notes).toMatchObject({ rows: [{ name: 'UNO' }], beside: { mayWrite: false } });
});

it('keeps the late answer of one workspace out of another', async () => {
  const { text, go } = open('a');
  go('b');
  await readings[1]?.answer([{ id: 9, name: 'otro' }]);
  await readings[0]?.answer([{ id: 1, name: 'uno' }]);
  await settled();
  expect(readings.map(({ workspaceId }) => workspaceId)).toEqual(['a', 'b']);
  expect(text()).toBe('otro');
});

it('is read again for changes of its workspace, and for those that name none', async () => {
  open('a');
  await readings[0]?.answer([]);
  for (const changed of [{ workspaceId: 'b' }, { workspaceId: 'a' }, {}]) {
    await act(async () => eventBus.emit('tasks:updated', changed));
    await readings.at(-1)?.answer([]);
    await settled();
  }
  expect(readings).toHaveLength(3);
});

const MONTHS: Record<string, Row[]> = { january: [{ id: 1, name: 'uno' }], february: [] };
const EVENTS: List<Row> = {
  name: 'events',
  read: async (_owner, _token, month = '') => MONTHS[month] ?? [],
};
let events: ReturnType<typeof useRows<Row>>;
function Month({ month }: { month: string }) {
  events = useRows(EVENTS, 'a', month);
  return <>{events.rows.map(({ name }) => name).join(' ')}</>;
}

it('keeps a change when another part of the list is shown', async () => {
  const page = show(<Month month="january" />);
  await settled();
  const save = held<void>();
  const apply = (rows: Row[]) => [...rows, { id: 2, name: 'nuevo' }];
  act(() => void events.change({ apply, save: () => save.promise }));
  await settled();
  expect(page.container.textContent).toBe('uno nuevo');
  page.show(<Month month="february" />);
  await settled();
  expect(page.container.textContent).toBe('nuevo');
  await save.answer();
});

it('reads a changed row for the part that is shown, and the other part when it is shown again', async () => {
  const readSome = vi.fn(async (): Promise<Row[]> => [{ id: 1, name: 'UNO' }]);
  Object.assign(EVENTS, { readSome, event: 'tasks:updated' });
  const read = vi.spyOn(EVENTS, 'read');
  const page = show(<Month month="february" />);
  await settled();
  page.show(<Month month="january" />);
  await settled();
  await act(async () => eventBus.emit('tasks:updated', { workspaceId: 'a', filas: [1] }));
  await settled();
  expect(page.container.textContent).toBe('UNO');
  expect(readSome).toHaveBeenCalledExactlyOnceWith('a', 'token', [1], 'january');
  expect(read).toHaveBeenCalledTimes(2);
  page.show(<Month month="february" />);
  await settled();
  expect(read).toHaveBeenCalledTimes(3);
  delete EVENTS.readSome;
  delete EVENTS.event;
  read.mockRestore();
});

it('reads a list that changed elsewhere only once its section is shown again', async () => {
  const section = (isShown: boolean) => (
    <ShownContext value={isShown}>
      <Names workspaceId="a" />
    </ShownContext>
  );
  const page = show(section(true));
  await readings[0]?.answer([{ id: 1, name: 'uno' }]);
  page.show(section(false));
  act(() => eventBus.emit('tasks:updated', { workspaceId: 'a' }));
  await settled();
  expect(readings).toHaveLength(1);
  page.show(section(true));
  await readings[1]?.answer([{ id: 1, name: 'dos' }]);
  await settled();
  expect(page.container.textContent).toBe('dos');
});

it('what changed while nobody showed the list is read when somebody does again', async () => {
  const page = show(<Names workspaceId="a" />);
  await readings[0]?.answer([{ id: 1, name: 'uno' }]);
  await settled();
  page.show(null);
  page.show(<Names workspaceId="a" />);
  await settled();
  expect(readings).toHaveLength(1);
  page.show(null);
  await act(async () => eventBus.emit('tasks:updated', { workspaceId: 'a' }));
  page.show(<Names workspaceId="a" />);
  await settled();
  expect(readings).toHaveLength(2);
});
