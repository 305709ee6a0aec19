import type { Token, Tokens } from 'marked';
import { traducir } from '../../i18n';
import { type Bloque, textoInline } from '../../records/richContent';
import { htmlToElement } from '../htmlToElement';
import type { HeldFormulas } from './formulas';
import { documentOfLink } from './migrate';

type Styles = Partial<Record<'bold' | 'italic' | 'underline' | 'strike' | 'code', true>>;

type TextPiece = { type: 'text'; text: string; styles: Styles };

/** What stands in a line, and what has to leave it. */
export type Piece = { type: string; [part: string]: unknown } | { block: Bloque | null };

const isBlock = (piece: Piece): piece is { block: Bloque | null } => 'block' in piece;

/** It has no other look, and leads nowhere. */
const CODE: Styles = { code: true };

const MARKS: Record<string, Styles> = {
  strong: { bold: true },
  em: { italic: true },
  del: { strike: true },
};

/** The tags by which people help themselves where Markdown has no marks. */
const TAGS: Record<string, Styles> = {
  ...MARKS,
  b: { bold: true },
  i: { italic: true },
  u: { underline: true },
  ins: { underline: true },
  s: { strike: true },
  strike: { strike: true },
  code: CODE,
  kbd: CODE,
  samp: CODE,
  tt: CODE,
};

/** Of the rest, the words within are kept. Any other name is no tag: "List<String>", or "<name>" to be filled in. */
const KNOWN =
  /^<\/?(?:a|abbr|big|blockquote|br|caption|center|cite|code|dd|details|div|dl|dt|figcaption|figure|font|h[1-6]|hr|img|label|li|mark|ol|p|picture|pre|q|script|section|small|source|span|style|su[bp]|summary|svg|path|table|tbody|t[dhr]|tfoot|thead|ul|var|video|wbr)(?![\w-])|^<!/i;

export const isKnownTag = (tag: string): boolean =>
  KNOWN.test(tag) || Object.hasOwn(TAGS, nameOf(tag));

const nameOf = (tag: string) => /^<\/?([\w-]+)/.exec(tag)?.[1]?.toLowerCase() ?? '';

interface OpenTag {
  name: string;
  /** The styles around it. */
  around: Styles;
  /** Where what stands in it begins. */
  at: number;
  href: string | null;
}

/** The pieces of a line of Markdown, as a reader has taken it apart. */
export function piecesOf(
  tokens: readonly Token[],
  held: HeldFormulas,
  given: Styles = {},
): Piece[] {
  const pieces: Piece[] = [];
  const open: OpenTag[] = [];
  let styles = given;

  function readTag(tag: string) {
    const name = nameOf(tag);
    if (!isKnownTag(tag)) pieces.push(...written(tag));
    else if (name === 'br') pieces.push(plain('\n', styles));
    else if (name === 'img') pieces.push(...pictureOf(tag));
    else if (tag.startsWith('</')) {
      const index = open.findLastIndex((each) => each.name === name);
      const [opened] = index < 0 ? [] : open.splice(index);
      if (!opened) return;
      styles = opened.around;
      if (opened.href) pieces.push(...linked(opened.href, pieces.splice(opened.at)));
    } else if (!tag.endsWith('/>') && !tag.startsWith('<!')) {
      const href = name === 'a' ? elementOf(tag).getAttribute('href') : null;
      open.push({ name, around: styles, at: pieces.length, href });
      styles = TAGS[name] === CODE ? CODE : { ...styles, ...TAGS[name] };
    }
  }

  const written = (text: string) =>
    held.split(text).map((piece): Piece => {
      if (typeof piece === 'string') return plain(piece, styles);
      const { code, isDisplayed } = piece;
      if (!isDisplayed) return { type: 'inlinemath', props: { code } };
      return { block: code ? { type: 'math', props: { code } } : null };
    });

  for (const token of tokens as Tokens.Generic[]) {
    const { type, tokens: inside } = token;
    if (MARKS[type]) pieces.push(...piecesOf(inside ?? [], held, { ...styles, ...MARKS[type] }));
    else if (type === 'codespan') pieces.push(plain(held.restore(token.text), CODE));
    else if (type === 'br') pieces.push(plain('\n', styles));
    else if (type === 'image')
      pieces.push({ block: picture(held.restore(token.href), decoded(token.text)) });
    else if (type === 'link')
      pieces.push(...linked(held.restore(token.href), piecesOf(inside ?? [], held, styles)));
    else if (type === 'html') readTag(token.text);
    else if (inside) pieces.push(...piecesOf(inside, held, styles));
    else if (type === 'escape') pieces.push(plain(token.text, styles));
    else pieces.push(...written(decoded(token.text.replace(/[ \t]*\n[ \t]*/g, ' '))));
  }
  return pieces;
}

