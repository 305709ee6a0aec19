import { useCallback, useEffect, useState, useSyncExternalStore } from 'react';
import { isSameText } from '../madeHere';
import { openTypedText } from './open';

/**
 * What somebody writes and sends as a whole, such as a comment. Until it is sent, which empties it, the device
 * keeps it: it is there again after a reload, and after a session that ended by itself.
 */
export function useUnsentText(key: string) {
  const [field, setField] = useState(() => openTypedText(key, ''));
  if (!isSameText(field.key, key)) setField(openTypedText(key, ''));
  useEffect(() => setField(openTypedText(key, '')), [key]);
  const text = useSyncExternalStore(field.subscribe, () => field.value);
  const change = useCallback(
    (next: (text: string) => string) => field.write(next(field.value)),
    [field],
  );
  return [text, change] as const;
}
