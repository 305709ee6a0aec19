import { type RefObject, useCallback, useEffect, useRef, useState } from 'react';
import { isoDay } from '../../records/days';
import { textoPlano } from '../../records/lines/noteText';
import type { DayNote } from '../store/DayNote';

/** With less than this a day is as good as empty: looking at it is enough to make it the active one. */
const ALMOST_NOTHING = 20;

/** The day that the panel is about: where somebody writes, else the newest one. */
export function useActiveDate(
  days: readonly DayNote[],
  scroller: RefObject<HTMLElement | null>,
): [string | null, (date: string) => void] {
  const [chosen, setChosen] = useState<string | null>(null);
  const activate = useCallback((date: string) => setChosen(date), []);

  // The next morning it is about the new day, unless somebody is still writing.
  const today = useRef(isoDay());
  useEffect(() => {
    if (today.current === isoDay()) return;
    today.current = isoDay();
    if (!isInUse(days)) setChosen(null);
  }, [days]);

  useEffect(() => {
    const frame = scroller.current;
    if (!frame) return;
    let pending = 0;
    const follow = () => {
      pending ||= requestAnimationFrame(() => {
        pending = 0;
        const day = isInUse(days) ? undefined : firstInSight(days, frame);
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

const isInUse = (days: readonly DayNote[]): boolean =>
  days.some(({ element }) => element?.contains(document.activeElement));

function firstInSight(days: readonly DayNote[], frame: HTMLElement): DayNote | undefined {
  const { top, bottom } = frame.getBoundingClientRect();
  return days.find(({ element }) => {
    const box = element?.getBoundingClientRect();
    return box && box.bottom > top && box.top < bottom;
  });
}
