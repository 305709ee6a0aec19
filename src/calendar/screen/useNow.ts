import { useEffect, useMemo, useState } from 'react';
import { isoDay } from '../../records/days';
import type { LocalNow } from '../maps/events';

const MINUTE = 60_000;

/** The day and minute that it is, also for a page that stays open over midnight or wakes up. */
export function useNow(): LocalNow {
  const [now, setNow] = useState(read);
  useEffect(() => {
    const tick = () =>
      setNow((before) => {
        const next = read();
        return next.minutes === before.minutes && next.today === before.today ? before : next;
      });
    const timer = setInterval(tick, MINUTE / 4);
    document.addEventListener('visibilitychange', tick);
    return () => {
      clearInterval(timer);
      document.removeEventListener('visibilitychange', tick);
    };
  }, []);
  const { today, minutes } = now;
  return useMemo(() => ({ today, minutes }), [today, minutes]);
}

function read(): LocalNow {
  const now = new Date();
  return { today: isoDay(now), minutes: now.getHours() * 60 + now.getMinutes() };
}
