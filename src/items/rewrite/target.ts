import type { RichTextEditorHandle } from '../../editor';
import { storedToBlocks } from '../../editor/stored/toBlocks';

/** What is to be written anew: some blocks of a text, or all of it. */
export interface Target {
  html: string;
  /** Null for the whole text, whatever it holds by then. */
  ids: readonly string[] | null;
}

/** The blocks that the selection touches; null where nothing is selected. */
export function selectedTarget(editor: RichTextEditorHandle, html?: string): Target | null {
  const blocks = editor.getSelection()?.blocks;
  if (!blocks?.length) return null;
  return { html: html ?? editor.blocksToHTMLLossy(blocks), ids: blocks.map(({ id }) => id) };
}

export const wholeTarget = (editor: RichTextEditorHandle): Target => ({
  html: isBlank(editor) ? '' : editor.blocksToHTMLLossy(editor.document),
  ids: null,
});

/** Neither words nor anything else that could be lost. */
export const isBlank = (editor: RichTextEditorHandle): boolean =>
  editor.document.every(
    ({ type, content, children }) =>
      type === 'paragraph' && !(content as unknown[])?.length && children.length === 0,
  );

/**
 * Puts the new text where the old one was, in one step that can be undone. Answers false where neither is there:
 * somebody deleted the blocks, or the answer held none.
 */
export function putInPlace(
  editor: RichTextEditorHandle,
  { ids }: Pick<Target, 'ids'>,
  html: string,
): boolean {
  const blocks = withAir(storedToBlocks(html, editor));
  const old = ids ? ids.filter((id) => editor.getBlock(id)) : editor.document.map(({ id }) => id);
  if (blocks.length === 0 || old.length === 0) return false;
  editor.replaceBlocks(old, blocks);
  return true;
}

type Blocks = ReturnType<typeof storedToBlocks>;

/** An empty line before each heading but the first. */
function withAir(blocks: Blocks): Blocks {
  const isEmpty = (block: Blocks[number] | undefined) =>
    block?.type === 'paragraph' && !block.content?.length;
  return blocks.flatMap((block, index) => {
    const needsAir = block.type === 'heading' && index > 0 && !isEmpty(blocks[index - 1]);
    return needsAir ? [{ type: 'paragraph' }, block] : [block];
  });
}
