import { type RefObject, useEffect } from 'react';
import type { EditorParts } from '../area/useEditor';
import { Copies } from './copies';
import { Drops } from './drops';
import { paste } from './pastes';

/** Hears of drops and pastes before the framework does, and of what is copied also after it. */
export function useInput(area: RefObject<HTMLElement | null>, parts: EditorParts, simple: boolean) {
  useEffect(() => {
    const element = area.current;
    if (!element) return;
    const drops = new Drops(parts, simple);
    const copies = new Copies(parts.editor);
    const listening = new AbortController();
    const options = { capture: true, signal: listening.signal };
    element.addEventListener('dragover', drops.onDragOver, options);
    element.addEventListener('drop', drops.onDrop, options);
    element.addEventListener('paste', (event) => paste(event, parts.editor, simple), options);
    for (const type of ['copy', 'cut'] as const) {
      element.addEventListener(type, copies.hear, options);
      element.addEventListener(type, copies.mend, { signal: listening.signal });
    }
    return () => listening.abort();
  }, [area, parts, simple]);
}
