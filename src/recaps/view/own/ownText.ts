import { saveOwnPart } from '../../../backend/calls/recaps';
import type { Token } from '../../../backend/calls/request';
import type { RowId } from '../../../backend/events';
import { blocksJsonToHtml } from '../../../editor/stored/blocksJsonToHtml';
import { htmlToMarkdown } from '../../../items/export/htmlToMarkdown';
import { bloquesDeMarkdown } from '../../../records/markdown';

/** The server keeps it as Markdown, the editor reads and writes blocks. */
export const ownPartAsBlocks = (markdown = '') => JSON.stringify(bloquesDeMarkdown(markdown));

export const saveOwnBlocks = (recapId: RowId, blocks: string, token?: Token) =>
  saveOwnPart(recapId, htmlToMarkdown(blocksJsonToHtml(blocks)), token);
