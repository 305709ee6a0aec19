import { htmlToElement } from '../htmlToElement';

/** Keeps an empty line from being dropped when HTML is read. */
const ZERO_WIDTH_SPACE = '\u200b';

/** Stored HTML as the editor framework reads it without losing lines. */
export function prepareStoredHtml(html: string): string {
  const element = htmlToElement(html);
  for (const group of element.querySelectorAll('colgroup')) group.remove();
  const isFrameworks = html.includes('bn-inline-content');
  if (!isFrameworks) for (const item of element.querySelectorAll('li')) unwrapParagraphs(item);
  tidyForeignHtml(element);
  for (const paragraph of element.querySelectorAll('p')) {
    // Other editors hold an empty line open with a break, which would make two of it.
    const isEmpty = !paragraph.querySelector(':not(br), br ~ br') && !paragraph.textContent?.trim();
    if (isEmpty) paragraph.textContent = ZERO_WIDTH_SPACE;
  }
  return element.innerHTML;
}

/** What the framework would lose of the HTML of others, stored or pasted: lines within a cell, and ticks. */
export function tidyForeignHtml(element: Element) {
  for (const cell of element.querySelectorAll('td, th')) unwrapParagraphs(cell);
  for (const item of element.querySelectorAll('li[data-checked], li[aria-checked]')) showBox(item);
}

/** What stood in two paragraphs stays on two lines. */
function unwrapParagraphs(item: Element) {
  for (const paragraph of item.querySelectorAll(':scope > p + p')) {
    paragraph.before(document.createElement('br'));
  }
  for (const paragraph of item.querySelectorAll(':scope > p')) {
    paragraph.replaceWith(...paragraph.childNodes);
  }
}

/** Only a box tells the framework that an item is there to be ticked. */
function showBox(item: Element) {
  if (item.querySelector(':scope > input')) return;
  const isChecked = [item.getAttribute('data-checked'), item.ariaChecked].includes('true');
  // The picture of a box, in its place.
  if (item.ariaChecked) item.querySelector(':scope > img')?.remove();
  item.insertAdjacentHTML('afterbegin', `<input type="checkbox"${isChecked ? ' checked' : ''}>`);
}
