import { useCallback, useEffect, useEffectEvent, useState, useSyncExternalStore } from 'react';
import { openTypedText } from './open';
import type { Merge, SaveState, TypedText } from './typedText';

interface Options<Value> {
  /** Gets the newer text that was found at the opening, so that the screen shows it. */
  onNewer?: (value: Value) => void;
  merge?: Merge<Value>;
}

const IDLE = () => 'idle' as const;
const NEVER = () => () => {};

/**
 * Saves a field of an item after a quiet moment, and at once when the person leaves it. The first
 * value under a key is what the server has. Each field of an item needs a key of its own; without
 * one, or without a value, nothing is saved.
 */
export function useAutosave<Value>(
  key: string | number | null | undefined,
  value: Value | undefined,
  save: (value: Value) => unknown,
  delay = 800,
  { onNewer, merge }: Options<Value> = {},
): { saveState: SaveState; flush: () => void } {
  const [typed, setTyped] = useState<TypedText<Value> | null>(null);
  const name = key === null || key === undefined || value === undefined ? '' : String(key);

  const openField = useEffectEvent(() => {
    if (!name || value === undefined) return null;
    const opened = openTypedText(name, value, merge);
    opened.saveWith(save, delay);
    if (opened.value !== value) onNewer?.(opened.value);
    return opened;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: one opening for every key.
  useEffect(() => setTyped(openField()), [name]);

  const follow = useEffectEvent((field: TypedText<Value>) => {
    if (value === undefined || field.key !== name) return;
    field.saveWith(save, delay);
    field.type(value, delay);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: whatever is typed.
  useEffect(() => {
    if (typed) follow(typed);
  }, [value]);

  // What an earlier page left may be found a moment later.
  const hear = useEffectEvent((field: TypedText<Value>) => {
    if (field.key === name && field.value !== value) onNewer?.(field.value);
  });
  useEffect(() => {
    let seen = typed?.value;
    return typed?.subscribe(() => {
      if (typed.value === seen) return;
      seen = typed.value;
      hear(typed);
    });
  }, [typed]);

  const saveState = useSyncExternalStore<SaveState>(
    typed?.subscribe ?? NEVER,
    typed ? () => typed.state : IDLE,
  );
  const flush = useCallback(() => void typed?.flush(), [typed]);
  return { saveState, flush };
}
