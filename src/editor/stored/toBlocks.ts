import { traducir } from '../../i18n';
import { htmlATexto } from '../../records/html';
import { parsearBloques } from '../../records/richContent';
import { isEmptyLine } from '../input/insertBlocks';
import type { PartialRichBlock, RichEditor } from '../schema';
import { migrateStoredBlocks } from './migrate';
import { prepareStoredHtml } from './prepareHtml';

/** A stored text as the blocks that an editor shows. Fails where some of it would be lost. */
export function storedToBlocks(content: string, editor: RichEditor): PartialRichBlock[] {
  const stored = parsearBloques(content);
  if (stored) {
    const blocks = migrateStoredBlocks(stored) as PartialRichBlock[];
    return isEmptyLine(blocks.at(-1)) ? blocks : [...blocks, EMPTY_LINE];
  }
  const blocks = editor.tryParseHTMLToBlocks(prepareStoredHtml(content));
  if (blocks.length > 0) return blocks;
  if (htmlATexto(content)) throw new Unreadable(traducir('No se pudo cargar el documento.'));
  return [EMPTY_LINE];
}

/** Its message is for the person who opened the text. */
export class Unreadable extends Error {}

const EMPTY_LINE: PartialRichBlock = { type: 'paragraph' };
