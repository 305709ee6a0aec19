import { useCallback, useLayoutEffect, useRef } from 'react';

/** Answers the value of the last drawing, for what happens on the screen. The function never changes. */
export function useLatest<Value>(value: Value): () => Value {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return useCallback(() => latest.current, []);
}
