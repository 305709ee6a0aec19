import { type RefObject, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useFollowedScroll } from './useFollowedScroll';

/** Drawn before it scrolls into view. */
const AHEAD = 900;
/** A list that scrolls by less than this stays as it is drawn. */
const STEP = 300;
/** Until the list has a place on the screen. */
const FIRST_VIEW = { top: 0, height: 900 };

interface Entradas<Entry> {
  entries: readonly Entry[];
  keyOf: (entry: Entry) => string;
  /** About as high as it will be; its true height counts once it was drawn. */
  heightOf: (entry: Entry) => number;
}

/**
 * Draws, of a list of any length, what is near the part that is seen. `scroller` scrolls, and `list` in it
 * holds what is drawn, one element an entry, between two that take the room of the rest.
 */
export function useVentana<Entry>(
  scroller: RefObject<HTMLElement | null>,
  list: RefObject<HTMLElement | null>,
  { entries, keyOf, heightOf }: Entradas<Entry>,
) {
  const heights = useRef(new Map<string, number>());
  const [measured, setMeasured] = useState(0);
  const [view, setView] = useState(FIRST_VIEW);

  // biome-ignore lint/correctness/useExhaustiveDependencies: what was measured lies outside of React.
  const tops = useMemo(() => {
    const tops = new Float64Array(entries.length + 1);
    entries.forEach((entry, index) => {
      const height = heights.current.get(keyOf(entry)) ?? heightOf(entry);
      tops[index + 1] = (tops[index] ?? 0) + height;
    });
    return tops;
  }, [entries, measured, keyOf, heightOf]);

  useFollowedScroll(scroller, ({ scrollTop, clientHeight: height }) => {
    // A hidden list is shown again as it was.
    if (height === 0) return;
    const top = Math.floor(scrollTop / STEP) * STEP;
    setView((now) => (now.top === top && now.height === height ? now : { top, height }));
  });

  const total = tops[entries.length] ?? 0;
  // A list that got shorter is scrolled back by the browser, a moment later.
  const top = Math.min(view.top, total - view.height);
  const from = indexAt(tops, top - AHEAD);
  const to = Math.min(entries.length, indexAt(tops, top + view.height + STEP + AHEAD) + 1);

  // After every drawing: a name may take another line by now.
  useLayoutEffect(() => {
    const drawn = list.current?.children ?? [];
    let isNew = false;
    for (let index = from; index < to; index++) {
      const entry = entries[index];
      const height = (drawn[index - from + 1] as HTMLElement | undefined)?.offsetHeight;
      if (!entry || !height || heights.current.get(keyOf(entry)) === height) continue;
      heights.current.set(keyOf(entry), height);
      isNew = true;
    }
    if (isNew) setMeasured((times) => times + 1);
  });

  return {
    drawn: entries.slice(from, to),
    /** The room of what comes before and after it, in pixels. */
    before: tops[from] ?? 0,
    after: total - (tops[to] ?? total),
  };
}

/** The last entry that begins at or above this height. */
function indexAt(tops: Float64Array, height: number): number {
  let low = 0;
  let high = tops.length - 1;
  while (low < high) {
    const middle = (low + high + 1) >> 1;
    if ((tops[middle] ?? 0) <= height) low = middle;
    else high = middle - 1;
  }
  return low;
}
