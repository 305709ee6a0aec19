import { INLINE_MATH_PATTERN } from './inlineMath';
import { chipAt } from './itemLinks';
import type { Bloque } from './richContent';

type IsOwn = (url: string) => boolean;

/**
 * Markdown as blocks, as far as summaries, reports and assistants use it, and as `blocksAsMarkdown` writes it:
 * headings, lists in lists, boxes to tick, quotes, code, rules, tables, formulas, pictures and what lines lead to. What
 * isn't one of these is a paragraph. Models' texts are read here, too, and their pictures would call out: only those
 * that are `isOwn` show, and so do files.
 */
export function bloquesDeMarkdown(markdown: string, isOwn: IsOwn = () => false): Bloque[] {
  return blocksIn(markdown.replaceAll('\r\n', '\n').split('\n'), isOwn, 0);
}

/** Texts in items of items: deeper ones stand beside them. */
const MOST_LEVELS = 8;

function blocksIn(lines: readonly string[], isOwn: IsOwn, level: number): Bloque[] {
  const blocks: Bloque[] = [];
  /** The last item at each depth, to which deeper ones belong. */
  let items: { indent: number; block: Bloque }[] = [];
  let at = 0;

  while (at < lines.length) {
    const line = lines[at] ?? '';
    const item = ITEM.exec(line);
    if (item) {
      const [, space = '', mark = '', box, first = ''] = item;
      const indent = space.replaceAll('\t', '    ').length;
      const end = endOf(lines, at + 1, (each) => indentOf(each) <= indent || STARTS.test(each));
      const text = [first, ...lines.slice(at + 1, end).map((each) => each.trim())].join('\n');
      const block = {
        ...itemBlock(mark, box),
        content: lineaDeMarkdown(text, isOwn),
        children: [],
      };
      items = items.filter((above) => above.indent < indent);
      const siblings = items.at(-1)?.block.children ?? blocks;
      siblings.push(block);
      items.push({ indent, block });
      at = end;
      continue;
    }
    const isBlank = !line.trim();
    // What stands further in belongs to the item above.
    const margin = indentOf(line);
    const above = isBlank ? undefined : items.findLast(({ indent }) => indent < margin);
    if (above && level < MOST_LEVELS) {
      const end = endOf(lines, at + 1, (each) => each.trim() !== '' && indentOf(each) < margin);
      const inside = lines
        .slice(at, end)
        .map((each) => each.slice(Math.min(margin, indentOf(each))));
      above.block.children?.push(...blocksIn(inside, isOwn, level + 1));
      at = end;
      continue;
    }
    // A loose list goes on after an empty line.
    if (!isBlank) items = [];
    if (isBlank) at += 1;
    else at = readBlock(lines, at, blocks, isOwn);
  }
  return blocks;
}

const indentOf = (line: string) => line.length - line.trimStart().length;

const ITEM = /^([ \t]*)([-*+]|\d{1,9}[.)])[ \t]+(?:\[([ xX])\][ \t]+)?(.*)$/s;

function itemBlock(mark: string, box: string | undefined): Bloque {
  if (box !== undefined) return { type: 'checkListItem', props: { checked: box !== ' ' } };
  const start = Number.parseInt(mark, 10);
  return Number.isNaN(start)
    ? { type: 'bulletListItem', props: {} }
    : { type: 'numberedListItem', props: { start } };
}

