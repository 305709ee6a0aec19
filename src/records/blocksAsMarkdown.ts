import type { Item } from './blocksAsHtml';
import { addressOfChip } from './itemLinks';
import { type Bloque, objectsIn } from './richContent';
import { cellsInPlace } from './tableCells';

export interface MarkdownWriting {
  /** Where a file lies for whoever reads the Markdown. */
  addressOf?: (url: string) => string;
  /** The text comes back: what it leads to is told with its address, and not by its title alone. */
  isReadBack?: boolean;
}

/** Blocks as the Markdown that every reader knows, and that `blocksFromMarkdown` reads back. */
export function blocksAsMarkdown(blocks: readonly Bloque[], writing: MarkdownWriting = {}): string {
  const { addressOf = (url) => url, isReadBack = false } = writing;
  const link = (words: string, url: string) => `[${words}](${addressIn(addressOf(url))})`;

  function write(blocks: readonly Bloque[]): string {
    let text = '';
    let before = '';
    let number = 0;
    for (const block of objectsIn<Bloque>(blocks)) {
      const { type = '', props = {} } = block;
      number = type === 'numberedListItem' ? Number(props.start) || number + 1 : 0;
      const mark = markOf(block, number);
      const written = mark === null ? blockOf(block) : itemOf(block, mark);
      if (!written) continue;
      // The items of one list stand together.
      if (text) text += mark !== null && before === type ? '\n' : '\n\n';
      text += written;
      before = type;
    }
    return text;
  }

  function itemOf({ content, children = [] }: Bloque, mark: string): string {
    const inside = write(children);
    const isList = children[0] !== undefined && markOf(children[0], 1) !== null;
    const text = [lineOf(content), inside].filter(Boolean).join(isList ? '\n' : '\n\n');
    // A box to tick is no part of the margin.
    const margin = ' '.repeat(mark.startsWith('-') ? 2 : mark.length);
    return mark + text.replace(/\n(?!\n|$)/g, `\n${margin}`);
  }

  function blockOf({ type = '', props = {}, content, children = [] }: Bloque): string {
    const code = String(props.code ?? '');
    const name = escaped(String(props.name || props.caption || ''));
    const url = String(props.url ?? '');
    const inside = write(children);
    const own = () => {
      switch (type) {
        case 'divider':
          return '---';
        case 'image':
          return url && `!${link(name, url)}`;
        case 'file':
        case 'video':
        case 'audio':
          return url && link(name || 'Archivo', url);
        case 'codeBlock':
          return fenced(wordsOf(content), String(props.language ?? '').replace(/^text$/, ''));
        case 'mermaid':
          return fenced(code, type);
        case 'math':
          return `$$\n${code}\n$$`;
        case 'table':
          return tableAsMarkdown<Item | Item[]>(content, (cell) =>
            inOneLine(Array.isArray(cell) ? cell : cell.content),
          );
        case 'heading':
          return lineOf(content) && `${'#'.repeat(Number(props.level) || 1)} ${inOneLine(content)}`;
        case 'quote':
          return lineOf(content).replace(/^/gm, '> ');
        default:
          return lineOf(content);
      }
    };
    return [own(), inside].filter(Boolean).join('\n\n');
  }

  const inOneLine = (content: unknown) => lineOf(content).replaceAll('\\\n', '<br>');

  const lineOf = (content: unknown): string =>
    safeAtStart(inlineOf(content).replaceAll('\u200b', '').trim()).replace(/(?<! ) *\n */g, '\\\n');

  function inlineOf(content: unknown): string {
    if (typeof content === 'string') return escaped(content);
    const line = new MarkedLine();
    for (const {
      type,
      text = '',
      href = '',
      content: inside,
      styles = {},
      props = {},
    } of objectsIn<Item>(content)) {
      if (type === 'text') line.add(text, styles);
      else if (type === 'link')
        line.put(betweenBreaks(inlineOf(inside), (words) => link(words, href)));
      else if (type === 'inlinemath') line.put(`$${props.code ?? ''}$`);
      else if (type === 'fileref' && props.url)
        line.put(link(escaped(props.name ?? ''), props.url));
      else {
        const words = escaped(props.title || props.name || '');
        const address = isReadBack && addressOfChip({ type, props });
        line.put(address ? link(words, address) : words);
      }
    }
    return line.end();
  }

  return write(blocks);
}

/** What an item of a list begins with; null for any other block. */
function markOf({ type, props }: Bloque, number: number): string | null {
  switch (type) {
    case 'bulletListItem':
    case 'toggleListItem':
      return '- ';
    case 'checkListItem':
      return `- [${props?.checked ? 'x' : ' '}] `;
    case 'numberedListItem':
      return `${number}. `;
    default:
      return null;
  }
}

