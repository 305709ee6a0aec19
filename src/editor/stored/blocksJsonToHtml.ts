import { blocksAsHtml } from '../../records/blocksAsHtml';
import { parsearBloques } from '../../records/richContent';
import { chipMarkup } from './chipMarkup';

const blocksToHtml = blocksAsHtml(chipMarkup);

/**
 * A stored text as simple HTML, to be read on a phone or aloud. A text that already is HTML comes back as it
 * is: like any other, it is cleaned where it gets into the page.
 */
export function blocksJsonToHtml(content: string | null | undefined): string {
  const blocks = content?.trim() ? parsearBloques(content) : [];
  return blocks ? blocksToHtml(blocks) : (content ?? '');
}
