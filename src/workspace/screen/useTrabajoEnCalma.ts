import { useEffect } from 'react';

/** By then the screen has loaded what it needs itself. */
const CALM_MS = 4_000;

/**
 * Works in the background once the screen is calm, and again after as many milliseconds as the work
 * answers. `onFailure` is the pause after a failure: without its server the page can't even load what it
 * would work with.
 */
export function useTrabajoEnCalma(work: () => Promise<number | null>, onFailure: number) {
  useEffect(() => {
    let isGone = false;
    let timer = setTimeout(doWork, CALM_MS);
    async function doWork() {
      const pause = await work().catch(() => onFailure);
      if (pause !== null && !isGone) timer = setTimeout(doWork, pause);
    }
    return () => {
      isGone = true;
      clearTimeout(timer);
    };
  }, [work, onFailure]);
}
