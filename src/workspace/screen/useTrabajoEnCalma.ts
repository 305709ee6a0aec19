import { useEffect } from 'react';
import { onWindowEvent } from '../../backend/windowEvents';

/** By then the screen has loaded what it needs itself. */
const CALM_MS = 4_000;

/**
 * Works in the background once the screen is calm, and again after as many milliseconds as the work
 * answers. `onFailure` is the pause after a failure: without its server the page can't even load what it
 * would work with. Once that is back there may be more to do: another page may have been closed meanwhile.
 */
export function useTrabajoEnCalma(work: () => Promise<number | null>, onFailure: number) {
  useEffect(() => {
    let isGone = false;
    let isWorking = false;
    let timer = setTimeout(doWork, CALM_MS);
    async function doWork() {
      isWorking = true;
      const pause = await work().catch(() => onFailure);
      isWorking = false;
      if (pause !== null && !isGone) timer = setTimeout(doWork, pause);
    }
    const doAgain = () => {
      if (isWorking) return;
      clearTimeout(timer);
      timer = setTimeout(doWork, CALM_MS);
    };
    window.addEventListener('online', doAgain);
    const stop = onWindowEvent('qv:servidor-de-vuelta', doAgain);
    return () => {
      isGone = true;
      clearTimeout(timer);
      window.removeEventListener('online', doAgain);
      stop();
    };
  }, [work, onFailure]);
}
