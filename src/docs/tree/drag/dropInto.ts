import { referenceTo } from '../../../items/references';
import type { Point } from '../../../ui/drag';
import type { TreeItem } from '../rows';

const CANVAS = '.qv-canvas-editor';
/** Whatever shows a text that takes items of the tree. */
const TEXT = '[data-suelta~="arbol"]';
const EDITOR = '.bn-editor';

/**
 * Puts a reference to an item into the canvas or the text at that place. Answers whether there is one:
 * nothing else then happens to the item.
 */
export function dropInto(item: TreeItem, { x, y }: Point, openDocumentId: number | null): boolean {
  const under = document.elementFromPoint(x, y);
  // Texts and boards point to neither.
  if (item.type === 'clip' || item.type === 'artifact') return false;
  const { data, canvas } = referenceTo(item);

  const board = under?.closest<HTMLElement>(CANVAS);
  if (board) {
    const isItself = item.type === 'canvas' && board.dataset.qvCanvasId === String(item.record.id);
    const detail = { ref: canvas, clientX: x, clientY: y };
    if (!isItself) board.dispatchEvent(new CustomEvent('qv-canvas-insert-ref', { detail }));
    return true;
  }

  const text = under?.closest(TEXT);
  if (!text) return false;
  const isItself = item.type === 'document' && item.record.id === openDocumentId;
  if (!isItself) {
    const dataTransfer = new DataTransfer();
    for (const [type, value] of Object.entries(data)) {
      dataTransfer.setData(type, JSON.stringify(value));
    }
    const place = { clientX: x, clientY: y, bubbles: true, cancelable: true };
    const editor = under?.closest(EDITOR) ? under : text.querySelector(EDITOR);
    editor?.dispatchEvent(new DragEvent('drop', { ...place, dataTransfer }));
  }
  return true;
}
