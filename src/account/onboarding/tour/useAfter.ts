import { useEffect, useEffectEvent } from 'react';

/** Does something once `what` has been the same for so long; nothing while it is null. */
export function useAfter(ms: number, what: string | null, act: () => void): void {
  const onTime = useEffectEvent(act);
  useEffect(() => {
    if (what === null) return;
    const timer = setTimeout(() => onTime(), ms);
    return () => clearTimeout(timer);
  }, [ms, what]);
}
