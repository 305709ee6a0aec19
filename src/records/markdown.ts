import type { Bloque } from './richContent';

/**
 * Markdown as blocks, as far as summaries and reports use it: headings, lists in lists, boxes to tick,
 * quotes, code, rules, tables and formulas. What isn't one of these is a paragraph.
 */
export function bloquesDeMarkdown(markdown: string): Bloque[] {
  const lines = markdown.replaceAll('\r\n', '\n').split('\n');
  const blocks: Bloque[] = [];
  /** The last item at each depth, to which deeper ones belong. */
  let items: { indent: number; block: Bloque }[] = [];
  let at = 0;

  while (at < lines.length) {
    const line = lines[at] ?? '';
    const item = ITEM.exec(line);
    if (item) {
      const [, space = '', mark = '', box, text = ''] = item;
      const indent = space.replaceAll('\t', '    ').length;
      const block = { ...itemBlock(mark, box), content: lineaDeMarkdown(text), children: [] };
      items = items.filter((above) => above.indent < indent);
      const siblings = items.at(-1)?.block.children ?? blocks;
      siblings.push(block);
      items.push({ indent, block });
      at += 1;
      continue;
    }
    const isBlank = !line.trim();
    // A loose list goes on after an empty line.
    if (!isBlank) items = [];
    if (isBlank) at += 1;
    else at = readBlock(lines, at, blocks);
  }
  return blocks;
}

const ITEM = /^([ \t]*)([-*+]|\d{1,9}[.)])[ \t]+(?:\[([ xX])\][ \t]+)?(.*)$/s;

function itemBlock(mark: string, box: string | undefined): Bloque {
  if (box !== undefined) return { type: 'checkListItem', props: { checked: box !== ' ' } };
  const start = Number.parseInt(mark, 10);
  return Number.isNaN(start)
    ? { type: 'bulletListItem', props: {} }
    : { type: 'numberedListItem', props: { start } };
}

