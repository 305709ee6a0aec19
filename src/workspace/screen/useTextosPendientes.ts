import { useEffect } from 'react';

/** By then the screen has loaded what it needs itself. */
const CALM_MS = 4_000;

/** Hands over what an earlier page wrote into shared texts without a connection. */
export function useTextosPendientes() {
  useEffect(() => {
    const timer = setTimeout(async () => {
      const { sendLeftChanges } = await import('../../editor/together/leftChanges');
      await sendLeftChanges();
    }, CALM_MS);
    return () => clearTimeout(timer);
  }, []);
}
