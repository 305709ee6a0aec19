import { textoPlano } from '../../records/lines/noteText';
import { stripPlaceholderValues } from '../../records/placeholders';
import { summaryMarkdownToHtml } from './summaryMarkdownToHtml';

/** Only letters and digits: an editor writes the same text with other marks. */
const wordsOf = (content: string) => textoPlano(content).replace(/[^\p{L}\p{N}]+/gu, '');

/** Whether somebody changed words of a summary since the AI wrote it, or wrote one by hand. */
export function wasEdited(shown: string, written: string | null | undefined): boolean {
  const now = wordsOf(shown);
  const before = summaryMarkdownToHtml(stripPlaceholderValues((written ?? '').trim()));
  return now !== '' && now !== wordsOf(before);
}
