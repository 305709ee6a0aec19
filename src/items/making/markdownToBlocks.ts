import { newUuid } from '../../platform/uuid';
import { conIds } from '../../records/richContent';

/** What other programs note about a text before it begins. */
const FRONT_MATTER = /^\ufeff?---[ \t]*\r?\n(?=[^\s:][^\n:]*:)([\s\S]*?)\r?\n---[ \t]*(?:\r?\n|$)/;

/** A text that somebody brings along, as a document stores it. */
export async function markdownToBlocksJSON(markdown: string): Promise<string> {
  // Comes when somebody brings one.
  const { blocksFromMarkdown } = await import('../../editor/stored/fromMarkdown');
  const [whole = '', noted] = FRONT_MATTER.exec(markdown) ?? [];
  const blocks = blocksFromMarkdown(markdown.slice(whole.length), { hasInlineMath: true });
  if (noted) {
    const content = [{ type: 'text', text: noted.replaceAll('\r\n', '\n'), styles: {} }];
    blocks.unshift({ type: 'codeBlock', props: { language: 'yaml' }, content });
  }
  return JSON.stringify(conIds(blocks.length > 0 ? blocks : [{ type: 'paragraph' }], newUuid));
}
