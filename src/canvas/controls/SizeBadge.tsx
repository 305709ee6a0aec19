import { useEffect, useEffectEvent, useRef } from 'react';
import { useBoard } from '../board/context';
import type { AppState, ExcalidrawElement } from '../scene/types';
import styles from './hints.module.css';
import { boxAround } from './placeBar';
import { selectedOf } from './selection';
import { setHidden } from './setHidden';

/** How large it is that somebody draws, moves or resizes. */
export function SizeBadge() {
  const { api, toContainer } = useBoard();
  const badge = useRef<HTMLOutputElement>(null);
  const follow = useEffectEvent((elements: readonly ExcalidrawElement[], state: AppState) => {
    if (!badge.current) return;
    const measured = measuredOf(elements, state);
    setHidden(badge.current, measured.length === 0);
    if (measured.length === 0) return;
    const { left, top, right, bottom } = boxAround(measured);
    const size = `${Math.round(right - left)} × ${Math.round(bottom - top)}`;
    // What is moved keeps its size.
    if (badge.current.textContent !== size) badge.current.textContent = size;
    const { x, y } = toContainer((left + right) / 2, bottom);
    badge.current.style.transform = `translate(${x}px, ${y + 12}px) translateX(-50%)`;
  });
  useEffect(() => api.onChange(follow), [api]);
  useEffect(() => api.onPointerUp(() => badge.current?.toggleAttribute('hidden', true)), [api]);
  return <output ref={badge} className={styles.size} aria-hidden="true" hidden />;
}

function measuredOf(elements: readonly ExcalidrawElement[], state: AppState) {
  const { newElement, isResizing, selectedElementsAreBeingDragged: isDragging } = state;
  if (!newElement && !isResizing && !isDragging) return [];
  const those = newElement ? [newElement] : selectedOf(elements, state.selectedElementIds);
  return those.every(({ type }) => type === 'freedraw') ? [] : those;
}
