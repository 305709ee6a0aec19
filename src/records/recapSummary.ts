import { isEmptyContent } from './isEmptyContent';
import type { Meeting } from './meeting';
import { stripPlaceholderValues } from './placeholders';

/** The summary of a recap as it stands, in Markdown: until somebody writes there, it is what the AI wrote. */
export const currentSummary = (
  { notes, summary }: Pick<Meeting, 'notes' | 'summary'>,
  contentAsMarkdown: (content: string) => string,
): string =>
  (notes && !isEmptyContent(notes)
    ? contentAsMarkdown(notes)
    : stripPlaceholderValues(summary ?? '')
  ).trim();
