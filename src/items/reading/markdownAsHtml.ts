import { parse } from 'marked';

/** Markdown to be read and not written on. It may hold any HTML: `SafeHtml` cleans it. */
export const markdownAsHtml = (markdown: string): string =>
  parse(markdown, { async: false, gfm: true });
