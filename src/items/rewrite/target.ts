import type { RichTextEditorHandle } from '../../editor';
import type { RichBlock } from '../../editor/schema';
import { storedToBlocks } from '../../editor/stored/toBlocks';

/** What is to be written anew: some blocks of a text, or all of it. */
export interface Target {
  html: string;
  isWhole: boolean;
  /** The blocks by their ids, as they were when their text was read. */
  blocks: ReadonlyMap<string, string>;
}

/** The blocks that the selection touches; null where nothing is selected. */
export function selectedTarget(editor: RichTextEditorHandle, html?: string): Target | null {
  const blocks = editor.getSelection()?.blocks;
  if (!blocks?.length) return null;
  return {
    html: html ?? editor.blocksToHTMLLossy(blocks),
    isWhole: false,
    blocks: asTheyAre(blocks),
  };
}

export const wholeTarget = (editor: RichTextEditorHandle): Target => ({
  html: isBlank(editor) ? '' : editor.blocksToHTMLLossy(editor.document),
  isWhole: true,
  blocks: asTheyAre(editor.document),
});

const asTheyAre = (blocks: readonly RichBlock[]) =>
  new Map(blocks.map((block) => [block.id, JSON.stringify(block)]));

/** Neither words nor anything else that could be lost. */
export const isBlank = (editor: RichTextEditorHandle): boolean => editor.document.every(isEmpty);

const isEmpty = ({ type, content, children }: RichBlock): boolean =>
  type === 'paragraph' && !(content as unknown[])?.length && children.length === 0;

/**
 * Puts the new text where the old one was, in one step that can be undone. What was written there since the old
 * one was read stays beside it: "beside" says so. "gone": there is nothing to replace, or the answer held nothing.
 */
export function putInPlace(
  editor: RichTextEditorHandle,
  { isWhole, blocks }: Pick<Target, 'isWhole' | 'blocks'>,
  html: string,
): 'replaced' | 'beside' | 'gone' {
  const fresh = withAir(storedToBlocks(html, editor));
  const there = isWhole
    ? editor.document
    : [...blocks.keys()].flatMap((id) => (editor.getBlock(id) as RichBlock | undefined) ?? []);
  const [first] = there;
  if (fresh.length === 0 || !first) return 'gone';
  const old = there.filter(
    (block) => isEmpty(block) || JSON.stringify(block) === blocks.get(block.id),
  );
  if (old.length > 0) editor.replaceBlocks(old, fresh);
  else editor.insertBlocks(fresh, first, 'before');
  return old.length === there.length ? 'replaced' : 'beside';
}

type Blocks = ReturnType<typeof storedToBlocks>;

/** An empty line before each heading but the first. */
function withAir(blocks: Blocks): Blocks {
  const isAir = (block: Blocks[number] | undefined) =>
    block?.type === 'paragraph' && !block.content?.length;
  return blocks.flatMap((block, index) => {
    const needsAir = block.type === 'heading' && index > 0 && !isAir(blocks[index - 1]);
    return needsAir ? [{ type: 'paragraph' }, block] : [block];
  });
}
