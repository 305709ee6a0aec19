import type { BlockNoteEditor } from '@blocknote/core';
import { traducir } from '../../i18n';
import { escaparHtml } from '../../records/html';
import { mostrarError } from '../../ui/kit';
import { htmlToElement } from '../htmlToElement';
import type { RichEditor } from '../schema';
import { flattenToTextBlocks } from '../stored/flatten';
import { blocksFromMarkdown } from '../stored/fromMarkdown';
import { splitPastedMath } from '../stored/splitPastedMath';
import { insertAfter, insertOverSelected, isAllSelected, writeOnBelow } from './insertBlocks';
import { looksLikeMarkdown } from './looksLikeMarkdown';
import { hasFormats, isFromCodeEditor, mendPastedHtml } from './pastedHtml';
import { referenceInAddress } from './references';
import { tellTextAlone } from './simplePasteHandler';

const PLAIN = 'text/plain';
const HTML = 'text/html';
/** What the editor itself copies. */
const OWN = 'blocknote/html';
const VS_CODE = 'vscode-editor-data';
/** What is copied on a board is its drawing, pictures and all. */
const FROM_BOARD = '{"type":"excalidraw/clipboard"';

const LOST =
  'Las imágenes no se pegaron: están sólo en el otro programa. Copialas de a una o arrastrá el archivo.';

const NO_DRAWING =
  'De un canvas se pegan acá sólo los textos. En un documento, el dibujo entra copiado como PNG.';

/** Reads a paste that is Markdown or holds formulas, and mends the HTML of others. The rest is the framework's. */
export function paste(event: ClipboardEvent, editor: RichEditor, simple: boolean) {
  const { clipboardData: clipboard } = event;
  if (!clipboard || !editor.isEditable || isIntoSource(event, editor)) return;
  if (clipboard.types.includes(OWN)) return;
  const [givenText, givenHtml] = [clipboard.getData(PLAIN), clipboard.getData(HTML)];
  const words = givenText.startsWith(FROM_BOARD) ? wordsOnBoard(givenText) : givenText;
  if (givenText && !words) mostrarError(traducir(NO_DRAWING));
  const [text, html] = [inLetters(words), inLetters(givenHtml)];
  if (text !== givenText || html !== givenHtml) {
    handOn(event, { html, text, files: [...clipboard.files] });
  }
  const language = languageOf(clipboard);
  if (language)
    return handOn(event, text.includes('\n') ? { html: codeIn(language, text) } : { text });
  if (isFromCodeEditor(html))
    return handOn(event, text.trim().includes('\n') ? { html } : { text });
  if (hasFormats(html)) {
    const { html: whole, lostPictures } = mendPastedHtml(html, { withFormulas: !simple });
    const isLost = lostPictures > 0 && !simple;
    // A picture that was copied alone comes as a file, too.
    if (isLost && !text.trim() && clipboard.files.length > 0) {
      return handOn(event, { files: [...clipboard.files] });
    }
    if (isLost) mostrarError(traducir(LOST));
    else if (lostPictures > 0) tellTextAlone();
    return handOn(event, { html: simple ? whole : withoutPicturesInCell(editor, whole), text });
  }
  const isInLine = !simple && editor.prosemirrorState.selection.empty;
  const reference = isInLine ? referenceInAddress(text) : null;
  if (reference) {
    event.preventDefault();
    event.stopPropagation();
    editor.insertInlineContent(reference);
    return;
  }
  const blocks = textBlocks(text, simple);
  if (!blocks) {
    const lines = linesToJoin(text);
    if (lines) handOn(event, { html: lines, text });
    return;
  }
  event.preventDefault();
  event.stopPropagation();
  insertOverSelected(editor, simple ? flattenToTextBlocks(blocks) : blocks);
}

/** A cell takes no pictures, which would vanish: they go behind its table. */
function withoutPicturesInCell(editor: RichEditor, html: string): string {
  const { block } = editor.getTextCursorPosition();
  if (block.type !== 'table' || isAllSelected(editor.prosemirrorState)) return html;
  const element = htmlToElement(html);
  const pictures = [...element.querySelectorAll('img')];
  if (pictures.length === 0) return html;
  const blocks = editor.tryParseHTMLToBlocks(pictures.map((each) => each.outerHTML).join(''));
  insertAfter(editor, block.id, blocks);
  for (const picture of pictures) picture.remove();
  return element.innerHTML;
}

