import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createPauseFinder } from '../audio/pauses';
import { babble, RATE } from '../testing/babble';
import { startWindowRecorder } from './windowRecorder';

const HEARS_AFTER_MS = 100;

class FakeRecorder {
  static isTypeSupported = () => true;
  state = 'inactive';
  mimeType = 'audio/webm';
  ondataavailable: ((event: { data: Blob }) => void) | null = null;
  onstop: (() => void) | null = null;
  onstart: (() => void) | null = null;
  onerror: (() => void) | null = null;
  start() {
    this.state = 'recording';
    // It hears only a moment later.
    setTimeout(() => this.onstart?.(), HEARS_AFTER_MS);
  }
  stop() {
    this.state = 'inactive';
    this.ondataavailable?.({ data: new Blob(['x'.repeat(4000)]) });
    this.onstop?.();
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('MediaRecorder', FakeRecorder);
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

function recordFor(seconds: number, pauses: readonly number[] | null) {
  const offsets: number[] = [];
  const begun = Date.now();
  const clock = () => (Date.now() - begun) / 1000;
  const recorder = startWindowRecorder({
    windowMs: 5000,
    sound: () => ({}) as MediaStream,
    clock,
    onLost: vi.fn(),
    inEachPause:
      pauses &&
      ((listener) => {
        for (const second of pauses) setTimeout(listener, second * 1000);
      }),
    onWindow: (_, offset) => offsets.push(offset),
  });
  vi.advanceTimersByTime(seconds * 1000);
  void recorder.stop();
  return offsets;
}

test.each([
  ['in the first pause around its time', [1, 3, 4.5, 6, 11], [0, 4.5, 11]],
  ['without any pause a little later', [], [0, 8]],
  ['on time where pauses can not be heard', null, [0, 5, 10]],
])('a window ends %s', (_, pauses, offsets) => {
  expect(recordFor(14, pauses)).toEqual(offsets);
});

test('between two windows somebody always hears, and nobody who was replaced goes on', () => {
  const recorders: FakeRecorder[] = [];
  vi.stubGlobal(
    'MediaRecorder',
    class extends FakeRecorder {
      override start() {
        recorders.push(this);
        super.start();
      }
    },
  );
  const states = () => recorders.map(({ state }) => state === 'recording');
  const options = { windowMs: 5000, inEachPause: null, sound: () => ({}) as MediaStream };
  const told = { clock: () => 0, onLost: vi.fn(), onWindow: vi.fn() };
  const recorder = startWindowRecorder({ ...options, ...told });
  vi.advanceTimersByTime(5000 + HEARS_AFTER_MS / 2);
  expect(states()).toEqual([true, true]);
  vi.advanceTimersByTime(HEARS_AFTER_MS);
  expect(states()).toEqual([false, true]);
  vi.advanceTimersByTime(5000 - HEARS_AFTER_MS);
  expect(states()).toEqual([false, true, true]);
  recorders[2]?.onerror?.();
  expect(states()).toEqual([false, false, true]);
  void recorder.stop();
  expect(states()).toEqual([false, false, false]);
});

test('a pause is told from words, loud or low, and a muted microphone is one', () => {
  const quarter = RATE / 4;
  const peaksOf = (sound: Float32Array, loud: number) =>
    Array.from({ length: sound.length / quarter }, (_, at) =>
      sound
        .subarray(at * quarter, (at + 1) * quarter)
        .reduce((most, sample) => Math.max(most, loud * Math.abs(sample)), 0),
    );
  for (const loud of [1, 0.1]) {
    const pauses = peaksOf(babble(7), loud).map(createPauseFinder());
    expect(pauses).toEqual(pauses.map((_, syllable) => syllable % 7 === 6));
  }
  expect([0, 0].map(createPauseFinder())).toEqual([true, true]);
});