/** Adds what begins at a line, and answers the line after it. */
function readBlock(lines: readonly string[], at: number, blocks: Bloque[]): number {
  const line = lines[at] ?? '';
  const heading = /^(#{1,6})\s+(\S.*)?$/s.exec(line);
  if (heading) {
    const [, signs = '', text = ''] = heading;
    blocks.push({
      type: 'heading',
      props: { level: signs.length },
      // Some close it with the same signs.
      content: lineaDeMarkdown(text.replace(/(?<!#)#+$/, '').trimEnd()),
    });
    return at + 1;
  }
  if (/^\s*([-*_])(\s*\1){2,}\s*$/.test(line)) {
    blocks.push({ type: 'divider', props: {} });
    return at + 1;
  }
  const fence = /^\s*(```|~~~)\s*(\S*)/.exec(line);
  if (fence) {
    const [, mark = '', language = ''] = fence;
    const isEnd = (each: string) => each.trim().startsWith(mark);
    const end = endOf(lines, at + 1, isEnd);
    const text = lines.slice(at + 1, end).join('\n');
    blocks.push({ type: 'codeBlock', props: { language }, content: plain(text) });
    return end + 1;
  }
  if (line.includes('|') && /^(?=[^-]*-)[\s|:-]*$/.test(lines[at + 1] ?? '')) {
    const end = endOf(lines, at + 2, (each) => !each.includes('|'));
    const heads = cellsOf(line);
    const rows = lines.slice(at + 2, end).map((row) => {
      const cells = cellsOf(row);
      return { cells: heads.map((_, column) => cells[column] ?? []) };
    });
    blocks.push({
      type: 'table',
      content: { type: 'tableContent', headerRows: 1, rows: [{ cells: heads }, ...rows] },
    });
    return end;
  }
  if (line.trim().startsWith('$$')) {
    const [whole = '', code = ''] =
      FORMULA.exec(lines.slice(at, at + LONGEST_FORMULA).join('\n')) ?? [];
    if (whole) {
      if (code.trim()) blocks.push({ type: 'math', props: { code: code.trim() } });
      return at + whole.split('\n').length;
    }
  }
  const isQuote = QUOTE.test(line);
  const end = endOf(lines, at + 1, (each) => QUOTE.test(each) !== isQuote || STARTS.test(each));
  const text = lines
    .slice(at, end)
    .map((each) => (isQuote ? each.replace(QUOTE, '') : each.trim()))
    .join('\n');
  blocks.push({ type: isQuote ? 'quote' : 'paragraph', content: lineaDeMarkdown(text) });
  return end;
}

/** In lines. */
const LONGEST_FORMULA = 200;
/** With nothing behind it on its last line. */
const FORMULA = /^\s*\$\$([^$]+)\$\$[ \t]*(?=\n|$)/;

const QUOTE = /^\s*>\s?/;
/** What ends a paragraph: nothing, or something else. */
const STARTS = /^\s*$|^#{1,6}\s|^\s*(?:```|~~~|\$\$)|^\s*(?:[-*+]|\d{1,9}[.)])\s/;

function endOf(lines: readonly string[], from: number, isEnd: (line: string) => boolean): number {
  const found = lines.slice(from).findIndex(isEnd);
  return found < 0 ? lines.length : from + found;
}

const cellsOf = (row: string) =>
  row
    .trim()
    .replace(/^\||(?<!\\)\|$/g, '')
    .split(/(?<!\\)\|/)
    .map((cell) => lineaDeMarkdown(cell.trim().replaceAll('\\|', '|')));

type Styles = { bold?: true; italic?: true; strike?: true; code?: true };

const plain = (text: string, styles: Styles = {}) => [{ type: 'text', text, styles }];

/**
 * Marks of a line and links. None reaches far: a text full of them that nothing closes would take for
 * ever.
 */
const MARKS = new RegExp(
  [
    // A sign that is meant as itself, or a break within a line.
    /\\(?<sign>[\n!-/:-@[-`{-~])/,
    /`(?<code>[^`]{1,1000})`/,
    /\*\*(?=\S)(?<bold>.{1,1000}?)(?<=\S)\*\*(?!\*)/,
    /__(?=\S)(?<strong>.{1,1000}?)(?<=\S)__/,
    /~~(?=\S)(?<strike>.{1,1000}?)(?<=\S)~~/,
    /\*(?=\S)(?<italic>[^*]{1,1000}?)(?<=\S)\*/,
    /(?<![\p{L}\d])_(?=\S)(?<slanted>[^_]{1,1000}?)(?<=\S)_(?![\p{L}\d])/u,
    /\[(?<words>[^[\]]{1,1000})\]\((?<href>[^\s()]{1,2000})\)/,
  ]
    .map(({ source }) => source)
    .join('|'),
  'gu',
);

const STYLES: Record<string, Styles> = {
  bold: { bold: true },
  strong: { bold: true },
  strike: { strike: true },
  italic: { italic: true },
  slanted: { italic: true },
};

interface Piece {
  type: string;
  text?: string;
  styles?: Styles;
}

function lineaDeMarkdown(text: string, styles: Styles = {}): Piece[] {
  const pieces: Piece[] = [];
  const say = (words: string) => {
    const last = pieces.at(-1);
    if (last?.styles === styles) last.text += words;
    else pieces.push(...plain(words, styles));
  };
  let read = 0;
  for (const { 0: whole, index, groups = {} } of text.matchAll(MARKS)) {
    if (index > read) say(text.slice(read, index));
    read = index + whole.length;
    const { sign, code, words, href } = groups;
    if (sign) say(sign);
    // In an editor it has no other look, and leads nowhere.
    else if (code) pieces.push(...plain(code, { code: true }));
    else if (words) {
      const content = lineaDeMarkdown(words, styles).map((piece) =>
        piece.styles?.code ? { ...piece, styles } : piece,
      );
      const link = { type: 'link', href, content };
      pieces.push(link);
    } else {
      const [name = '', inside = ''] = Object.entries(groups).find(([, found]) => found) ?? [];
      pieces.push(...lineaDeMarkdown(inside, { ...styles, ...STYLES[name] }));
    }
  }
  if (read < text.length) say(text.slice(read));
  return pieces;
}
