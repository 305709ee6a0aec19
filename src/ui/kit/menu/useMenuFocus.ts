import { type KeyboardEvent, type RefObject, useLayoutEffect, useRef } from 'react';
import { indexByKey } from '../../arrowKeys';
import { useKeyboardWithin } from '../../useKeyboardWithin';

/**
 * The keyboard works in the menu while it is open, and afterwards where it was before. `wanted`
 * names the entry to stand on once the entries have changed.
 */
export function useMenuFocus(menu: RefObject<HTMLElement | null>, takesFocus: boolean) {
  const wanted = useRef<string | null>(null);

  useKeyboardWithin(menu, takesFocus);

  useLayoutEffect(() => {
    if (wanted.current === null) return;
    const entry = entriesOf(menu.current).find(({ dataset }) => dataset.paso === wanted.current);
    wanted.current = null;
    (entry ?? menu.current)?.focus({ preventScroll: true });
  });

  const onKeyDown = (event: KeyboardEvent) => {
    const way = menu.current?.dataset.forma === 'lista' ? WAYS[event.key] : undefined;
    const leading = way && menu.current?.querySelector<HTMLElement>(way);
    if (leading) {
      event.preventDefault();
      event.stopPropagation();
      return leading.click();
    }
    const entries = entriesOf(menu.current);
    const at = entries.findIndex((entry) => entry.contains(document.activeElement));
    const next = indexByKey(event.key, at, entries.length);
    if (event.key !== 'Tab' && next === null) return;
    event.preventDefault();
    event.stopPropagation();
    if (next !== null) entries[next]?.focus();
  };

  return { wanted, onKeyDown };
}

/** In a list the arrows to the sides lead into the entries of an entry, and out of them. */
const WAYS: Record<string, string> = {
  ArrowRight: '[aria-haspopup]:focus',
  ArrowLeft: '[data-paso="__volver"]',
};

const entriesOf = (menu: HTMLElement | null) => [
  ...(menu?.querySelectorAll<HTMLElement>('[role^="menuitem"]') ?? []),
];
