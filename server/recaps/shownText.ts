import { isEmptyContent } from '../../src/records/isEmptyContent';
import type { Meeting } from '../../src/records/meeting';
import { stripPlaceholderValues } from '../../src/records/placeholders';
import { storableText } from '../documents/withLines';

/** The text of a recap as people see it. Until somebody writes there, its summary stands in its place. */
export const shownText = ({ notes, summary }: Pick<Meeting, 'notes' | 'summary'>): string =>
  isEmptyContent(notes) && summary?.trim()
    ? storableText(stripPlaceholderValues(summary.trim()))
    : (notes ?? '');
