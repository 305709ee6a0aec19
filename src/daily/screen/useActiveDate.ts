import { type RefObject, useCallback, useEffect, useState } from 'react';
import { textoPlano } from '../../records/lines/noteText';
import type { DayNote } from '../store/DayNote';

/** With less than this a day is as good as empty: looking at it is enough to make it the active one. */
const ALMOST_NOTHING = 20;

/**
 * The day that the panel is about: where somebody writes, else the newest one. `activate(null)` goes
 * back to that.
 */
export function useActiveDate(
  days: readonly DayNote[],
  scroller: RefObject<HTMLElement | null>,
): [string | null, (date: string | null) => void] {
  const [chosen, setChosen] = useState<string | null>(null);
  const activate = useCallback((date: string | null) => setChosen(date), []);

  useEffect(() => {
    const frame = scroller.current;
    if (!frame) return;
    let pending = 0;
    const follow = () => {
      pending ||= requestAnimationFrame(() => {
        pending = 0;
        const day = days.some(({ element }) => element?.contains(document.activeElement))
          ? undefined
          : firstInSight(days, frame);
        if (day && textoPlano(day.getView().content).length < ALMOST_NOTHING) setChosen(day.date);
      });
    };
    frame.addEventListener('scroll', follow, { passive: true });
    return () => {
      frame.removeEventListener('scroll', follow);
      cancelAnimationFrame(pending);
    };
  }, [days, scroller]);

  return [chosen ?? days[0]?.date ?? null, activate];
}

function firstInSight(days: readonly DayNote[], frame: HTMLElement): DayNote | undefined {
  const { top, bottom } = frame.getBoundingClientRect();
  return days.find(({ element }) => {
    const box = element?.getBoundingClientRect();
    return box && box.bottom > top && box.top < bottom;
  });
}
