import { useEffect, useRef, useState } from 'react';

/** Answers, after a wait, whether what had asked is still shown. */
export function useAlive(): () => boolean {
  const alive = useRef(false);
  useEffect(() => {
    alive.current = true;
    return () => {
      alive.current = false;
    };
  }, []);
  const [isAlive] = useState(() => () => alive.current);
  return isAlive;
}
