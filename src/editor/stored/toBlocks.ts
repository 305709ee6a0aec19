import { traducir } from '../../i18n';
import { htmlATexto } from '../../records/html';
import { type Bloque, parsearBloques } from '../../records/richContent';
import { isEmptyLine } from '../input/insertBlocks';
import type { PartialRichBlock, RichEditor } from '../schema';
import { migrateStoredBlocks } from './migrate';
import { prepareStoredHtml } from './prepareHtml';

/** A stored text as the blocks that an editor shows. Fails where some of it would be lost. */
export function storedToBlocks(content: string, editor: RichEditor): PartialRichBlock[] {
  const stored = parsearBloques(content);
  if (stored) {
    const blocks = fitting(migrateStoredBlocks(stored), editor.schema) as PartialRichBlock[];
    return isEmptyLine(blocks.at(-1)) ? blocks : [...blocks, EMPTY_LINE];
  }
  const blocks = editor.tryParseHTMLToBlocks(prepareStoredHtml(content));
  if (blocks.length > 0) return blocks;
  if (htmlATexto(content)) throw new Unreadable(traducir('No se pudo cargar el documento.'));
  return [EMPTY_LINE];
}

/** A known block holds what an editor lets stand in it. One that isn't known stays, and the text isn't shown. */
const fitting = (blocks: readonly Bloque[], schema: RichEditor['schema']): Bloque[] =>
  blocks.map((block) => {
    const { type = '', content, children } = block;
    if (type in schema.inlineContentSchema) return { type: 'paragraph', content: [block] };
    const holds = schema.blockSchema[type as keyof typeof schema.blockSchema]?.content;
    const isLine = typeof content === 'string' || Array.isArray(content);
    return {
      ...block,
      ...(Boolean(content) && !isLine && holds === 'inline' && { content: [] }),
      ...(Boolean(content) && holds === 'none' && { content: undefined }),
      ...(children && { children: fitting(children, schema) }),
    };
  });

/** Its message is for the person who opened the text. */
export class Unreadable extends Error {}

const EMPTY_LINE: PartialRichBlock = { type: 'paragraph' };
