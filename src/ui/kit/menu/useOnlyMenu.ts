import { useEffect, useEffectEvent } from 'react';

let closeOpenMenu: (() => void) | null = null;

/** A menu that opens closes the one that was open. */
export function useOnlyMenu(onClose: () => void): void {
  const close = useEffectEvent(onClose);
  useEffect(() => {
    const closeThis = () => close();
    closeOpenMenu?.();
    closeOpenMenu = closeThis;
    return () => {
      if (closeOpenMenu === closeThis) closeOpenMenu = null;
    };
  }, []);
}
