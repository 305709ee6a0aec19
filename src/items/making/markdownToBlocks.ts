import { newUuid } from '../../platform/uuid';
import { conIds } from '../../records/richContent';

/** A text that somebody brings along, as a document stores it. */
export async function markdownToBlocksJSON(markdown: string): Promise<string> {
  // Comes when somebody brings one.
  const { blocksFromMarkdown } = await import('../../editor/stored/fromMarkdown');
  const blocks = blocksFromMarkdown(markdown);
  return JSON.stringify(conIds(blocks.length > 0 ? blocks : [{ type: 'paragraph' }], newUuid));
}
