import { randomUUID } from 'node:crypto';
import { bloquesDeMarkdown } from '../../src/records/markdown';
import { CANALES_DE_VINCULO, type MessagingChannel } from '../../src/records/messaging';
import { type Bloque, conIds, parsearBloques, textoDeBloque } from '../../src/records/richContent';
import { ADDED_LINES } from '../limits';
import { refuse } from '../refusal';
import { blocksToHtml } from './asHtml';

interface Added {
  /** The chat that somebody wrote them in: they bear its mark. */
  via?: string | undefined;
  /** Of which files they show more than a link. */
  isOwn?: IsOwn;
}

type IsOwn = (address: string) => boolean;

/** A stored text with more lines below, in the form that it is stored in. */
export function withLines(
  content: string | null | undefined,
  markdown: string,
  { via, isOwn }: Added = {},
): string {
  requireFewLines(markdown);
  const added = blocksOf(markdown, isOwn);
  const blocks = parsearBloques(content ?? '');
  if (!blocks) return content + blocksToHtml(added);
  const channel = CANALES_DE_VINCULO.find((each) => each === via);
  if (channel) markSource(added, channel);
  // An editor ends every text with an empty line of its own.
  const end = blocks.findLastIndex((block) => !isEmptyLine(block)) + 1;
  return JSON.stringify([...blocks.slice(0, end), ...added, ...blocks.slice(end)]);
}

/** Of what others bring, which may be nothing but lines. */
export function requireFewLines(markdown: string): void {
  let lines = 0;
  for (let at = 0; at >= 0 && lines <= ADDED_LINES; lines += 1) at = markdown.indexOf('\n', at + 1);
  if (lines > ADDED_LINES) refuse(413, 'El texto es demasiado largo.');
}

function markSource([first]: Bloque[], channel: MessagingChannel): void {
  if (!first || !Array.isArray(first.content)) return;
  first.content = [{ type: 'sourceref', props: { channel } }, ...first.content];
}

/** Markdown as a text of its own is stored. */
export const storableText = (markdown: string, isOwn?: IsOwn): string =>
  JSON.stringify(blocksOf(markdown, isOwn));

const blocksOf = (markdown: string, isOwn?: IsOwn): Bloque[] =>
  conIds(bloquesDeMarkdown(markdown, isOwn), randomUUID);

const isEmptyLine = (block: Bloque) =>
  block.type === 'paragraph' && !textoDeBloque(block) && !block.children?.length;
