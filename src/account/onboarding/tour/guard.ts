import { useEffect, useEffectEvent } from 'react';
import type { Paso } from './pasos';

export const EVENTOS_BLOQUEADOS_EN_TOUR = [
  ...['pointerdown', 'mousedown', 'click', 'dblclick', 'contextmenu', 'touchstart', 'dragstart'],
];

const isIn = (element: Element, names: readonly string[] = []) =>
  names.some((name) => element.closest(`[data-tour="${name}"]`));

/** Whether a press may have its effect. What lies over the page, such as a menu, is free. */
export function isLetThrough(target: EventTarget | null, { allow, deny }: Paso): boolean {
  if (!(target instanceof Element) || !target.closest('#root')) return true;
  return isIn(target, allow) && !isIn(target, deny);
}

/** While a step shows something, presses beside it have no effect but `onRefused`. */
export function useGuard(paso: Paso, isActive: boolean, onRefused: () => void): void {
  const hear = useEffectEvent((event: Event) => {
    if (isLetThrough(event.target, paso)) return;
    event.preventDefault();
    event.stopPropagation();
    if (event.type === 'pointerdown') onRefused();
  });
  useEffect(() => {
    if (!isActive) return;
    const listener = (event: Event) => hear(event);
    const options = { capture: true, passive: false };
    for (const name of EVENTOS_BLOQUEADOS_EN_TOUR) {
      document.addEventListener(name, listener, options);
    }
    return () => {
      for (const name of EVENTOS_BLOQUEADOS_EN_TOUR) {
        document.removeEventListener(name, listener, options);
      }
    };
  }, [isActive]);
}
