import { type PointerEvent, type RefObject, useEffect, useRef, useState } from 'react';
import {
  beginConceptDrag,
  endDrag,
  followPress,
  letTouchesDrag,
  type Point,
  placeDragLabel,
  rememberDraggedConcept,
} from '../../../ui/drag';
import { useLatest } from '../../../ui/useLatest';
import { useDocsActions, useDocsHost, useDocsLists, useDocsTabs } from '../../contexts';
import { conceptOfItem, itemOf, type TreeRow } from '../rows';
import { dropInto } from './dropInto';
import { type DropTarget, type Place, placeAt, positionIn } from './place';

export interface TreeDrag {
  row: TreeRow;
  target: DropTarget | null;
}

/** A closed document opens under what is held over it. */
const OPENS_AFTER_MS = 500;

/** Rows go by pointer to another place in the tree, or as a reference into a text or a canvas. */
export function useDocTreeDrag(area: RefObject<HTMLElement | null>) {
  const now = useLatest({ ...useDocsHost(), ...useDocsLists(), ...useDocsTabs() });
  const { place, expand } = useDocsActions();
  const [drag, setDrag] = useState<TreeDrag | null>(null);
  /** The name that goes with the pointer. */
  const label = useRef<HTMLDivElement>(null);
  const abandon = useRef<() => void>(undefined);
  useEffect(() => () => abandon.current?.(), []);
  useEffect(() => (area.current ? letTouchesDrag(area.current) : undefined), [area]);

  function placeOf(row: TreeRow, target: DropTarget | null): Place | null {
    const { canWrite, documents } = now();
    const isOwnPlace = row.type === 'document' && row.record.is_shared_root;
    return target && (canWrite || isOwnPlace) ? placeAt(row, target, documents) : null;
  }

  function targetAt(row: TreeRow, { x, y }: Point): DropTarget | null {
    const under = document.elementFromPoint(x, y);
    if (!under || !area.current?.contains(under)) return null;
    const over = under.closest<HTMLElement>('[data-doc-id]');
    const target: DropTarget = over
      ? {
          id: Number(over.dataset.docId),
          position: positionIn(over.getBoundingClientRect(), y, row),
        }
      : 'root';
    return placeOf(row, target) && target;
  }

  function drop(row: TreeRow, target: DropTarget | null, at: Point) {
    const found = placeOf(row, target);
    if (!found) {
      dropInto(row, at, now().openDocumentId);
      return;
    }
    void place(itemOf(row), found.parent, found.order);
    if (row.type !== 'document') expand(found.parent);
  }

  function start(event: PointerEvent, row: TreeRow, onHeld: (at: Point) => void) {
    let target: DropTarget | null = null;
    let opening: ReturnType<typeof setTimeout> | undefined;
    abandon.current = followPress(event, {
      onHeld,
      onStart() {
        beginConceptDrag('arbol');
        rememberDraggedConcept({ ...conceptOfItem(row), workspace_id: now().workspaceId });
        setDrag({ row, target });
      },
      onMove(at) {
        placeDragLabel(label.current, at);
        const next = targetAt(row, at);
        if (isSame(next, target)) return;
        target = next;
        setDrag({ row, target });
        clearTimeout(opening);
        if (next && next !== 'root' && next.position === 'inside') {
          opening = setTimeout(() => expand(next.id), OPENS_AFTER_MS);
        }
      },
      onEnd() {
        clearTimeout(opening);
        endDrag();
        setDrag(null);
      },
      onDrop: (at) => drop(row, target, at),
    });
  }
  return { drag, label, start };
}

const isSame = (a: DropTarget | null, b: DropTarget | null) =>
  a === b ||
  (a !== null &&
    b !== null &&
    a !== 'root' &&
    b !== 'root' &&
    a.id === b.id &&
    a.position === b.position);
