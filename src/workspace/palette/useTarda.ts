import { useEffect, useState } from 'react';

const PATIENCE = 250;

/** Whether something goes on for so long that it's worth telling. Short waits would only flicker. */
export function useTarda(activo: boolean): boolean {
  const [tarda, setTarda] = useState(false);
  useEffect(() => {
    if (!activo) return;
    const timer = setTimeout(() => setTarda(true), PATIENCE);
    return () => {
      clearTimeout(timer);
      setTarda(false);
    };
  }, [activo]);
  return tarda;
}
