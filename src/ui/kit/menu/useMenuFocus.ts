import { type KeyboardEvent, type RefObject, useLayoutEffect, useRef } from 'react';

const STEPS: Record<string, 1 | -1> = {
  ArrowDown: 1,
  ArrowRight: 1,
  ArrowUp: -1,
  ArrowLeft: -1,
};

/**
 * The keyboard works in the menu while it is open, and afterwards where it was before. `wanted`
 * names the entry to stand on once the entries have changed.
 */
export function useMenuFocus(menu: RefObject<HTMLElement | null>, takesFocus: boolean) {
  const wanted = useRef<string | null>(null);

  useLayoutEffect(() => {
    const box = menu.current;
    const before = document.activeElement;
    if (takesFocus) box?.focus({ preventScroll: true });
    return () => {
      if (!box?.contains(document.activeElement)) return;
      if (before instanceof HTMLElement) before.focus({ preventScroll: true });
    };
  }, [menu, takesFocus]);

  useLayoutEffect(() => {
    if (wanted.current === null) return;
    const key = wanted.current;
    wanted.current = null;
    const entries = entriesOf(menu.current);
    (entries.find(({ dataset }) => dataset.paso === key) ?? menu.current)?.focus({
      preventScroll: true,
    });
  });

  const onKeyDown = (event: KeyboardEvent) => {
    const entries = entriesOf(menu.current);
    const at = entries.findIndex((entry) => entry === document.activeElement);
    const next = target(event.key, at, entries.length);
    if (event.key === 'Tab') event.preventDefault();
    if (next === null) return;
    event.preventDefault();
    event.stopPropagation();
    entries[next]?.focus();
  };

  return { wanted, onKeyDown };
}

/** Which entry a key leads to; -1 stands for the menu itself. */
function target(key: string, at: number, count: number): number | null {
  if (key === 'Home') return 0;
  if (key === 'End') return count - 1;
  const step = STEPS[key];
  if (!step) return null;
  if (at < 0) return step > 0 ? 0 : count - 1;
  return (at + step + count) % count;
}

const entriesOf = (menu: HTMLElement | null) => [
  ...(menu?.querySelectorAll<HTMLElement>('[role="menuitem"]') ?? []),
];
