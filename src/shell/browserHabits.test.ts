// @vitest-environment jsdom
import { beforeAll, expect, it, vi } from 'vitest';
import { keepDoubleClicksToOneButton, suppressSidewaysWheel, zoomOf } from './browserHabits';

beforeAll(suppressSidewaysWheel);
beforeAll(keepDoubleClicksToOneButton);

it.each([
  [30, 10, true],
  [-30, 10, true],
  [10, 30, false],
  [10, -10, false],
])('a wheel movement of %i sideways and %i down: cancelled %s', (deltaX, deltaY, cancelled) => {
  const event = new WheelEvent('wheel', { deltaX, deltaY, cancelable: true });
  window.dispatchEvent(event);
  expect(event.defaultPrevented).toBe(cancelled);
});

it.each([
  ['scrolls towards what is hidden', 30, 0, false],
  ['goes nowhere beyond its beginning', -30, 0, true],
  ['goes nowhere beyond its end', 30, 400, true],
])('the wheel over a wide table %s', (_where, deltaX, scrollLeft, cancelled) => {
  document.body.innerHTML = '<div style="overflow-x: auto"><table></table></div>';
  const wide = document.body.firstElementChild as Element;
  Object.assign(wide, { scrollLeft });
  Object.defineProperties(wide, { clientWidth: { value: 600 }, scrollWidth: { value: 1000 } });
  const event = new WheelEvent('wheel', { deltaX, bubbles: true, cancelable: true });
  wide.firstElementChild?.dispatchEvent(event);
  expect(event.defaultPrevented).toBe(cancelled);
});

it('a thing is as large as all around it make it', () => {
  const zoomIn = (element: Element) => element.getAttribute('data-zoom') ?? '1';
  const styles = vi.spyOn(window, 'getComputedStyle');
  styles.mockImplementation((element) => ({ zoom: zoomIn(element) }) as CSSStyleDeclaration);
  document.documentElement.style.setProperty('--ui-zoom', '1.25');
  document.body.innerHTML =
    '<div data-zoom="1.25"><p></p><div data-zoom="0.8"><b>x</b></div></div>';
  const [line, drawn] = [document.querySelector('p'), document.querySelector('b')];
  const range = document.createRange();
  range.selectNodeContents(drawn as Element);
  expect([zoomOf(line as Element), zoomOf(drawn as Element), zoomOf(range)]).toEqual([1.25, 1, 1]);
  document.documentElement.style.removeProperty('--ui-zoom');
  expect(zoomOf(line as Element)).toBe(1);
  styles.mockRestore();
});

it.each([
  ['a double click on one button', ['a', 'a'], 100, ['a', 'a']],
  ['a double click whose row went away after its first half', ['a', 'b', 'b'], 100, ['a']],
  ['a double click that has closed the dialog over a list', ['a', 'behind'], 100, ['a']],
  ['two rows that somebody decides about one after the other', ['a', 'b'], 400, ['a', 'b']],
  [
    'a button that the next step has drawn anew',
    ['next', 'other next'],
    100,
    ['next', 'other next'],
  ],
])('%s', (_what, clicked, pauseMs, heard) => {
  document.body.innerHTML = `
    <button id="a">Discard: A</button><button id="b">Discard: B</button>
    <button id="next">Next</button><button id="other next">Next</button>
    <div id="behind"></div>`;
  const presses: string[] = [];
  document.body.onclick = ({ target }) => presses.push((target as Element).id);
  clicked.forEach((id, index) => {
    const event = new MouseEvent('click', { detail: index + 1, bubbles: true });
    Object.defineProperty(event, 'timeStamp', { value: 10_000 + index * pauseMs });
    document.getElementById(id)?.dispatchEvent(event);
  });
  expect(presses).toEqual(heard);
});
