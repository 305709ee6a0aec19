import { blocksAsHtml, storedAsHtml } from '../../records/blocksAsHtml';
import { chipMarkup } from './chipMarkup';

const blocksToHtml = blocksAsHtml(chipMarkup);

/**
 * A stored text as simple HTML, to be read on a phone or aloud. A text that already is HTML comes back as it
 * is: like any other, it is cleaned where it gets into the page.
 */
export const blocksJsonToHtml = (content: string | null | undefined): string =>
  storedAsHtml(content, blocksToHtml);
