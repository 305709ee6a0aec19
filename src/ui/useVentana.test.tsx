// @vitest-environment jsdom
import { act, type RefObject, useRef } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { fire, render } from './testing';
import { useVentana } from './useVentana';

const LIST = {
  entries: Array.from({ length: 1_000 }, (_, index) => index),
  keyOf: String,
  heightOf: () => 50,
};

/** What scrolls belongs to the frame around, and appears together with the list. */
function Frame() {
  const scroller = useRef<HTMLDivElement>(null);
  return (
    <main ref={scroller}>
      <List scroller={scroller} />
    </main>
  );
}

function List({ scroller }: { scroller: RefObject<HTMLDivElement | null> }) {
  const list = useRef<HTMLDivElement>(null);
  const { drawn, before, after } = useVentana(scroller, list, LIST);
  return (
    <div ref={list}>
      <hr data-room={before} />
      {drawn.map((entry) => (
        <p key={entry}>{entry}</p>
      ))}
      <hr data-room={after} />
    </div>
  );
}

beforeEach(() => {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(600);
  // Even ones turn out to be higher than expected.
  vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockImplementation(function (
    this: HTMLElement,
  ) {
    return Number(this.textContent) % 2 ? 50 : 70;
  });
});

test('a long list draws what is near the part that is seen, and keeps the room of the rest', () => {
  const { container } = render(<Frame />);
  const scroller = container.querySelector('main') as HTMLElement;
  const shown = () => {
    const entries = [...container.querySelectorAll('p')].map((each) => Number(each.textContent));
    const [before = 0, after = 0] = [...container.querySelectorAll('hr')].map((each) =>
      Number(each.dataset.room),
    );
    return { first: entries[0] ?? -1, last: entries.at(-1) ?? -1, before, after };
  };
  const top = shown();
  expect([top.first, top.before]).toEqual([0, 0]);
  expect(top.last).toBeLessThan(50);

  scroller.scrollTop = 1e6;
  act(() => fire(scroller, new Event('scroll')));
  const end = shown();
  expect([end.last, end.after]).toEqual([999, 0]);
  expect(end.first).toBeGreaterThan(940);
  // What was measured at the top counts there still.
  expect(end.before).toBeGreaterThan(end.first * 50);
});
