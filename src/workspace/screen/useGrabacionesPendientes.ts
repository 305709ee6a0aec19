import { useEffect } from 'react';

/** By then the screen has loaded what it needs itself. */
const CALM_MS = 4_000;
const AGAIN_MS = 15 * 60_000;

/** Goes on with recordings whose page went away, or gave up, before their last words had come. */
export function useGrabacionesPendientes() {
  useEffect(() => {
    const goOn = async () => {
      const { finishLeftRecordings } = await import('../../capture/kept');
      await finishLeftRecordings();
    };
    const first = setTimeout(goOn, CALM_MS);
    const later = setInterval(goOn, AGAIN_MS);
    return () => {
      clearTimeout(first);
      clearInterval(later);
    };
  }, []);
}
