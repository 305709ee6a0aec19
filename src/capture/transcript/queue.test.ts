import { afterEach, beforeEach, expect, it, test, vi } from 'vitest';
import { ServerFunctionError } from '../../backend/caller';
import { classifyFailure } from './failures';
import { createWindowQueue, type RecordingWindow } from './queue';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const refusal = (status: number, code?: string) =>
  new ServerFunctionError('El servicio dijo que no.', status, code ? { code } : {});
const late = new Error('La operación tardó más de 600s y se canceló.', {
  cause: new DOMException('', 'AbortError'),
});

test.each([
  [refusal(401), 'session'],
  [new Error('JWT_EXPIRED'), 'session'],
  [new Error('No authentication token available'), 'session'],
  [new TypeError('Failed to fetch'), 'offline'],
  [refusal(429), 'limit'],
  [new Error('rate-limit'), 'limit'],
  [refusal(503), 'silent'],
  [new Error('upstream'), 'silent'],
  [new DOMException('signal timed out', 'TimeoutError'), 'silent'],
  [late, 'silent'],
  [new SyntaxError('Unexpected token < in JSON'), 'silent'],
  [refusal(503, 'modelo_en_camino'), 'model'],
  [refusal(501), 'setup'],
  [refusal(403), 'final'],
  [null, 'final'],
])('%s is "%s"', (error, failure) => {
  expect(classifyFailure(error)).toBe(failure);
});

function listen(troubles: unknown[] = []) {
  const heard: RecordingWindow[] = [];
  const [say, onDone] = [vi.fn(), vi.fn()];
  const queue = createWindowQueue({
    say,
    onDone,
    onWorking() {},
    async transcribe(window) {
      const trouble = troubles.shift();
      if (trouble) throw trouble;
      heard.push(window);
    },
  });
  const add = (...offsets: number[]) => {
    for (const offset of offsets) queue.enqueueWindow(new Blob(), offset);
  };
  return { queue, add, heard, say, onDone, offsets: () => heard.map(({ offset }) => offset) };
}

it('keeps the order and every window through whatever passes', async () => {
  const { add, offsets, queue, say } = listen([refusal(429), new TypeError('Failed to fetch')]);
  add(0, 15);
  await vi.advanceTimersByTimeAsync(14_000);
  // Nothing is asked of a service that is overloaded.
  add(30);
  expect(offsets()).toEqual([]);
  await vi.advanceTimersByTimeAsync(1200);
  // The network is back before the next attempt.
  void queue.drainTranscriptionQueue();
  await queue.waitForQueue();
  expect(offsets()).toEqual([0, 15, 30]);
  expect(say).toHaveBeenLastCalledWith('');
});

it('drops a window that can never be read, and says so', async () => {
  const { add, offsets, queue, say, onDone } = listen([refusal(415)]);
  add(0, 15);
  await queue.waitForQueue();
  expect(offsets()).toEqual([15]);
  expect(say).toHaveBeenCalledWith('Error de transcripción: El servicio dijo que no.', 8000);
  expect(onDone.mock.calls.map(([{ until }]) => until)).toEqual([0, 15]);
});

it('loses nothing of the longest recording, and catches up with several windows at once', async () => {
  const { add, heard, queue } = listen([refusal(429)]);
  const windows = (4 * 60 * 60) / 15;
  add(...Array.from({ length: windows }, (_, index) => index * 15));
  await vi.advanceTimersByTimeAsync(16_000);
  await queue.waitForQueue();
  expect(heard.length).toBeLessThan(windows / 2);
  expect(Math.max(...heard.map(({ blobs }) => blobs.length))).toBe(4);
  let next = 0;
  for (const { blobs, offset, until } of heard) {
    expect([offset, until]).toEqual([next, next + (blobs.length - 1) * 15]);
    next = until + 15;
  }
  expect(next).toBe(windows * 15);
});
