import { useState } from 'react';
import type { AtlasGraph } from './build';

/**
 * The entity that the graph shows with its neighbours alone; null where it shows all. It follows what is selected
 * while the graph is open, once that is drawn, and after that only the person.
 */
export function useFocus({ nodeById }: AtlasGraph, selectedId: string | null) {
  const [focusId, setFocusId] = useState<string | null>(null);
  const [seen, setSeen] = useState(selectedId);
  const [awaited, setAwaited] = useState<string | null>(null);
  if (seen !== selectedId) {
    setSeen(selectedId);
    setAwaited(selectedId);
    if (!selectedId) setFocusId(null);
  }
  if (awaited && nodeById.has(awaited)) {
    setAwaited(null);
    setFocusId(awaited);
  }
  return [focusId, setFocusId] as const;
}
