import { type PointerEvent, useEffect, useRef, useState } from 'react';
import type { Document } from '../../records/document';
import {
  beginConceptDrag,
  endDrag,
  followPress,
  letTouchesDrag,
  type Point,
  placeDragLabel,
  rememberDraggedConcept,
} from '../../ui/drag';
import { useFilesActions } from '../contexts';

/** A closed folder opens under what is held over it. */
const OPENS_AFTER_MS = 500;

/** Folders go by pointer into others. */
export function useFolderDrag() {
  const { move, expand } = useFilesActions();
  const area = useRef<HTMLDivElement>(null);
  const label = useRef<HTMLDivElement>(null);
  const abandon = useRef<() => void>(undefined);
  const [drag, setDrag] = useState<{ folder: Document; over: number | null } | null>(null);
  useEffect(() => () => abandon.current?.(), []);
  useEffect(() => (area.current ? letTouchesDrag(area.current) : undefined), []);

  const folderAt = ({ x, y }: Point, dragged: Document): number | null => {
    const row = document.elementFromPoint(x, y)?.closest<HTMLElement>('[data-folder-id]');
    const id = Number(row?.dataset.folderId);
    return id && id !== dragged.id ? id : null;
  };

  function start(event: PointerEvent, folder: Document) {
    let over: number | null = null;
    let opening: ReturnType<typeof setTimeout> | undefined;
    abandon.current = followPress(event, {
      onStart() {
        const { id, workspace_id, name: titulo } = folder;
        beginConceptDrag('carpeta');
        rememberDraggedConcept({ tipo: 'documento', id, workspace_id, titulo });
        setDrag({ folder, over });
      },
      onMove(at) {
        placeDragLabel(label.current, at);
        const next = folderAt(at, folder);
        if (next === over) return;
        over = next;
        setDrag({ folder, over });
        clearTimeout(opening);
        if (next !== null) opening = setTimeout(() => expand(next), OPENS_AFTER_MS);
      },
      onEnd() {
        clearTimeout(opening);
        endDrag();
        setDrag(null);
      },
      onDrop() {
        if (over !== null) move({ type: 'document', record: folder }, over);
      },
    });
  }
  return { area, label, drag, start };
}