/** Adds what begins at a line, and answers the line after it. */
function readBlock(lines: readonly string[], at: number, blocks: Bloque[], isOwn: IsOwn): number {
  const line = lines[at] ?? '';
  const heading = /^(#{1,6})\s+(\S.*)?$/s.exec(line);
  if (heading) {
    const [, signs = '', text = ''] = heading;
    blocks.push({
      type: 'heading',
      props: { level: signs.length },
      // Some close it with the same signs.
      content: lineaDeMarkdown(text.replace(/(?<!#)#+$/, '').trimEnd(), isOwn),
    });
    return at + 1;
  }
  if (/^\s*([-*_])(\s*\1){2,}\s*$/.test(line)) {
    blocks.push({ type: 'divider', props: {} });
    return at + 1;
  }
  const fence = /^\s*(`{3,}|~{3,})\s*(\S*)/.exec(line);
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
    const heads = cellsOf(line, isOwn);
    const sides = cellsOf(lines[at + 1] ?? '', isOwn).map((rule) => alignmentOf(wordsIn(rule)));
    const aligned = (cells: Piece[][]) =>
      heads.map((_, column) => {
        const content = cells[column] ?? [];
        const textAlignment = sides[column] ?? 'left';
        return sides.some((side) => side !== 'left')
          ? { type: 'tableCell', props: { textAlignment }, content }
          : content;
      });
    const rows = lines.slice(at + 2, end).map((row) => ({ cells: aligned(cellsOf(row, isOwn)) }));
    blocks.push({
      type: 'table',
      content: { type: 'tableContent', headerRows: 1, rows: [{ cells: aligned(heads) }, ...rows] },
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
  const [, name = '', url = ''] = PICTURE.exec(line.trim()) ?? [];
  if (url && isOwn(url)) {
    blocks.push({ type: 'image', props: { url, name: wordsIn(lineaDeMarkdown(name, isOwn)) } });
    return at + 1;
  }
  const isQuote = QUOTE.test(line);
  const end = endOf(lines, at + 1, (each) => QUOTE.test(each) !== isQuote || STARTS.test(each));
  const text = lines
    .slice(at, end)
    .map((each) => (isQuote ? each.replace(QUOTE, '') : each.trim()))
    .join('\n');
  blocks.push({ type: isQuote ? 'quote' : 'paragraph', content: lineaDeMarkdown(text, isOwn) });
  return end;
}

/** In lines. */
const LONGEST_FORMULA = 200;
/** With nothing behind it on its last line. */
const FORMULA = /^\s*\$\$([^$]+)\$\$[ \t]*(?=\n|$)/;

/** Alone in its line. */
const PICTURE = /^!\[([^\n]{0,1000})\]\(([^\s()]{1,2000})\)$/;

const QUOTE = /^\s*>\s?/;
/** What ends a paragraph: nothing, or something else. */
const STARTS = /^\s*$|^#{1,6}\s|^\s*(?:```|~~~|\$\$)|^\s*(?:[-*+]|\d{1,9}[.)])\s/;

function endOf(lines: readonly string[], from: number, isEnd: (line: string) => boolean): number {
  let at = from;
  while (at < lines.length && !isEnd(lines[at] ?? '')) at += 1;
  return at;
}

const alignmentOf = (rule: string) =>
  /^:.*:$/.test(rule) ? 'center' : rule.endsWith(':') ? 'right' : 'left';

const cellsOf = (row: string, isOwn: IsOwn) =>
  row
    .trim()
    .replace(/^\||(?<!\\)\|$/g, '')
    .split(/(?<!\\)\|/)
    .map((cell) => lineaDeMarkdown(cell.trim().replaceAll('\\|', '|'), isOwn));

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
    // Of a picture that doesn't show its name stays, and leads to it.
    /!?\[(?<words>(?:\\.|[^[\]\\]|\[[^[\]]{0,300}\]){0,1000})\]\(<?(?<href>(?:[^\s()<>]|\([^\s()<>]{0,300}\)){1,2000})>?(?:\s+(?:"[^"]{0,300}"|'[^']{0,300}'))?\)/,
    /<(?<address>https?:\/\/[^\s<>]{1,2000})>/,
    new RegExp(`(?<math>${INLINE_MATH_PATTERN.source.replace(/\((?!\?)/, '(?:')})`),
    /(?<br><br ?\/?>)/,
    /(?<amp>&amp;)(?=#?\w+;)/,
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

/** A line without its marks. */
const wordsIn = (pieces: readonly Piece[]): string =>
  pieces.map(({ text, content = [] }) => text ?? wordsIn(content)).join('');

/** A stored file among the words: whoever opens it is let in by their rights, and not by its address. */
const fileAt = ({ href, content }: { href: string; content: Piece[] }): Piece => ({
  type: 'fileref',
  props: { fileId: '', url: href, name: wordsIn(content), mime: '' },
});

interface Piece {
  type: string;
  href?: string;
  content?: Piece[];
  props?: Record<string, string>;
  text?: string;
  styles?: Styles;
}

function lineaDeMarkdown(text: string, isOwn: IsOwn, styles: Styles = {}): Piece[] {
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
    const { sign, code, words, href, address, math, br, amp } = groups;
    if (sign) say(sign);
    else if (br) say('\n');
    else if (amp) say('&');
    // In an editor it has no other look, and leads nowhere.
    else if (code) pieces.push(...plain(code, { code: true }));
    else if (math) pieces.push({ type: 'inlinemath', props: { code: math.slice(1, -1).trim() } });
    else if (address) pieces.push({ type: 'link', href: address, content: plain(address, styles) });
    else if (href) {
      const content = lineaDeMarkdown(words || href, isOwn, styles).map((piece) =>
        piece.styles?.code ? { ...piece, styles } : piece,
      );
      const link = { type: 'link', href, content };
      pieces.push(chipAt(href, wordsIn(content)) ?? (isOwn(href) ? fileAt(link) : link));
    } else {
      const [name = '', inside = ''] = Object.entries(groups).find(([, found]) => found) ?? [];
      pieces.push(...lineaDeMarkdown(inside, isOwn, { ...styles, ...STYLES[name] }));
    }
  }
  if (read < text.length) say(text.slice(read));
  return pieces;
}
