/**
 * HTML as an element of a document that no window shows: nothing in it is loaded or run. Clean it before it
 * goes into the page.
 */
export function htmlToElement(html = ''): HTMLDivElement {
  const element = document.implementation.createHTMLDocument('').createElement('div');
  element.innerHTML = html;
  return element;
}
