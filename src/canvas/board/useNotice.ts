import { useCallback, useEffect, useRef, useState } from 'react';
import type { Board } from './context';

/** What was just done or refused, over the board. A new one takes the place of the last. */
export function useNotice() {
  const [notice, setNotice] = useState<{ kind: 'ok' | 'err'; text: string } | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const notify = useCallback<Board['notify']>((kind, text, duration = 4_000) => {
    setNotice({ kind, text });
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setNotice(null), duration);
  }, []);
  return { notice, notify };
}
