// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fakeBackend } from '../../backend/testing/fakeBackend';
import { onWindowEvent } from '../../backend/windowEvents';
import { render } from '../../ui/testing';
import type { Seccion } from '../types';
import { useRutinaDiaria } from './useRutinaDiaria';

// What a day leaves is read and tested there.
vi.mock('../../daily/closing', () => ({
  leerRevision: async () => ({}),
  pedidoDeCierre: () => ({ tasks: [] }),
}));

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2027, 0, 4, 12, 0, 0) });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.stubGlobal('navigator', { ...navigator, locks: oneAtATime() });
});
afterEach(() => vi.useRealTimers());

interface Props {
  token?: string;
  activeTab?: Seccion;
  standing?: 'owner' | 'viewer';
}

function Routine({ token = 't', activeTab = 'tasks', standing = 'owner' }: Props) {
  useRutinaDiaria({ selectedWorkspaceId: 'w', role: standing, token, activeTab });
  return null;
}

/** A workspace in which these days are still open. */
function workspaceWith(...open: string[]) {
  return fakeBackend({
    daily_notes: () => ({ body: open.map((date) => ({ date })) }),
    'get-daily-note': ({ body }) => ({ body: { data: { id: 7, date: body.date } } }),
    'close-day-note': ({ body }) => {
      open.splice(open.indexOf(String(body.date)), 1);
      return { body: { data: { closure_id: 1 } } };
    },
    '*': () => ({}),
  });
}

const runsIn = ({ names }: ReturnType<typeof fakeBackend>) =>
  names().filter((name) => name === 'daily_notes').length;

test('runs at once, every hour, ten seconds into the night, and on entering the notes', async () => {
  const backend = workspaceWith();
  const { show } = render(<Routine />);
  const expectRuns = async (count: number, after: number) => {
    await vi.advanceTimersByTimeAsync(after);
    expect(runsIn(backend)).toBe(count);
  };
  await expectRuns(1, 2 * MINUTE);
  show(<Routine activeTab="dailynotes" />);
  await expectRuns(1, 2 * MINUTE);
  show(<Routine />);
  show(<Routine activeTab="dailynotes" />);
  await expectRuns(2, 55 * MINUTE);
  await expectRuns(3, MINUTE);
  show(<Routine />);
  show(<Routine activeTab="dailynotes" />);
  await expectRuns(3, 0);
});

test.each([
  ['23:59:59', 11],
  ['00:00:05', 86_405],
])('made at %s, the nightly run comes %i seconds later', async (time, seconds) => {
  vi.setSystemTime(new Date(`2027-01-04T${time}`));
  vi.stubGlobal('setInterval', () => 0);
  const backend = workspaceWith();
  render(<Routine />);
  await vi.advanceTimersByTimeAsync(seconds * 1000 - 1);
  expect(runsIn(backend)).toBe(1);
  await vi.advanceTimersByTimeAsync(1);
  expect(runsIn(backend)).toBe(2);
  vi.unstubAllGlobals();
});

test('saves what is being typed, marks the attempt, closes and tells', async () => {
  const { calls, names } = workspaceWith('2027-01-03', '2027-01-02');
  const steps: string[] = [];
  const stops = [
    onWindowEvent('qv:day-closing', ({ date, esperar }) => {
      steps.push(`save ${date} after ${names().at(-1)}`);
      if (date === '2027-01-02') esperar(Promise.reject(new Error('offline')));
    }),
    onWindowEvent('qv:day-closed', ({ date }) => steps.push(`closed ${date}`)),
    onWindowEvent('qv:day-left-open', ({ date }) => steps.push(`open ${date}`)),
  ];
  const { show } = render(<Routine />);
  // A renewed token must not start a second closing.
  show(<Routine token="renewed" />);
  await vi.advanceTimersByTimeAsync(MINUTE);
  // What reads the lines of a day loads when the first one is closed.
  await vi.dynamicImportSettled();
  await vi.advanceTimersByTimeAsync(0);
  for (const stop of stops) stop();

  expect(steps).toEqual([
    'save 2027-01-03 after daily_notes',
    'closed 2027-01-03',
    'save 2027-01-02 after close-day-note',
    'open 2027-01-02',
  ]);
  expect(names()).toEqual([
    'daily_notes',
    'mark_auto_close_attempt',
    'get-daily-note',
    'close-day-note',
  ]);
  expect(calls.at(-1)?.body).toMatchObject({ daily_note_id: 7, date: '2027-01-03', tasks: [] });
});

test('leaves the days of a workspace alone that the person can only read', async () => {
  const backend = workspaceWith('2027-01-03');
  render(<Routine standing="viewer" />);
  await vi.advanceTimersByTimeAsync(HOUR);
  expect(backend.calls).toEqual([]);
});

/** Locks as the browser offers them, as far as a tab that doesn't wait needs them. */
function oneAtATime() {
  const held = new Set<string>();
  return {
    async request(name: string, _options: object, run: (lock: object | null) => unknown) {
      if (held.has(name)) return run(null);
      held.add(name);
      try {
        return await run({ name });
      } finally {
        held.delete(name);
      }
    },
  };
}
