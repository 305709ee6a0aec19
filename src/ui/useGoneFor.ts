import { useEffect, useEffectEvent } from 'react';

/** What was made a moment ago may come after everything else has been read. */
const LATECOMERS = 2000;

/** Says that what somebody asked for is gone, once no reading that is under way can still bring it. */
export function useGoneFor(isMissing: boolean, tell: () => void): void {
  const giveUp = useEffectEvent(tell);
  useEffect(() => {
    if (!isMissing) return;
    const timer = setTimeout(() => giveUp(), LATECOMERS);
    return () => clearTimeout(timer);
  }, [isMissing]);
}