/** What stands below the head of a column that isn't aligned to the left. */
const RULES: Record<string, string> = { center: ':-:', right: '--:' };

/** A stored table. `write` gives the words of a cell in one line; where another cell reaches, none stand. */
export function tableAsMarkdown<Cell extends object>(
  table: unknown,
  write: (cell: Cell) => string,
): string {
  const cells = cellsInPlace<Cell>(table);
  const [head = '', ...rest] = cells.map(
    (row) => `| ${row.map((cell) => cell && write(cell).replaceAll('|', '\\|')).join(' | ')} |`,
  );
  const rules = cells[0]?.map((cell) => RULES[sideOf(cell)] ?? '---') ?? [];
  return head && [head, `| ${rules.join(' | ')} |`, ...rest].join('\n');
}

const sideOf = (cell: object | null) => String((cell as Item | null)?.props?.textAlignment);

/** A text with the blanks before and behind it. A pattern would look for the last ones from each one on. */
export function withEdges(text: string): [before: string, inside: string, after: string] {
  const inside = text.trim();
  const begin = inside ? text.length - text.trimStart().length : text.length;
  return [text.slice(0, begin), inside, text.slice(begin + inside.length)];
}

/** From the outermost to the innermost. */
const MARKS = { bold: '**', italic: '*', strike: '~~' };
type Mark = keyof typeof MARKS;

/** Puts marks around neighbouring pieces, each once, and never around a blank at an edge. */
class MarkedLine {
  private text = '';
  private open: Mark[] = [];

  add(words: string, styles: Record<string, unknown>) {
    const [before, inside, after] = withEdges(words);
    const wanted = (Object.keys(MARKS) as Mark[]).filter((mark) => styles[mark]);
    const stays = this.open.findIndex((mark, index) => wanted[index] !== mark);
    if (stays >= 0) this.close(stays);
    this.text += before;
    if (!inside) return;
    for (const mark of wanted.slice(this.open.length)) {
      this.text += MARKS[mark];
      this.open.push(mark);
    }
    this.text += (styles.code ? betweenBreaks(inside, codeSpan) : escaped(inside)) + after;
  }

  put(written: string) {
    this.close(0);
    this.text += written;
  }

  end(): string {
    this.close(0);
    return this.text;
  }

  private close(from: number) {
    const marks = this.open.splice(from).reverse();
    const words = this.text.trimEnd();
    const blanks = this.text.slice(words.length);
    this.text = words + marks.map((mark) => MARKS[mark]).join('') + blanks;
  }
}

const wordsOf = (content: unknown): string =>
  typeof content === 'string'
    ? content
    : objectsIn<Item>(content)
        .map(({ text, content }) => text ?? wordsOf(content))
        .join('');

/** A break stands outside of what has marks of its own. */
const betweenBreaks = (text: string, mark: (line: string) => string) =>
  text
    .split('\n')
    .map((line) => (line.trim() ? mark(line) : line))
    .join('\n');

const longestRun = (text: string) =>
  Math.max(0, ...(text.match(/`+/g) ?? []).map((run) => run.length));

function fenced(code: string, language: string): string {
  const fence = '`'.repeat(Math.max(3, longestRun(code) + 1));
  return `${fence}${language}\n${code}\n${fence}`;
}

function codeSpan(code: string): string {
  const quotes = '`'.repeat(longestRun(code) + 1);
  const edge = code.startsWith('`') || code.endsWith('`') ? ' ' : '';
  return quotes + edge + code + edge + quotes;
}

const addressIn = (url: string) =>
  String(url).replace(
    /[\s()<>]/g,
    (sign) => `%${sign.charCodeAt(0).toString(16).padStart(2, '0')}`,
  );

/** Signs that would be taken for marks. What stands in brackets before an address is never long. */
const escaped = (text: string): string =>
  text
    .replace(
      /\\(?=[!-/:-@[-`{-~])|`|\*(?!\s)|(?<=\S)\*|(?<![\p{L}\d])_(?=\S)|(?<=\S)_(?![\p{L}\d])|~~|\[(?=[^\]\n]{0,300}\][([:])|<(?=[a-z/!?])/giu,
      '\\$&',
    )
    .replace(/&(?=#?\w+;)/g, '&amp;');

/** And those that would begin another kind of block. */
const safeAtStart = (text: string): string =>
  text
    .replace(/^(#{1,6}(?=\s|$)|[-+>](?=\s|$)|(?:[-=_]\s*){3,}$)/gm, '\\$1')
    .replace(/^(\d{1,9})([.)])(?=\s|$)/gm, '$1\\$2');