const plain = (text: string, styles: Styles): TextPiece => ({ type: 'text', text, styles });

export const picture = (url: string, name: string): Bloque => ({
  type: 'image',
  // Its words are only its name there.
  props: { url, name, caption: name },
});

function elementOf(tag: string): Element {
  return htmlToElement(tag).firstElementChild ?? document.createElement('span');
}

function pictureOf(tag: string): Piece[] {
  const image = elementOf(tag);
  const url = image.getAttribute('src');
  return url ? [{ block: picture(url, image.getAttribute('alt') ?? '') }] : [];
}

/** A link holds words alone. Pictures in it stand after it, and one around nothing else isn't there. */
function linked(href: string, inside: readonly Piece[]): Piece[] {
  const blocks = inside.filter(isBlock);
  const words = joined(inside.filter((piece) => !isBlock(piece)).map(withoutCode));
  const title = textoInline(words);
  if (blocks.length > 0 && !title.trim()) return blocks;
  const docId = documentOfLink(href);
  const link: Piece = docId
    ? { type: 'docref', props: { docId, title: title || traducir('Documento') } }
    : { type: 'link', href, content: title.trim() ? words : [plain(href, {})] };
  return [link, ...blocks];
}

const withoutCode = (piece: object) =>
  isText(piece) && piece.styles.code ? plain(piece.text, {}) : piece;

/** Signs that are written by name, such as "&amp;". */
const decoded = (text: string): string =>
  text.replace(
    /&(?:#\d{1,7}|#x[\da-f]{1,6}|\w{2,31});/gi,
    (sign) => htmlToElement(sign).textContent,
  );

/** The lines of a text, and between them what doesn't stand in one. */
export function linesOf(pieces: readonly Piece[], line: (content: object[]) => Bloque): Bloque[] {
  const blocks: Bloque[] = [];
  let content: Piece[] = [];
  const end = () => {
    const words = tidyLine(content);
    if (words.length > 0) blocks.push(line(words));
    content = [];
  };
  for (const piece of pieces) {
    if (isBlock(piece)) {
      end();
      if (piece.block) blocks.push(piece.block);
    } else content.push(piece);
  }
  end();
  return blocks;
}

/** Without blanks where a line begins or ends. */
export const tidyLine = (content: readonly object[]): object[] =>
  trimmed(joined(content).map(withoutLooseBlanks));

const isText = (piece: object | undefined): piece is TextPiece =>
  piece !== undefined && 'type' in piece && piece.type === 'text';

/** Neighbours that look alike are one piece. */
function joined(pieces: readonly object[]): object[] {
  const found: object[] = [];
  for (const piece of pieces) {
    const last = found.at(-1);
    if (isText(piece) && isText(last) && sameStyles(piece.styles, last.styles)) {
      found.splice(-1, 1, plain(last.text + piece.text, last.styles));
    } else found.push(piece);
  }
  return found;
}

const sameStyles = (one: Styles, two: Styles) =>
  Object.keys({ ...one, ...two }).every((name) => name in one && name in two);

/** Around a break. */
const withoutLooseBlanks = (piece: object) =>
  isText(piece) && !piece.styles.code
    ? plain(piece.text.replace(/ *\n */g, '\n'), piece.styles)
    : piece;

function trimmed(pieces: object[]): object[] {
  const edges: [index: number, blanks: RegExp][] = [
    [0, /^\s+/],
    [-1, /\s+$/],
  ];
  return edges
    .reduce<object[]>((rest, [index, blanks]) => {
      const piece = rest.at(index);
      return isText(piece)
        ? rest.with(index, plain(piece.text.replace(blanks, ''), piece.styles))
        : rest;
    }, pieces)
    .filter((piece) => !isText(piece) || piece.text);
}
