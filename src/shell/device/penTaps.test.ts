// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { installPenTaps } from './penTaps';

// Only on a tablet does `installPenTaps` listen at all.
vi.mock('../../platform/detect', () => ({ isTablet: () => true }));

const clicked = vi.fn();
let button: HTMLElement;
let remove = () => {};

beforeEach(() => {
  vi.useFakeTimers();
  clicked.mockReset();
  document.body.innerHTML = '<button>x</button><canvas></canvas>';
  button = document.body.firstElementChild as HTMLElement;
  button.addEventListener('click', clicked);
  // jsdom lays nothing out, so every point is made to hit the button.
  document.elementFromPoint = () => button;
  remove = installPenTaps();
});
afterEach(() => {
  remove();
  vi.useRealTimers();
});

/**
 * The defaults make a valid tap: held for 50 ms and not moved.
 */
function tap(target: Element = button, { x = 50, moved = 0, held = 50 } = {}) {
  send(target, 'pointerdown', x);
  vi.advanceTimersByTime(held);
  send(target, 'pointerup', x + moved);
}

function send(target: Element, type: string, clientX: number) {
  // A mouse event with the pen's fields added is enough, since the listeners go by the event's
  // type and read only these fields and the coordinates.
  const event = new MouseEvent(type, { bubbles: true, cancelable: true, clientX, clientY: 50 });
  Object.assign(event, { pointerType: 'pen', pointerId: 7 });
  target.dispatchEvent(event);
}

it('makes the clicks where the browser makes none: the first late, the others at once', () => {
  tap();
  vi.advanceTimersByTime(319);
  expect(clicked).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(clicked).toHaveBeenCalledOnce();
  expect(clicked.mock.calls[0]?.[0]).toMatchObject({ deLapiz: true, detail: 1, clientX: 50 });
  tap();
  expect(clicked).toHaveBeenCalledTimes(2);
  // The browser's own click comes after all: it would be the same one again.
  send(button, 'click', 60);
  // The click at 60 is 10 pixels from the tap at 50, within the 24 allowed, and so is swallowed.
  expect(clicked).toHaveBeenCalledTimes(2);
  // A made click swallows just one of the browser's, so this one gets through.
  send(button, 'click', 60);
  expect(clicked).toHaveBeenCalledTimes(3);
});

// The browser's click 5 pixels away, before the wait is over, removes the listeners. The second
// tap then makes nothing, and the one click counted is the browser's.
it('leaves everything to a browser that makes them', () => {
  tap();
  send(button, 'click', 55);
  vi.advanceTimersByTime(400);
  tap();
  vi.advanceTimersByTime(400);
  expect(clicked).toHaveBeenCalledOnce();
});

// Movement and duration are each one past their limit, 10 pixels and 700 ms. The wait of 400 ms
// outlasts the 320 after which a click would be made.
it.each([
  ['a stroke', () => tap(button, { moved: 11 })],
  ['a long press', () => tap(button, { held: 701 })],
  ['a drawing', () => tap(document.querySelector('canvas') ?? button)],
])('%s is no tap', (_name, gesture) => {
  gesture();
  vi.advanceTimersByTime(400);
  expect(clicked).not.toHaveBeenCalled();
});
