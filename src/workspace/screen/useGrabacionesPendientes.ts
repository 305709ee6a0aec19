import { useEffect } from 'react';

/** By then the screen has loaded what it needs itself. */
const CALM_MS = 4_000;

/** Goes on with recordings whose page went away before their last words had come. */
export function useGrabacionesPendientes() {
  useEffect(() => {
    const timer = setTimeout(async () => {
      const { finishLeftRecordings } = await import('../../capture/kept');
      await finishLeftRecordings();
    }, CALM_MS);
    return () => clearTimeout(timer);
  }, []);
}
