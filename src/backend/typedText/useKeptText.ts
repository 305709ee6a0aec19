import { useCallback, useEffect, useEffectEvent, useRef } from 'react';
import { useUnsentText } from './useUnsentText';

/**
 * The same as `useUnsentText` for a form that holds its words itself: `written` is what is to be kept of them, or
 * empty. What an earlier page left is found a moment later, and handed in while nothing is written. Returns what
 * drops it.
 */
export function useKeptText(
  key: string,
  written: string,
  onFound: (text: string) => void,
): () => void {
  const [kept, keep] = useUnsentText(key);
  const found = useEffectEvent(() => {
    if (kept && !written) onFound(kept);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: when it is found.
  useEffect(() => found(), [kept]);
  /** A form that was opened just now and is empty takes nothing back. */
  const hasWritten = useRef(false);
  useEffect(() => {
    if (!written && !hasWritten.current) return;
    hasWritten.current = written !== '';
    keep(() => written);
  }, [keep, written]);
  return useCallback(() => keep(() => ''), [keep]);
}
