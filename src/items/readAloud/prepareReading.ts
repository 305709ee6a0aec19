import { htmlToElement } from '../../editor/htmlToElement';

export interface ReadingText {
  /** The text with each word in an element of its own, `data-wi` being its number. */
  processedHtml: string;
  words: string[];
  /** The words that begin a block. */
  blockStarts: number[];
}

const BLOCKS = 'p, h1, h2, h3, h4, h5, h6, li, td, th, blockquote, pre, div';
const UNREAD = 'script, style, svg, template';

/** Finds the words of an HTML text, or of a plain one. */
export function prepareReading(html: string | undefined, text: string | undefined): ReadingText {
  const element = htmlToElement(html?.trim() ? html : '');
  if (!html?.trim()) element.append(...(text ?? '').split('\n').map(paragraphOf));
  for (const unread of element.querySelectorAll(UNREAD)) unread.remove();

  const words: string[] = [];
  const blockStarts: number[] = [];
  let lastBlock: Element | null = null;
  const walker = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  const nodes: Text[] = [];
  while (walker.nextNode()) nodes.push(walker.currentNode as Text);
  for (const node of nodes) {
    const block = node.parentElement?.closest(BLOCKS) ?? null;
    node.replaceWith(
      ...(node.data.match(/\s+|\S+/g) ?? []).map((piece) => {
        if (!piece.trim()) return piece;
        if (block !== lastBlock || words.length === 0) blockStarts.push(words.length);
        lastBlock = block;
        return wordElement(piece, words.push(piece) - 1);
      }),
    );
  }
  return { processedHtml: element.innerHTML, words, blockStarts };
}

function paragraphOf(line: string): HTMLElement {
  const paragraph = document.createElement('p');
  paragraph.textContent = line;
  return paragraph;
}

function wordElement(word: string, index: number): HTMLElement {
  const element = document.createElement('span');
  element.dataset.wi = String(index);
  element.textContent = word;
  return element;
}

/** From the first word to the one after the last. */
export interface ReadingPiece {
  from: number;
  to: number;
}

const LONGEST_PIECE = 40;

/** What is spoken in one breath: a sentence, or a part of a long one. No piece goes on into another block. */
export function readingPieces(
  words: readonly string[],
  blockStarts: readonly number[],
): ReadingPiece[] {
  const starts = new Set(blockStarts);
  const pieces: ReadingPiece[] = [];
  let from = 0;
  words.forEach((word, index) => {
    const isEnd = /[.!?…:]["'”»)]*$/.test(word) || index + 1 - from >= LONGEST_PIECE;
    if (!isEnd && !starts.has(index + 1) && index + 1 < words.length) return;
    pieces.push({ from, to: index + 1 });
    from = index + 1;
  });
  return pieces;
}
