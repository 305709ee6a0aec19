// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { suppressSidewaysWheel } from './browserHabits';

it.each([
  [30, 10, true],
  [-30, 10, true],
  [10, 30, false],
  [10, -10, false],
])('a wheel movement of %i sideways and %i down: cancelled %s', (deltaX, deltaY, cancelled) => {
  suppressSidewaysWheel();
  const event = new WheelEvent('wheel', { deltaX, deltaY, cancelable: true });
  window.dispatchEvent(event);
  expect(event.defaultPrevented).toBe(cancelled);
});
