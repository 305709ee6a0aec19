// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { installKeyboardAvoidance, liftFor } from './keyboardAvoidance';

// Without a tablet nothing would be installed. The zoom differs from 1 so that a lift given in
// screen pixels without conversion would fail the test.
vi.mock('../../platform/detect', () => ({
  isTablet: () => true,
  isIPadApp: () => false,
  getCssZoom: () => 1.25,
}));

// Of 600 visible pixels the margin of 12 leaves 588. A lower edge at 800 needs 212, but an upper
// edge at 100 allows only 88.
describe('how far a panel is lifted', () => {
  it.each([
    ['its lower edge is hidden', { top: 300, bottom: 800 }, 212],
    ['its upper edge would leave the view', { top: 100, bottom: 800 }, 88],
    ['it clears the keyboard', { top: 100, bottom: 588 }, 0],
    ['it fills the view', { top: 0, bottom: 800 }, 0],
  ])('when %s', (_name, panel, height) => expect(liftFor(panel, 600)).toBe(height));
});

describe('a field in a sheet at the lower edge', () => {
  let remove = () => {};
  let sheet: HTMLElement;

  beforeEach(() => {
    vi.useFakeTimers();
    vi.stubGlobal('innerHeight', 600);
    document.body.innerHTML = '<div style="position:fixed"><input><input type="checkbox"></div>';
    sheet = document.body.firstElementChild as HTMLElement;
    // The sheet's place on the screen follows the lift, as in a browser.
    vi.spyOn(sheet, 'getBoundingClientRect').mockImplementation(() => {
      // Turns the CSS pixels of the transform back into screen pixels: a lift of 112 is written as
      // 89.6px, and 89.6 × 1.25 moves the lower edge from 700 to 588.
      const shift = Number(/translateY\((.*)px\)/.exec(sheet.style.transform)?.[1] ?? 0) * 1.25;
      return { top: 300 + shift, bottom: 700 + shift } as DOMRect;
    });
    remove = installKeyboardAvoidance();
  });
  afterEach(() => {
    // Takes the listeners off the shared document, or they would answer the next test's events
    // too.
    remove();
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  it('rises with the sheet above the keyboard, whatever the interface zoom, and comes back', () => {
    const field = sheet.querySelector('input');
    field?.focus();
    // One millisecond short of the delay, so nothing has moved yet.
    vi.advanceTimersByTime(319);
    expect(sheet.style.transform).toBe('');
    vi.advanceTimersByTime(1);
    expect(sheet.getBoundingClientRect().bottom).toBe(588);

    // The second measurement finds the sheet already raised. It must count from the resting place,
    // or the sheet would seem clear of the keyboard and drop.
    field?.dispatchEvent(new FocusEvent('focusin', { bubbles: true }));
    vi.advanceTimersByTime(320);
    expect(sheet.getBoundingClientRect().bottom).toBe(588);

    field?.blur();
    expect(sheet.style.transform).toBe('');
  });

  it('stays for a checkbox', () => {
    sheet.querySelector<HTMLInputElement>('[type=checkbox]')?.focus();
    vi.advanceTimersByTime(320);
    expect(sheet.style.transform).toBe('');
  });
});
