import { htmlToElement } from '../htmlToElement';
import { HeldFormulas } from '../stored/formulas';
import { tidyForeignHtml } from '../stored/prepareHtml';

const FORMATS =
  'h1,h2,h3,h4,h5,h6,ul,ol,li,table,strong,b,em,i,u,s,del,blockquote,hr,img,a,pre,code,mark,sub,sup';

/** Whether an HTML says more than the plain text beside it, which it may merely wrap. */
export function hasFormats(html: string): boolean {
  const element = htmlToElement(html);
  return [...element.querySelectorAll<HTMLElement>(FORMATS)].some((part) => {
    const words = part.textContent.trim();
    // Online word processors wrap everything in a "b" that isn't bold.
    if (/^(?:normal|400)$/.test(part.style.fontWeight)) return false;
    // An address that was recognised by whoever showed the text.
    if (part.tagName === 'A') return part.getAttribute('href')?.replace(/\/$/, '') !== words;
    // The page of a plain text file.
    return part.tagName !== 'PRE' || words !== element.textContent.trim();
  });
}

/** Code that was copied where code is written. */
export const isFromCodeEditor = (html: string): boolean => /<pre\b[^>]*font-family/i.test(html);

interface Mended {
  html: string;
  /** How many pictures lie only on the device that they were copied on. */
  lostPictures: number;
}

/** HTML from other programs, as the framework reads it without losing anything. */
export function mendPastedHtml(html: string, { withFormulas }: { withFormulas: boolean }): Mended {
  const element = htmlToElement(html);
  const isCell = takeOutOnlyCell(element);
  nameListMarks(element);
  tidyForeignHtml(element);
  const lost = element.querySelectorAll('img[src^="file:" i]');
  for (const picture of lost) picture.remove();
  placePictures(element);
  if (withFormulas) markFormulas(element);
  return { html: isCell ? element.innerHTML.trim() : element.innerHTML, lostPictures: lost.length };
}

/**
 * A word processor types the marks of its lists, and says so. The framework knows numbers and round bullets: an item
 * under "a." or a square would become a paragraph with that sign.
 */
function nameListMarks(element: Element) {
  for (const mark of element.querySelectorAll('span[style*="mso-list" i]')) {
    const sign = mark.textContent.trim();
    if (!/mso-list\s*:\s*ignore/i.test(mark.getAttribute('style') ?? '') || !sign) continue;
    const isNumber = /^\(?[\p{L}\d.]+[.)]$|^\d[\d.]*$/u.test(sign);
    mark.textContent = isNumber ? '1.' : '•';
  }
}

const LINE = 'p,h1,h2,h3,h4,h5,h6,blockquote,dt,dd,li,td,th';

/** A picture within a line or a table would be lost: it goes behind the line, list item or table. An icon leaves its words. */
function placePictures(element: Element) {
  const behind = new Map<Element, Element>();
  for (const picture of element.querySelectorAll('img')) {
    if (picture.closest('li') && !picture.closest('table')) holdWords(picture);
    const line = picture.closest(LINE);
    if (!line || !element.contains(line)) continue;
    if (isIcon(picture)) {
      picture.replaceWith(picture.alt);
      continue;
    }
    const table = [...element.querySelectorAll('table')].find((each) => each.contains(picture));
    const isAlone = !line.textContent.trim() && line.querySelectorAll('img').length === 1;
    if (!table && (isAlone || line.tagName === 'LI')) continue;
    const place = table ?? placeInList(line) ?? line;
    (behind.get(place) ?? place).after(picture);
    behind.set(place, picture);
  }
}

/** Behind all that a list item holds. Behind an inner list the framework would begin an item for it. */
function placeInList(line: Element): Element | null | undefined {
  const item = line.closest('li');
  if (!item?.querySelector('ul, ol')) return item?.lastElementChild;
  let list = item.parentElement;
  while (list?.parentElement?.closest('ul, ol')) list = list.parentElement.closest('ul, ol');
  return list;
}

/** In pixels. */
const ICON = 32;

function isIcon(picture: HTMLImageElement): boolean {
  const { width, height } = picture.style;
  const sizes = [width, height, picture.getAttribute('width'), picture.getAttribute('height')];
  const known = sizes.map((size) => Number.parseFloat(size ?? '')).filter((size) => size > 0);
  return /\p{Extended_Pictographic}/u.test(picture.alt) || known.some((size) => size <= ICON);
}

/** Has the words that a list item begins with in a line of their own, behind which other things may stand. */
function holdWords(picture: Element) {
  const item = picture.closest('li');
  if (picture.closest('p') || !item) return;
  const words = item.ownerDocument.createElement('p');
  const parts = [...item.childNodes].filter((part) => part.nodeName !== 'INPUT');
  const end = parts.findIndex((part) => /^(?:[UO]L|P|DIV)$/.test(part.nodeName));
  const own = end < 0 ? parts : parts.slice(0, end);
  own[0]?.before(words);
  words.append(...own);
}

/** One cell of a spreadsheet goes into the sentence, and not into a table of its own. */
function takeOutOnlyCell(element: Element): boolean {
  const [cell, ...others] = element.querySelectorAll('td, th');
  const table = cell?.closest('table');
  if (!cell || !table || others.length > 0) return false;
  if (cell.textContent.trim() !== wordsIn(element)) return false;
  const words = element.ownerDocument.createElement('span');
  words.append(...cell.childNodes);
  element.replaceChildren(words);
  return true;
}

const wordsIn = (element: Element): string => {
  const copy = element.cloneNode(true) as Element;
  for (const part of copy.querySelectorAll('style, title, script')) part.remove();
  return copy.textContent.trim();
};

function markFormulas(element: Element) {
  const walker = element.ownerDocument.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  while (walker.nextNode()) texts.push(walker.currentNode as Text);
  for (const text of texts) {
    if (!text.data.includes('$') || text.parentElement?.closest('pre, code, style, script'))
      continue;
    const held = new HeldFormulas(text.data, { inline: true });
    if (held.isEmpty) continue;
    text.replaceWith(
      ...held.split(held.text).map((piece) => {
        if (typeof piece === 'string') return piece;
        // As the editor writes its own formulas.
        const mark = element.ownerDocument.createElement(piece.isDisplayed ? 'div' : 'span');
        mark.dataset.math = piece.code;
        return mark;
      }),
    );
  }
}
