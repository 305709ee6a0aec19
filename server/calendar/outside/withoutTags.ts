import { linesOfContent } from '../../../src/records/plainText';

/** Not the "<https://…>" of a plain text. */
const TAG =
  /<\/?(?:a|b|br|div|em|font|h\d|html|i|li|ol|p|pre|span|strong|table|tbody|td|tr|u|ul)(?=[\s/>])/i;

/** What begins a line, also behind words that no tag ends. */
const LINE = /<(?=(?:div|h\d|li|p|pre|tr)[\s>])/gi;

/** The words of a description, which some calendars have as HTML. */
export const withoutTags = (description: string): string =>
  TAG.test(description) ? linesOfContent(description.replace(LINE, '\n<')).join('\n') : description;
