const TABLE_RULE =
  /^[^\S\n]*\|?[^\S\n]*:?-{3,}:?[^\S\n]*(?:\|[^\S\n]*:?-{2,}:?[^\S\n]*)+\|?[^\S\n]*$/m;
const TABLE_LINE = /^[^|\n]*\|[^|\n]*\|.*$/gm;
const HEADING = /^#{1,6}[^\S\n]+\S/m;
const BULLET = /^[^\S\n]*[-*+][^\S\n]+\S/gm;
const NUMBER = /^[^\S\n]*\d+\.[^\S\n]+\S/gm;
const QUOTE = /^[^\S\n]*>[^\S\n]+\S/m;
const BOLD = /\*\*[^\s*][^\n*]*\*\*|(?:^|\s)__[^\n_]+__(?=\s|$)/;
const FENCE = '```';

const count = (text: string, pattern: RegExp) => text.match(pattern)?.length ?? 0;

const hasTable = (text: string) => TABLE_RULE.test(text) && count(text, TABLE_LINE) >= 2;

/** Whether a plain text uses signs of Markdown. */
export const looksLikeMarkdown = (text: string): boolean =>
  text.includes(FENCE) ||
  [HEADING, QUOTE, BOLD].some((sign) => sign.test(text)) ||
  hasTable(text) ||
  count(text, BULLET) + count(text, NUMBER) > 0;