/** As somebody wrote them: `text` is broken where the shape around it is narrow. */
function wordsOnBoard(copied: string): string {
  const { elements = [] } = JSON.parse(copied) as { elements?: BoardText[] };
  return elements.flatMap(({ text, originalText }) => originalText || text || []).join('\n');
}

interface BoardText {
  text?: string;
  originalText?: string;
}

/** PDFs have one sign for "fi", and marks where a word may be broken: nobody finds such words. */
const inLetters = (text: string) =>
  text.replace(/[\uFB00-\uFB06]/g, (sign) => sign.normalize('NFKC')).replace(/\u00AD|&shy;/g, '');

/** The fields of a diagram or formula, and code, take every text as it is. */
function isIntoSource({ target }: ClipboardEvent, editor: RichEditor): boolean {
  if (target instanceof Element && target.closest('input, textarea')) return true;
  return editor.prosemirrorState.selection.$from.parent.type.spec.code === true;
}

function textBlocks(text: string, simple: boolean) {
  const hasInlineMath = !simple;
  if (looksLikeMarkdown(text)) {
    return blocksFromMarkdown(text, { keepsLines: !isWrapped(text), hasInlineMath });
  }
  return simple ? null : splitPastedMath(text);
}

/**
 * Several lines begin in the sentence with the cursor, as they do where formats are pasted; the framework would
 * begin a new line. Null where HTML would lose blanks that matter.
 */
function linesToJoin(text: string): string | null {
  if (!/\n/.test(text) || /^[ \t]|\t| {2}/m.test(text)) return null;
  const lines = text.split(/\r?\n/).filter((line) => line.trim());
  return lines.map((line) => `<p>${escaparHtml(line)}</p>`).join('');
}

/** In letters: lines that all end hereabouts, and go on below, were broken at a width. */
const WIDTH = 60;

function isWrapped(text: string): boolean {
  const broken = text.match(/^.+(?=\n[^\s\-*+#>|`\d])/gm) ?? [];
  return broken.filter((line) => line.length >= WIDTH).length > broken.length / 2;
}

/** The language of code that comes from an editor for code. Markdown is none there. */
function languageOf(clipboard: DataTransfer): string | null {
  try {
    const { mode } = JSON.parse(clipboard.getData(VS_CODE) || '{}') as { mode?: string };
    return mode && !['markdown', 'plaintext'].includes(mode) ? mode : null;
  } catch {
    return null;
  }
}

const codeIn = (language: string, text: string) =>
  `<pre><code class="language-${encodeURI(language)}">${escaparHtml(text.replaceAll('\r\n', '\n'))}</code></pre>`;

interface Content {
  html?: string;
  text?: string;
  files?: readonly File[];
}

/** Has the framework find something else in the clipboard. Not every browser makes an event with one. */
function handOn(event: ClipboardEvent, { html, text, files = [] }: Content) {
  const data: Record<string, string | undefined> = { [HTML]: html, [PLAIN]: text };
  const clipboardData = {
    types: [
      ...Object.keys(data).filter((type) => data[type]),
      ...(files.length > 0 ? ['Files'] : []),
    ],
    getData: (type: string) => data[type] ?? '',
    files,
    items: files.map((file) => ({ kind: 'file', type: file.type, getAsFile: () => file })),
  };
  Object.defineProperty(event, 'clipboardData', { value: clipboardData, configurable: true });
}

/** For the framework, which would take a text for Markdown sooner: stars, blanks and brackets would be lost. */
const AS_IT_IS = { prioritizeMarkdownOverHTML: false, plainTextAsMarkdown: false };

interface LeftPaste {
  event: ClipboardEvent;
  // biome-ignore lint/suspicious/noExplicitAny: the framework names no schema here.
  editor: BlockNoteEditor<any, any, any>;
  defaultPasteHandler(options: typeof AS_IT_IS): boolean | undefined;
}

export function pasteHandler({ event, editor, defaultPasteHandler }: LeftPaste) {
  const answer = defaultPasteHandler(AS_IT_IS);
  const types = event.clipboardData?.types ?? [];
  if (types.length === 1 && types[0] === 'Files') goOnBelowFile(editor as unknown as RichEditor);
  return answer;
}

/** It took the place of an empty line, or stands below the one with the cursor. */
function goOnBelowFile(editor: RichEditor) {
  const { block, nextBlock } = editor.getTextCursorPosition();
  const file = [block, nextBlock].find((each) => each && 'url' in each.props);
  if (file) writeOnBelow(editor, file.id);
}
