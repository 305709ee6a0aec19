import { useEffect, useEffectEvent } from 'react';

/** Ctrl+F or Cmd+F searches in what is looked at, unless a dialog is open over it and has the keyboard. */
export function useFindKey(onFind: () => void, isHeard = true) {
  const find = useEffectEvent(onFind);
  useEffect(() => {
    if (!isHeard) return;
    const onKeyDown = (event: KeyboardEvent) => {
      if (!(event.metaKey || event.ctrlKey) || event.key.toLowerCase() !== 'f') return;
      if (event.target instanceof Element && event.target.closest('[role="dialog"]')) return;
      event.preventDefault();
      find();
    };
    window.addEventListener('keydown', onKeyDown);
    return () => window.removeEventListener('keydown', onKeyDown);
  }, [isHeard]);
}
