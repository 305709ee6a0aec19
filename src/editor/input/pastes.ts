import type { Bloque } from '../../records/richContent';
import type { RichEditor } from '../schema';
import { flattenToTextBlocks } from '../stored/flatten';
import { blocksFromMarkdown } from '../stored/fromMarkdown';
import { splitPastedMath } from '../stored/splitPastedMath';
import { insertAtCursor } from './insertBlocks';
import { isStronglyMarkdown, looksLikeMarkdown } from './looksLikeMarkdown';

const RICH_HTML =
  /<(?:table|thead|tbody|tr|td|th|ul|ol|li|h[1-6]|strong|b|em|i|blockquote|pre|code|hr|img|a)\b/i;

/** Takes a paste that is Markdown or holds formulas. Any other one goes on to the framework. */
export function paste(event: ClipboardEvent, editor: RichEditor, simple: boolean) {
  const text = event.clipboardData?.getData('text/plain') ?? '';
  if (!text.trim() || !editor.isEditable || isIntoSource(event, editor)) return;
  const html = event.clipboardData?.getData('text/html') ?? '';
  const blocks = (simple ? null : splitPastedMath(text)) ?? markdownBlocks(text, html);
  if (!blocks) return;
  event.preventDefault();
  event.stopPropagation();
  editor.transact(() => insertAtCursor(editor, simple ? flattenToTextBlocks(blocks) : blocks));
}

/** The fields of a diagram or formula, and code, take every text as it is. */
function isIntoSource({ target }: ClipboardEvent, editor: RichEditor): boolean {
  if (target instanceof Element && target.closest('input, textarea')) return true;
  return editor.prosemirrorState.selection.$from.parent.type.spec.code === true;
}

function markdownBlocks(text: string, html: string): Bloque[] | null {
  const isMarkdown = RICH_HTML.test(html) ? isStronglyMarkdown(text) : looksLikeMarkdown(text);
  return isMarkdown ? blocksFromMarkdown(text) : null;
}

/** For the framework, which would take a text for Markdown sooner: stars, blanks and brackets would be lost. */
const AS_IT_IS = { prioritizeMarkdownOverHTML: false, plainTextAsMarkdown: false };

interface LeftPaste {
  defaultPasteHandler(options: typeof AS_IT_IS): boolean | undefined;
}

export const pasteHandler = ({ defaultPasteHandler }: LeftPaste) => defaultPasteHandler(AS_IT_IS);
