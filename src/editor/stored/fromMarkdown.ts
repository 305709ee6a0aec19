import { traducir } from '../../i18n';
import { isRecord } from '../../records/isRecord';
import { bloquesDeMarkdown } from '../../records/markdown';
import { type Bloque, parrafoDeTexto, textoInline } from '../../records/richContent';
import { hiddenEditor } from '../together/hiddenEditor';

/** The tags by which people help themselves where Markdown has no marks. */
const HTML =
  'b|big|blockquote|br|caption|center|code|dd|del|details|div|dl|dt|em|figcaption|figure|font|h[1-6]|hr|i|ins|kbd|li|mark|ol|p|picture|pre|s|section|small|source|span|strong|su[bp]|summary|table|tbody|t[dhr]|tfoot|thead|u|ul|video';

/**
 * What the framework's own reading lacks or loses: tables whose rows differ, links without words, formulas,
 * pictures within a line, and words in angle brackets. Code comes first, and stays as it is, whatever stands in it.
 */
const PARTS = new RegExp(
  [
    /^[ \t>]*(?:(?:[-*+]|\d{1,9}[.)])[ \t]+)?(?<fence>```|~~~).*(?:\n(?![ \t>]*\k<fence>).*)*(?:\n.*)?/,
    /^(?<table>(?=.*\|).*\n[ \t]*\|?[ \t]*:?-+:?[ \t]*(?:\|[ \t]*:?-+:?[ \t]*)*\|?[ \t]*$(?:\n(?=.*\|).*)*)/,
    /`[^`\n]+`/,
    /\[\]\((?<unnamed>[^\s()]{1,2000})\)/,
    /\$\$(?<formula>[\s\S]*?)\$\$/,
    /\[?!\[(?<words>[^\]\n]{0,1000})\]\((?<address>[^\s()]{1,2000})[^()\n]{0,1000}\)(?:\]\([^()\n]{0,2000}\))?/,
    /(?<tag><img\s[^>]{1,2000}>)/,
    // "List<String>", or "<name>" for what is still to be filled in: no tag of HTML, which would be left out.
    new RegExp(
      `(?<sign><)(?=/?[a-z])(?!/?(?:a(?=>|\\s+[\\w-]+=)|(?:${HTML})(?![\\w-]))|https?:|mailto:|[^\\s<>@]+@)`,
    ),
  ]
    .map(({ source }) => source)
    .join('|'),
  'gim',
);

/** Links to documents lead to this and the document's id. */
const DOCUMENT = '#qvdoc-';

/** A whole text that somebody wrote as Markdown. */
export function blocksFromMarkdown(markdown: string): Bloque[] {
  const whole = markdown.replaceAll('\r\n', '\n');
  const blocks: Bloque[] = [];
  let text = '';
  let at = 0;
  const add = (next: Bloque[]) => {
    blocks.push(...read(text), ...next);
    text = '';
  };
  for (const { 0: part, index, groups = {} } of whole.matchAll(PARTS)) {
    text += whole.slice(at, index);
    at = index + part.length;
    const { table, unnamed, formula, words, address, tag, sign } = groups;
    if (table) add(bloquesDeMarkdown(table));
    else if (formula !== undefined) add(formulaOf(formula));
    else if (unnamed)
      text += `[${unnamed.startsWith(DOCUMENT) ? traducir('Documento') : unnamed}](${unnamed})`;
    else if (address) text += apart(`![${words}](${address})`, text);
    else if (tag) text += apart(tag, text);
    else if (sign) text += '\\<';
    else text += part;
  }
  text += whole.slice(at);
  add([]);
  return blocks;
}

const formulaOf = (code: string): Bloque[] =>
  code.trim() ? [{ type: 'math', props: { code: code.trim() } }] : [];

/** What a line begins with: the marks of lists and quotes that it lies in. */
const MARGIN = /^(?:[ \t>]|(?:[-*+]|\d{1,9}[.)])(?=[ \t]))*/;

/** A picture gets a line to itself, in the list where it stood. Quotes hold none: it parts them. */
function apart(picture: string, before: string): string {
  const line = before.slice(before.lastIndexOf('\n') + 1);
  const [margin = ''] = MARGIN.exec(line) ?? [];
  const inside = margin.replace(/[^\s>]/g, ' ');
  const isQuoted = inside.includes('>');
  const begins = line === margin && !isQuoted ? '' : `\n\n${isQuoted ? '' : inside}`;
  return `${begins}${picture}\n\n${inside}`;
}

function read(text: string): Bloque[] {
  if (!text.trim()) return [];
  try {
    return tidied(hiddenEditor().tryParseMarkdownToBlocks(text) as Bloque[]);
  } catch (error) {
    console.error('[markdown] read as plain lines:', error);
    return text.trim().split('\n').map(parrafoDeTexto);
  }
}

const tidied = (blocks: readonly Bloque[]): Bloque[] =>
  blocks.map(({ content, children = [], ...block }) => ({
    ...block,
    // The words of a picture are only its name there.
    ...(block.type === 'image' && { props: { ...block.props, caption: block.props?.name } }),
    content: Array.isArray(content) && block.type !== 'codeBlock' ? content.map(piece) : content,
    children: tidied(children),
  }));

function piece(read: unknown): unknown {
  if (!isRecord(read)) return read;
  const { text, href } = read;
  // The lines after a break begin with blanks.
  if (typeof text === 'string') return { ...read, text: text.replace(/\n +/g, '\n') };
  const docId =
    typeof href === 'string' && href.startsWith(DOCUMENT) ? href.slice(DOCUMENT.length) : '';
  return docId ? { type: 'docref', props: { docId, title: textoInline(read.content) } } : read;
}
