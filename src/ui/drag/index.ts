export { startPointerAutoScroll, stopAutoScroll } from './autoScroll';
export {
  type DraggedConcept,
  draggedConceptInMemory,
  draggedConceptIs,
  getDraggedConcept,
  rememberDraggedConcept,
  setDraggedConcept,
} from './concept';
export { DragHandleIcon } from './DragHandleIcon';
export { DragLabel, placeDragLabel } from './DragLabel';
export { DropTarget } from './DropTarget';
export { bringsFiles } from './files';
export { beginConceptDrag, endDrag, installDragMarkers } from './markers';
export { followPress, ignoreClick, letTouchesDrag, type Point } from './pointerDrag';
export { dragByTouch } from './touchDrag';
