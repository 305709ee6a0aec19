import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { broadcastBoardChange, onBoardChange } from './boardChannel';

type Channel = { name: string; isOpen: boolean; hear: ((message: object) => void) | null };

/** The library: one channel of each name, and removing one removes whatever has that name. */
const library = vi.hoisted(() => ({
  answers: true,
  open: new Map<string, Channel>(),
  opened: 0,
  sent: [] as { name: string; isOpen: boolean; payload: unknown }[],
}));

vi.mock('./client', () => ({
  backendClient: async () => ({
    realtime: { setAuth: async () => {} },
    channel(name: string) {
      const known = library.open.get(name);
      if (known) return known;
      const channel: Channel & Record<string, unknown> = {
        name,
        isOpen: false,
        hear: null,
        on(_type: string, _filter: object, hear: (message: object) => void) {
          channel.hear = hear;
          return channel;
        },
        subscribe(follow: (status: string) => void) {
          if (!library.answers) return;
          setTimeout(() => {
            channel.isOpen = true;
            follow('SUBSCRIBED');
          }, 20);
        },
        async send({ payload }: { payload: unknown }) {
          library.sent.push({ name, isOpen: channel.isOpen, payload });
          return 'ok';
        },
      };
      library.opened += 1;
      library.open.set(name, channel);
      return channel;
    },
    async removeChannel({ name }: Channel) {
      await new Promise((resolve) => setTimeout(resolve, 20));
      const channel = library.open.get(name);
      if (channel) channel.isOpen = false;
      library.open.delete(name);
    },
  }),
}));

beforeEach(() => {
  vi.useFakeTimers({ now: 1_000 });
  Object.assign(library, { answers: true, opened: 0, sent: [] });
});
afterEach(() => vi.useRealTimers());

const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms);

test('changes one after the other each reach the others, and no channel stays behind', async () => {
  void broadcastBoardChange('42', 'token');
  void broadcastBoardChange('42', 'token');
  await pass(25);
  void broadcastBoardChange('42', 'token');
  await pass(200);
  const sent = { name: 'board-42', isOpen: true, payload: { at: expect.any(Number) } };
  expect(library.sent).toEqual([sent, sent, sent]);
  expect(library.open.size).toBe(0);
});

test('who looks at the board goes on hearing after an own change', async () => {
  const heard = vi.fn();
  const stop = onBoardChange('42', 'token', heard);
  await pass(50);
  void broadcastBoardChange('42', 'token');
  await pass(200);
  expect([library.sent.length, library.opened]).toEqual([1, 1]);
  library.open.get('board-42')?.hear?.({ event: 'cambio', payload: {} });
  expect(heard).toHaveBeenCalledTimes(1);
  stop();
  await pass(200);
  expect(library.open.size).toBe(0);
});

test('a channel that never answers holds the message back for a moment only', async () => {
  library.answers = false;
  void broadcastBoardChange('42');
  await pass(2_499);
  expect(library.sent).toHaveLength(0);
  await pass(1);
  expect(library.sent).toHaveLength(1);
  await pass(200);
});
