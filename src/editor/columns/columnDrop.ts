import {
  type BlockNoteEditorOptions,
  createExtension,
  fixLayoutBlock,
  fragmentToBlocks,
  isEmptyLayoutChild,
} from '@blocknote/core';
import type { Node } from 'prosemirror-model';
import { Plugin, type Transaction } from 'prosemirror-state';
import type {
  PartialRichBlock,
  RichBlock,
  RichBlocks,
  RichEditor,
  RichInlines,
  RichStyles,
} from '../schema';
import { followDrags, type SidePlace, sidePlaceAt } from './sidePlace';

/** Shows where a block would come to stand beside another. */
export const columnDropCursor = {
  hooks: {
    computeDropPosition({ view, event, defaultPosition }) {
      const place = sidePlaceAt(view, event);
      return place
        ? { pos: place.pos, orientation: `block-vertical-${place.side}` }
        : defaultPosition;
    },
  },
} satisfies BlockNoteEditorOptions<never, never, never>['dropCursor'];

/** A block that is dropped at the side of another one stands beside it from then on. */
export const columnDrop = createExtension(({ editor }) => ({
  key: 'columnDrop',
  runsBefore: ['dropCursor'],
  prosemirrorPlugins: [
    new Plugin({
      view: () => ({ destroy: followDrags() }),
      appendTransaction(changes, _, { doc, tr }) {
        const isDrop = changes.some((change) => change.getMeta('uiEvent') === 'drop');
        return isDrop ? withoutEmptyColumns(doc, tr) : null;
      },
      props: {
        handleDrop(view, event, slice, isMoved) {
          const place = sidePlaceAt(view, event);
          return (
            place !== null &&
            placeBeside(
              editor,
              place,
              fragmentToBlocks<RichBlocks, RichInlines, RichStyles>(slice.content),
              isMoved,
            )
          );
        },
      },
    }),
  ],
}))();

/** What was dragged elsewhere may have been all that a column held. */
function withoutEmptyColumns(doc: Node, change: Transaction): Transaction | null {
  doc.descendants((node, position) => {
    if (node.type.name !== 'columnList') return;
    const isEmptied = node.children.some(isEmptyLayoutChild);
    if (isEmptied) fixLayoutBlock(change, change.mapping.map(position));
  });
  return change.docChanged ? change : null;
}

function placeBeside(
  editor: RichEditor,
  { id, side }: SidePlace,
  dragged: RichBlock[],
  isMoved: boolean,
): boolean {
  const target = editor.getBlock(id);
  // A block can't stand beside itself, nor a row inside of a row.
  if (!target || dragged.length === 0 || dragged.some((block) => holds(block, id))) return false;
  if (dragged.some(({ type }) => type === 'columnList')) return false;
  const column = (...children: PartialRichBlock[]): PartialRichBlock => ({
    type: 'column',
    children,
  });
  const moved = column(...dragged.map(asCopy));
  editor.transact((change) => {
    if (target.type === 'column') {
      editor.insertBlocks([moved], target, side === 'left' ? 'before' : 'after');
    } else {
      const pair = side === 'left' ? [moved, column(target)] : [column(target), moved];
      editor.replaceBlocks([target], [{ type: 'columnList', children: pair }]);
    }
    // Last: a row that is left with one column is dissolved, perhaps the one with the target.
    if (isMoved) editor.removeBlocks(dragged.filter((block) => editor.getBlock(block)));
    nameCopies(change, isMoved);
  });
  return true;
}

const holds = (block: RichBlock, id: string): boolean =>
  block.id === id || block.children.some((child) => holds(child, id));

const COPY = ' (copy)';

/** The blocks that are dragged are still in the text when their copies come into it. */
const asCopy = ({ id, children, ...block }: RichBlock): PartialRichBlock =>
  ({ ...block, id: id + COPY, children: children.map(asCopy) }) as PartialRichBlock;

/** What was moved is still the same, also for a colleague who is writing there. */
function nameCopies(change: Transaction, isMoved: boolean) {
  change.doc.descendants(({ attrs: { id }, isTextblock }, at) => {
    const isCopy = String(id).endsWith(COPY);
    if (isCopy) change.setNodeAttribute(at, 'id', isMoved ? id.slice(0, -COPY.length) : null);
    return !isTextblock;
  });
}
