import {
  type Axis,
  autoScrollOnDragOver,
  startPointerAutoScroll,
  stopAutoScroll,
} from './autoScroll';
import { draggedConceptInMemory, listOf, rememberDraggedConcept } from './concept';
import './markers.css';

/**
 * While something is dragged the root element names its kind (data-arrastrando) and its origin is
 * marked (data-origen), so that the style sheet can show where it may be dropped. A draggable
 * element names its kind in data-arrastra, a drop zone the kinds it takes in data-suelta.
 */
let origins: Element[] = [];
let startTimer: ReturnType<typeof setTimeout> | undefined;

/** Called once for the page; returns the function that takes the listeners away. */
export function installDragMarkers(target: EventTarget = window): () => void {
  const installed = new AbortController();
  const options = { capture: true, signal: installed.signal };
  target.addEventListener('dragstart', markDragStart, options);
  target.addEventListener('dragover', autoScrollOnDragOver, options);
  target.addEventListener('dragend', endDrag, options);
  target.addEventListener('drop', endDrag, options);
  return () => {
    installed.abort();
    endDrag();
  };
}

/** Starts a drag that follows the pointer instead of the browser's own. */
export function beginConceptDrag(kind: string, axis: Axis | null = null): void {
  document.documentElement.dataset.arrastrando = kind;
  startPointerAutoScroll(axis);
}

/** Ends any drag, native or not. */
export function endDrag(): void {
  clearTimeout(startTimer);
  delete document.documentElement.dataset.arrastrando;
  for (const origin of origins) origin.removeAttribute('data-origen');
  origins = [];
  stopAutoScroll();

  // The handlers of the same drop run after this and still read the concept.
  const concept = draggedConceptInMemory();
  setTimeout(() => {
    if (draggedConceptInMemory() === concept) rememberDraggedConcept(null);
  });
}

function markDragStart({ target }: Event) {
  const dragged = target instanceof Element ? target.closest('[data-arrastra]') : null;
  const kind = dragged?.getAttribute('data-arrastra');
  if (!dragged || !kind) return;
  // Marks set at once would show in the picture that the browser takes of the dragged element.
  startTimer = setTimeout(() => {
    const zone = dragged.parentElement?.closest('[data-suelta]') ?? dragged;
    origins = [dragged, zone].filter((origin) => accepts(origin, kind));
    for (const origin of origins) origin.setAttribute('data-origen', '');
    document.documentElement.dataset.arrastrando = kind;
  });
}

function accepts(zone: Element, kind: string): boolean {
  return listOf(zone.getAttribute('data-suelta') ?? '').includes(kind);
}
