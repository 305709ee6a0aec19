import { type RefObject, useLayoutEffect, useState } from 'react';
import { between } from '../../records/between';
import { useFollowedScroll } from '../../ui/useFollowedScroll';

/** Drawn before it scrolls into view, in pixels. */
const AHEAD = 900;
/** So many lines of cards come and go at once. */
const STEP = 4;

/** Places of cards, and the room that those before and after take. */
interface CardWindow {
  from: number;
  to: number;
  before: number;
  after: number;
}

/**
 * Which of many cards are drawn: those near the part that is seen. All are as high, and `list` lays them out by
 * itself, in as many columns as fit; it gets the room of the others as its padding.
 */
export function useCardWindow(
  scroller: RefObject<HTMLElement | null>,
  list: RefObject<HTMLElement | null>,
  count: number,
): CardWindow {
  const [shown, setShown] = useState(allOf(count));

  const look = () => {
    const [area, cards] = [scroller.current, list.current];
    // A hidden list is shown again as it was.
    if (!area?.clientHeight || !cards) return;
    const card = cards.firstElementChild as HTMLElement | null;
    // The list got shorter than what was scrolled past.
    if (!card) return setShown(allOf(count));
    const { gridTemplateColumns, rowGap } = getComputedStyle(cards);
    const columns = gridTemplateColumns.split(' ').length;
    const line = card.offsetHeight + Number.parseFloat(rowGap);
    const lines = Math.ceil(count / columns);
    const top = area.scrollTop - cards.offsetTop;
    const lineAt = (height: number) => between(Math.floor(height / line / STEP) * STEP, 0, lines);
    let first = lineAt(top - AHEAD);
    let last = lineAt(top + area.clientHeight + AHEAD + STEP * line);
    // Whoever writes in a card, or is there by the keyboard, doesn't lose it.
    const held = document.activeElement?.matches(':focus-visible')
      ? [...cards.children].indexOf(document.activeElement.closest('li') as Element)
      : -1;
    if (held >= 0) {
      const at = Math.floor((shown.from + held) / columns);
      [first, last] = [Math.min(first, at), Math.max(last, at + 1)];
    }
    const next = {
      from: first * columns,
      to: last * columns,
      before: first * line,
      after: (lines - last) * line,
    };
    setShown((now) => (isSame(now, next) ? now : next));
  };

  // After every drawing: there may be more of them by now, or in other columns.
  useLayoutEffect(look);
  useFollowedScroll(scroller, look);
  return shown;
}

const allOf = (count: number): CardWindow => ({ from: 0, to: count, before: 0, after: 0 });

const isSame = (a: CardWindow, b: CardWindow) =>
  a.from === b.from && a.to === b.to && a.before === b.before && a.after === b.after;
