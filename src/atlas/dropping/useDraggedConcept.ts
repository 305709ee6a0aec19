import { useEffect, useState } from 'react';
import { type DraggedConcept, draggedConceptInMemory } from '../../ui/drag';

/** What is being dragged in this page, while it is. */
export function useDraggedConcept(): DraggedConcept | null {
  const [dragged, setDragged] = useState<DraggedConcept | null>(null);
  useEffect(() => {
    const heard = new AbortController();
    const options = { capture: true, signal: heard.signal };
    let timer: ReturnType<typeof setTimeout> | undefined;
    const end = () => {
      clearTimeout(timer);
      setDragged(null);
    };
    // Whatever is dragged says what it is after this listener has run.
    const start = () => {
      timer = setTimeout(() => setDragged(draggedConceptInMemory()));
    };
    window.addEventListener('dragstart', start, options);
    window.addEventListener('dragend', end, options);
    window.addEventListener('drop', end, options);
    return () => {
      clearTimeout(timer);
      heard.abort();
    };
  }, []);
  return dragged;
}
