import { IDBFactory, IDBKeyRange } from 'fake-indexeddb';
import { beforeEach, expect, it, vi } from 'vitest';
import { createMeeting, getMeeting, updateMeeting } from '../../backend/calls/recaps';
import { continueTranscript } from '../../backend/calls/speech';
import { sendWindowEvent } from '../../backend/windowEvents';
import type { Meeting } from '../../records/meeting';
import type { KeptWindow } from './soundDatabase';

vi.mock('../../backend/calls/recaps');
vi.mock('../../backend/calls/speech');
vi.mock('../../backend/windowEvents');
vi.mock('../../backend/tokens', () => ({ storedUser: () => ({ id: 'ana' }) }));
vi.mock('./listenToKept', () => ({
  listenToKept: () => ({
    untilItWorks: (action: () => Promise<unknown>) => action(),
    hear: async (windows: KeptWindow[]) => windows.map(({ offset }) => `${offset}`).join(' '),
    stop() {},
  }),
}));

/** One name is held by one at a time, as in a browser. */
const held = new Set<string>();
async function request(name: string, ...rest: unknown[]) {
  const work = rest.at(-1) as (lock: object | null) => Promise<void>;
  if (held.has(name)) return work(null);
  held.add(name);
  await Promise.resolve(work({})).finally(() => held.delete(name));
}

const recap = { id: 7, transcription: 'hola', summary: '' } as Meeting;

beforeEach(() => {
  vi.resetAllMocks();
  vi.resetModules();
  held.clear();
  vi.stubGlobal('indexedDB', new IDBFactory());
  vi.stubGlobal('IDBKeyRange', IDBKeyRange);
  vi.stubGlobal('navigator', { locks: { request } });
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.mocked(getMeeting).mockResolvedValue(recap);
  vi.mocked(createMeeting).mockResolvedValue(recap);
});

/** A page that hears these windows, and whose recap has the words of the first ones. */
async function record({
  offsets = [0, 5, 10],
  saved = -1,
  recapId = 7 as number | null,
  notes = '',
  hasEnded = false,
} = {}) {
  const { createKeeper } = await import('./keeper');
  const keeper = createKeeper('one', () => ({
    userId: 'ana',
    workspaceId: 'a',
    recapId,
    translateTo: '',

    fields: { name: 'Semanal', user_notes: notes },
    summary: { style: '', length: '' },
    hasEnded,
  }));
  for (const offset of offsets) keeper.keep(new Blob(['x']), offset);
  keeper.describe();
  expect(keeper.isSafe).toBe(offsets.length === 0);
  await vi.waitFor(() => expect(keeper.isSafe).toBe(true));
  if (saved >= 0) keeper.free(saved);
  return keeper;
}
const finishLeft = async () => (await import('./leftRecordings')).finishLeftRecordings();
const refusal = async (status: number) => {
  const { ServerFunctionError } = await import('../../backend/caller');
  return new ServerFunctionError('', status, {});
};
const written = () => vi.mocked(continueTranscript).mock.calls.map((call) => call.slice(0, 3));

it('the next page writes down what the last one could not, once', async () => {
  const keeper = await record({ saved: 0, offsets: [0, 5, 10, 55, 65] });
  await finishLeft();
  expect(written()).toEqual([]);

  keeper.leave();
  await vi.waitFor(() => expect(held.size).toBe(0));
  await Promise.all([finishLeft(), finishLeft()]);
  expect(written()).toEqual([
    [7, '5 10 55', 55],
    [7, '65', 65],
  ]);
  await finishLeft();
  expect(written()).toHaveLength(2);
});

it('nothing of a recording stays on the device once its recap has every word', async () => {
  const { firstWindows, keptRecordings } = await import('./soundDatabase');
  await (await record()).finish();
  expect([await keptRecordings(), await firstWindows('one', 9)]).toEqual([[], []]);
});

it.each([
  [false, 'broke off'],
  [true, 'ended'],
])('tells apart what broke off from what the person ended (%s)', async (hasEnded) => {
  (await record({ hasEnded })).leave();
  await vi.waitFor(() => expect(held.size).toBe(0));
  await finishLeft();
  const brokeOffAt = hasEnded ? null : expect.any(Number);
  const ended = { recording: 'one', meetingId: 7, brokeOffAt };
  expect(sendWindowEvent).toHaveBeenLastCalledWith('qv:transcript-done', ended);
});

it('a recap that could not be created is created then', async () => {
  (await record({ recapId: null })).leave();
  await vi.waitFor(() => expect(held.size).toBe(0));
  await finishLeft();
  const fields = { name: 'Semanal', user_notes: '', request_id: 'one' };
  expect(createMeeting).toHaveBeenCalledWith('a', fields);
  expect(written()).toEqual([[7, '0 5 10', 10]]);
});

it('notes reach their recap also where nothing was heard, and where it was made without them', async () => {
  (await record({ offsets: [], recapId: null, notes: 'ojo' })).leave();
  await vi.waitFor(() => expect(held.size).toBe(0));
  await finishLeft();
  expect(vi.mocked(createMeeting).mock.calls[0]?.[1]).toMatchObject({ user_notes: 'ojo' });
  await vi.waitFor(
    () => expect(updateMeeting).toHaveBeenCalledWith(7, { user_notes: 'ojo' }),
    5000,
  );
  expect(written()).toEqual([]);
});

it('words of a save that arrived after its page was gone aren’t added again', async () => {
  (await record()).leave();
  await vi.waitFor(() => expect(held.size).toBe(0));
  vi.mocked(getMeeting).mockResolvedValue({ ...recap, heard_until: 5 });
  await finishLeft();
  expect(written()).toEqual([[7, '10', 10]]);
});

it('what can’t be written now waits: for a recap in the trash, and for a server that fails', async () => {
  (await record()).leave();
  await vi.waitFor(() => expect(held.size).toBe(0));
  vi.mocked(getMeeting).mockRejectedValueOnce(await refusal(404));
  await finishLeft();
  expect(written()).toEqual([]);
  vi.mocked(continueTranscript).mockRejectedValueOnce(await refusal(500));
  await finishLeft();
  await finishLeft();
  expect(written()).toEqual(Array(2).fill([7, '0 5 10', 10]));
});

it('nothing of it stays on the device of somebody who signs out', async () => {
  const keeper = await record();
  const { forgetCachedKeys } = await import('../../backend/session/signOut');
  forgetCachedKeys();
  keeper.leave();
  await vi.waitFor(() => expect(held.size).toBe(0));
  await finishLeft();
  expect(written()).toEqual([]);
});

it('leaves nothing of a finished recording on the device', async () => {
  const keeper = await record();
  await keeper.finish();
  const { firstWindows, keptRecordings } = await import('./soundDatabase');
  expect([await keptRecordings(), await firstWindows('one', 9)]).toEqual([[], []]);
});
