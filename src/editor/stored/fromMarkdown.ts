import { lexer, type Token, type Tokens } from 'marked';
import { type Bloque, parrafoDeTexto, textoInline } from '../../records/richContent';
import { hiddenEditor } from '../together/hiddenEditor';
import { HeldFormulas } from './formulas';
import { isKnownTag, linesOf, piecesOf, tidyLine } from './markdownLine';
import { prepareStoredHtml } from './prepareHtml';

interface Reading {
  /** Written hastily and not as a text that is wrapped at some width: each line stays one. */
  keepsLines?: boolean;
  /** Also formulas within a line, between single dollar signs. */
  hasInlineMath?: boolean;
}

/** A whole text that somebody wrote as Markdown. */
export function blocksFromMarkdown(markdown: string, reading: Reading = {}): Bloque[] {
  const { keepsLines = false, hasInlineMath = false } = reading;
  const held = new HeldFormulas(markdown.replace(/^\uFEFF/, '').replaceAll('\r\n', '\n'), {
    inline: hasInlineMath,
  });
  try {
    const text = outsideCode(held.text, (part) =>
      withWholeRules(keepsLines ? endLists(part) : part),
    );
    return blocksOf(lexer(text, { gfm: true, breaks: keepsLines }), held);
  } catch (error) {
    console.error('[markdown] read as plain lines:', error);
    return markdown.trim().split('\n').map(parrafoDeTexto);
  }
}

const FENCED = /(^[ \t>]*(?:```|~~~)[\s\S]*?(?:\n[ \t>]*(?:```|~~~)|$(?![\s\S])))/m;

const outsideCode = (text: string, change: (part: string) => string) =>
  text
    .split(FENCED)
    .map((part, index) => (index % 2 === 0 ? change(part) : part))
    .join('');

/** A line right below a list that isn't indented is no part of its last item to whoever writes hastily. */
const endLists = (text: string) =>
  text.replace(
    /^([ \t]*(?:[-*+]|\d{1,9}[.)])[ \t].*)\n(?=[^\s>#|`~])(?!(?:[-*+]|\d{1,9}[.)])[ \t])/gm,
    '$1\n\n',
  );

/** A table whose rule has fewer columns than its head is one all the same. */
const withWholeRules = (text: string) =>
  text.replace(/^(.*\|.*)\n([ \t]*:?-+:?[ \t]*)$/gm, (_, head: string, rule: string) => {
    const columns = head
      .trim()
      .replace(/^\||\|$/g, '')
      .split('|').length;
    return `${head}\n${Array(columns).fill(rule.trim()).join('|')}`;
  });

function blocksOf(tokens: readonly Token[], held: HeldFormulas): Bloque[] {
  const line = (inside: Token[] | undefined, block: Bloque) =>
    linesOf(piecesOf(inside ?? [], held), (content) => ({ ...block, content }));
  return (tokens as Tokens.Generic[]).flatMap((token): Bloque[] => {
    switch (token.type) {
      case 'heading':
        return line(token.tokens, { type: 'heading', props: { level: token.depth } });
      case 'paragraph':
        return line(token.tokens, { type: 'paragraph' });
      case 'text':
        return line(token.tokens ?? [token as Token], { type: 'paragraph' });
      case 'list':
        return itemsOf(token as Tokens.List, held);
      case 'blockquote':
        return blocksOf(token.tokens ?? [], held).map((block) =>
          block.type === 'paragraph' ? { ...block, type: 'quote' } : block,
        );
      case 'code':
        return [codeOf(token as Tokens.Code, held)];
      case 'hr':
        return [{ type: 'divider' }];
      case 'table':
        return [tableOf(token as Tokens.Table, held)];
      case 'html':
        return blocksOfHtml(held.restore(token.text));
      default:
        return [];
    }
  });
}

function itemsOf({ items, ordered, start }: Tokens.List, held: HeldFormulas): Bloque[] {
  return items.map(({ task, checked, tokens }, index) => {
    const [first, ...rest] = blocksOf(tokens, held);
    const isLine = first?.type === 'paragraph';
    const kind = ordered ? 'numberedListItem' : 'bulletListItem';
    return {
      type: task ? 'checkListItem' : kind,
      props: task
        ? { checked: Boolean(checked) }
        : { ...(ordered && index === 0 && Number(start) > 1 && { start: Number(start) }) },
      content: isLine ? first.content : [],
      children: isLine || !first ? rest : [first, ...rest],
    };
  });
}

const codeOf = ({ lang, text }: Tokens.Code, held: HeldFormulas): Bloque => ({
  type: 'codeBlock',
  props: { language: lang?.trim().split(/[\s,{]/)[0] || 'text' },
  content: [{ type: 'text', text: held.restore(text), styles: {} }],
});

function tableOf({ header, rows }: Tokens.Table, held: HeldFormulas): Bloque {
  // A cell holds words alone: a picture or formula in it stays as its name.
  const wordsOf = ({ tokens }: Tokens.TableCell) =>
    linesOf(piecesOf(tokens, held), (content) => ({ content })).flatMap(
      ({ content, props }) =>
        (content as object[]) ?? [
          { type: 'text', text: String(props?.name ?? props?.code ?? ''), styles: {} },
        ],
    );
  const cell = (token: Tokens.TableCell) => {
    const content = wordsOf(token);
    const { align } = token;
    return align ? { type: 'tableCell', content, props: { textAlignment: align } } : content;
  };
  return {
    type: 'table',
    content: {
      type: 'tableContent',
      headerRows: 1,
      rows: [header, ...rows].map((cells) => ({ cells: cells.map(cell) })),
    },
  };
}

/** What opens or closes beyond the piece that is read, and would hide it. */
const FOLDS = /<\/?(?:details|summary|center|picture|source)\b[^>]*>/gi;

/** HTML that stands by itself. What only looks like a tag is text. */
function blocksOfHtml(html: string): Bloque[] {
  const known = html
    .replace(/<!--[\s\S]*?(?:-->|$)/g, '')
    .replace(/<\/?[a-z][^<>]*>?/gi, (tag) => (isKnownTag(tag) ? tag : tag.replace('<', '&lt;')))
    .replace(FOLDS, '\n');
  if (!known.trim()) return [];
  const blocks = hiddenEditor().tryParseHTMLToBlocks(prepareStoredHtml(known)) as Bloque[];
  return blocks
    .map((block) =>
      Array.isArray(block.content) && block.type !== 'codeBlock'
        ? { ...block, content: tidyLine(block.content) }
        : block,
    )
    .filter(
      ({ type, content }) => type !== 'paragraph' || textoInline(content).replace('\u200b', ''),
    );
}
