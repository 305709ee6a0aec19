import { useEffect, useState } from 'react';
import { minutoYSegundo } from '../../records/durations';

/** How long something has been going on, second by second. Empty as long as its start is unknown. */
export function useTranscurrido(startedAt: number | undefined): string {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, []);
  return startedAt === undefined ? '' : minutoYSegundo(Math.max(0, now - startedAt) / 1000);
}
