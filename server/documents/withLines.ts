import { randomUUID } from 'node:crypto';
import { bloquesDeMarkdown } from '../../src/records/markdown';
import { CANALES_DE_VINCULO, type MessagingChannel } from '../../src/records/messaging';
import { type Bloque, conIds, parsearBloques, textoDeBloque } from '../../src/records/richContent';
import { blocksToHtml } from './asHtml';

/**
 * A stored text with more lines below, in the form that it is stored in. Lines that somebody wrote in a chat bear its
 * mark.
 */
export function withLines(
  content: string | null | undefined,
  markdown: string,
  via?: string,
): string {
  const added = blocksOf(markdown);
  const blocks = parsearBloques(content ?? '');
  if (!blocks) return content + blocksToHtml(added);
  const channel = CANALES_DE_VINCULO.find((each) => each === via);
  if (channel) markSource(added, channel);
  // An editor ends every text with an empty line of its own.
  const end = blocks.findLastIndex((block) => !isEmptyLine(block)) + 1;
  return JSON.stringify([...blocks.slice(0, end), ...added, ...blocks.slice(end)]);
}

function markSource([first]: Bloque[], channel: MessagingChannel): void {
  if (!first || !Array.isArray(first.content)) return;
  first.content = [{ type: 'sourceref', props: { channel } }, ...first.content];
}

/** Markdown as a text of its own is stored. */
export const storableText = (markdown: string): string => JSON.stringify(blocksOf(markdown));

const blocksOf = (markdown: string): Bloque[] => conIds(bloquesDeMarkdown(markdown), randomUUID);

const isEmptyLine = (block: Bloque) =>
  block.type === 'paragraph' && !textoDeBloque(block) && !block.children?.length;
