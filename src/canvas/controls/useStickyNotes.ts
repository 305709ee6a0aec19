/*
 * Turns pointer and key events on the board's container into sticky notes. N arms the tool, a
 * click on the canvas or Enter places a note and disarms it, and Tab goes on from the selected or
 * last placed note. Being armed is state, since cursor and class follow it; the last id is a ref,
 * as no rendering depends on it.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useBoard } from '../board/context';
import type { editorBehind } from '../board/native';
import { nextCentre, placeNote, sourceNote } from './stickyNotes';

const WRITING = 'input, textarea, [contenteditable=true]';

/** Notes by a click where they go, or by Enter in the middle, and by Tab one after another. */
export function useStickyNotes(editor: () => ReturnType<typeof editorBehind>, color: string) {
  const board = useBoard();
  const { api, container, canEdit, toScene } = board;
  const [isArmed, setArmed] = useState(false);
  const last = useRef<string | null>(null);

  const onPointerDown = useEffectEvent((event: PointerEvent) => {
    if (!isArmed || event.button !== 0 || !(event.target instanceof HTMLCanvasElement)) return;
    event.preventDefault();
    // Other listeners on this same container don't get the press either.
    event.stopImmediatePropagation();
    setArmed(false);
    last.current = placeNote(board, editor(), toScene(event.clientX, event.clientY), color);
  });
  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    if (event.ctrlKey || event.metaKey || event.altKey || !canEdit) return;
    const target = event.target as Element;
    if (event.key.toLowerCase() === 'n' && !target.closest(WRITING)) {
      event.preventDefault();
      event.stopPropagation();
      return setArmed((before) => !before);
    }
    if (event.key === 'Escape' && isArmed) return setArmed(false);
    // The Escape that the Tab branch dispatches passes through here again; coming from a text
    // field, it leaves the selection alone.
    if (event.key === 'Escape' && !target.closest(WRITING)) {
      // From then on Tab leads out of the board.
      last.current = null;
      board.change({ appState: { selectedElementIds: {} } });
    }
    if (event.key === 'Enter' && isArmed) {
      event.preventDefault();
      event.stopPropagation();
      setArmed(false);
      const { left, top, width, height } = container.getBoundingClientRect();
      const centre = toScene(left + width / 2, top + height / 2);
      last.current = placeNote(board, editor(), centre, color);
      return;
    }
    if (event.key !== 'Tab' || target.closest('[data-qv-panel-canvas]')) return;
    const source = sourceNote(board, last.current);
    // With no note to go on from, Tab keeps its usual job of moving the focus.
    if (!source) return;
    event.preventDefault();
    event.stopPropagation();
    // This stores what stands in the note.
    target
      .closest('.excalidraw-wysiwyg')
      ?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
    // Tab goes right, Shift+Tab below: from a note 200 wide at x 0, the next centre is at 100 +
    // 100 + 24 + 100 = 324.
    const centre = nextCentre(source, event.shiftKey);
    last.current = placeNote(board, editor(), centre, source.backgroundColor);
  });

  // Effect events see the newest state, so listeners are attached anew only when the container
  // changes.
  useEffect(() => {
    const listen = { capture: true };
    container.addEventListener('pointerdown', onPointerDown, listen);
    container.addEventListener('keydown', onKeyDown, listen);
    return () => {
      container.removeEventListener('pointerdown', onPointerDown, listen);
      container.removeEventListener('keydown', onKeyDown, listen);
    };
  }, [container]);
  useEffect(() => {
    container.classList.toggle('qv-sticky-armado', isArmed);
    if (!isArmed) return;
    api.setCursor('crosshair');
    return () => api.resetCursor();
  }, [api, container, isArmed]);
  return [isArmed, setArmed] as const;
}
