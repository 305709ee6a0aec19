import { NO_TEXT } from '../../records/coediting';
import { endsInField } from '../calculator/fields';
import { type CaretText, wordAfter } from './proposeNames';

const EDITOR = '.bn-editor';
const LINE = '.bn-inline-content';
const BLOCK = 'p, h1, h2, h3, h4, h5, h6, li, div, blockquote';
const CALCULATED = '[data-calc-field]';
const EMOJIS = '[data-qv-emoji-pop]';
/** What stands in a line without being a part of its text. */
const NOT_TEXT = `br, [contenteditable="false"], [data-inline-content-type], ${CALCULATED}`;

/** Where the cursor of the page stands, if names can be proposed there. */
export function textCaret(
  scope: Element | null | undefined,
): { node: Text; offset: number } | null {
  const selection = window.getSelection();
  const node = selection?.anchorNode;
  if (!selection?.isCollapsed || !(node instanceof Text)) return null;
  const parent = node.parentElement;
  const isEditable = parent?.closest(EDITOR) && !parent.closest('[data-day-closed="true"]');
  const isServed = !scope || scope.contains(node);
  // ":sol" asks for a sun, and its Enter is not meant for Soledad.
  const isFree = ![...document.body.children].some((box) => box.matches(EMOJIS));
  return isEditable && isServed && isFree ? { node, offset: selection.anchorOffset } : null;
}

type Caret = NonNullable<ReturnType<typeof textCaret>>;

export function caretText({ node, offset }: Caret): CaretText {
  const line = node.parentElement?.closest(LINE) ?? node;
  const pieces = textPieces(line);
  const at = pieces.findIndex((piece) => piece.node === node);
  const join = (some: typeof pieces) => some.map(({ text }) => text).join('');
  return {
    before: join(pieces.slice(0, Math.max(0, at))) + node.data.slice(0, offset),
    tail: wordAfter(node.data.slice(offset) + (at < 0 ? '' : join(pieces.slice(at + 1)))),
  };
}

function textPieces(node: Node): { node: Node; text: string }[] {
  if (node instanceof Text) return [{ node, text: node.data }];
  return [...node.childNodes].flatMap((child) =>
    child instanceof Element && child.matches(NOT_TEXT)
      ? { node: child, text: NO_TEXT }
      : textPieces(child),
  );
}

/** The variable that is being written between open braces. */
export function variableBefore({ node, offset }: Caret): string | null {
  const block = node.parentElement?.closest(BLOCK);
  const texts = block ? writtenTexts(block) : [];
  const at = texts.indexOf(node);
  if (at < 0) return null;
  const before = texts.slice(0, at).map(({ data }) => data);
  const text = [...before, node.data.slice(0, offset)].join('');
  return endsInField(text) ? (/(?<!\w)[A-Za-z_]\w*$/.exec(text)?.[0] ?? null) : null;
}

/** The variables that a text defines, in the order in which they first appear. */
export function variablesIn(scope: Element): string[] {
  const text = writtenTexts(scope)
    .map(({ data }) => data)
    .join('');
  const names = Array.from(text.matchAll(/\{\{\s*([A-Za-z_]\w*)\s*=/g), ([, name = '']) => name);
  return [...new Set(names)];
}

/** All that was written, without the results that are drawn over it. */
function writtenTexts(element: Element): Text[] {
  const walker = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  while (walker.nextNode()) {
    const text = walker.currentNode as Text;
    if (!text.parentElement?.closest(CALCULATED)) texts.push(text);
  }
  return texts;
}
