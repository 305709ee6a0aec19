import {
  blocksAsMarkdown,
  type MarkdownWriting,
  tableAsMarkdown,
  withEdges,
} from '../../src/records/blocksAsMarkdown';
import { htmlATexto, textosYEtiquetas } from '../../src/records/html';
import { addressOfChip } from '../../src/records/itemLinks';
import { parsearBloques } from '../../src/records/richContent';
import { type HtmlCell, type HtmlTable, piecesWithTables } from './htmlTables';

/** A stored text as Markdown, in whichever of the two forms it is stored. */
export function contentAsMarkdown(
  content: string | null | undefined,
  writing?: MarkdownWriting,
): string {
  const blocks = parsearBloques(content ?? '');
  return blocks ? blocksAsMarkdown(blocks, writing) : htmlAsMarkdown(content ?? '', writing);
}

/** The same for a model to read, to which a picture that stands in the text itself would be a million letters. */
export const asMaterial = (content: string | null | undefined): string =>
  contentAsMarkdown(content, { addressOf: (url) => (/^data:/i.test(url) ? '' : url) });

/** What stands for a tag, of those that texts are stored with. Of all others their words stay. */
const MARKS: Record<string, string> = {
  h1: '\n\n# ',
  h2: '\n\n## ',
  h3: '\n\n### ',
  h4: '\n\n#### ',
  h5: '\n\n##### ',
  p: '\n\n',
  '/p': '\n',
  pre: '\n\n```\n',
  '/pre': '\n```\n\n',
  blockquote: '\n\n> ',
  strong: '**',
  '/strong': '**',
  b: '**',
  '/b': '**',
  em: '*',
  '/em': '*',
  i: '*',
  '/i': '*',
  s: '~~',
  '/s': '~~',
  del: '~~',
  '/del': '~~',
  br: '\n',
  hr: '\n\n---\n\n',
  tr: '\n',
  td: ' ',
  th: ' ',
};

const BOXES: Record<string, string> = { true: '[x] ', false: '[ ] ' };

function htmlAsMarkdown(
  html: string,
  writing: MarkdownWriting = {},
  pieces = piecesWithTables(html),
): string {
  const { addressOf = (url) => url, isReadBack = false } = writing;
  const lists: { next: number }[] = [];
  const links: string[] = [];
  /** Each with the address of the item that it stands for, if any. */
  const spans: string[] = [];
  let text = '';
  /** To look at the end of the text itself at each tag takes long in a long one. */
  let end = '';
  const add = (words: string) => {
    text += words;
    end = (end + words).slice(-40);
  };
  /** The paragraph of an item or a quote stands in the line of its mark. */
  let isMarked = false;
  const put = (mark: string) => {
    add(mark);
    isMarked = /(?:^|\n)\s*(?:[->]|\d+\.)(?: \[[x ]\])? $/.test(end);
  };
  /** Of tables in this one the words are enough. */
  const wordsIn = ({ html }: HtmlTable | HtmlCell) =>
    htmlAsMarkdown(html, writing, textosYEtiquetas(html));
  const tableOf = (table: HtmlTable) =>
    tableAsMarkdown<HtmlCell>(table, (cell) => wordsIn(cell).replace(/\n+/g, '<br>'));
  pieces.forEach((piece, index) => {
    if (typeof piece !== 'string') {
      put(`\n\n${wordsIn(piece)}\n\n${tableOf(piece)}\n\n`);
      return;
    }
    if (index % 2 === 0) {
      const words = htmlATexto(piece);
      const [before, , after] = withEdges(piece);
      if (words) put(before + words + after);
      else if (piece && !/\n/.test(piece)) add(piece);
      return;
    }
    const name = /^<(\/?\w+)/.exec(piece)?.[1]?.toLowerCase() ?? '';
    const attribute = (key: string) =>
      new RegExp(`\\b${key}="([^"]*)"`, 'i').exec(piece)?.[1] ?? '';
    if (name === 'ul' || name === 'ol') {
      lists.push({ next: name === 'ol' ? 1 : 0 });
    } else if (name === '/ul' || name === '/ol') {
      lists.pop();
      if (lists.length === 0) put('\n\n');
    } else if (name === 'li') {
      const list = lists.at(-1);
      const mark = list?.next ? `${list.next++}. ` : `- ${BOXES[attribute('data-checked')] ?? ''}`;
      put(`\n${'  '.repeat(Math.max(0, lists.length - 1))}${mark}`);
    } else if (name === 'input' && attribute('type') === 'checkbox') {
      if (!/\[[x ]\] $/.test(end)) put(/\schecked\b/.test(piece) ? '[x] ' : '[ ] ');
    } else if (name === 'pre' && /\sdata-diagram=/.test(piece)) {
      put('\n\n```mermaid\n');
    } else if (name === 'a') {
      links.push(attribute('href'));
      put('[');
    } else if (name === '/a') {
      put(`](${addressOf(htmlATexto(links.pop() ?? ''))})`);
    } else if (name === 'span') {
      const id = htmlATexto(attribute('data-ref-id'));
      const chip = {
        type: `${attribute('data-ref')}ref`,
        props: { docId: id, recapId: id, canvasId: id },
      };
      const address =
        htmlATexto(attribute('data-ref-url')) || (isReadBack && addressOfChip(chip)) || '';
      spans.push(address);
      if (address) put('[');
    } else if (name === '/span') {
      const address = spans.pop();
      if (address) put(`](${addressOf(address)})`);
    } else if (name === 'img') {
      put(`![${htmlATexto(attribute('alt'))}](${addressOf(htmlATexto(attribute('src')))})`);
    } else if (!(isMarked && name === 'p') && !(lists.length > 0 && name === '/p')) {
      put(MARKS[name] ?? '');
    }
  });
  return text
    .replace(/(?<![ \t])[ \t]+\n/g, '\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
}
