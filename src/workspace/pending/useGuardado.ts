import { useEffect, useEffectEvent, useRef } from 'react';
import { openTypedText } from '../../backend/typedText';

const QUIET_MS = 800;

/** Saves what is written in a text without drawing anything anew at each letter. */
export function useGuardado(
  key: string,
  stored: string | undefined,
  save: (content: string) => Promise<unknown>,
) {
  const typed = useRef<ReturnType<typeof openTypedText<string>>>(undefined);
  const guardar = useEffectEvent(save);
  useEffect(() => {
    if (stored === undefined) return;
    const opened = openTypedText(key, stored);
    opened.saveWith((content) => guardar(content), QUIET_MS);
    typed.current = opened;
    return opened.subscribe(() => {});
  }, [key, stored]);
  return (content: string) => typed.current?.type(content, QUIET_MS);
}
