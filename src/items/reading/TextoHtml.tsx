import '../../editor/stored/chipMarkup.css';
import { use, useMemo } from 'react';
import { htmlToElement } from '../../editor/htmlToElement';
import { sanitizeHtml } from '../../ui/sanitizeHtml';
import { LecturaContext } from './context';

/** A text stored as HTML, with the addresses that show its files. */
export function TextoHtml({ html }: { html: string }) {
  const { archivo } = use(LecturaContext);
  const shown = useMemo(() => {
    const element = htmlToElement(sanitizeHtml(html));
    for (const name of ['src', 'href']) {
      for (const part of element.querySelectorAll(`[${name}]`)) {
        part.setAttribute(name, archivo(part.getAttribute(name) ?? ''));
      }
    }
    lowerHeadings(element);
    drawBoxes(element);
    return element.innerHTML;
  }, [html, archivo]);
  // biome-ignore lint/security/noDangerouslySetInnerHtml: cleaned above.
  return <div dangerouslySetInnerHTML={{ __html: shown }} />;
}

/** The page's own title stands above all of them. */
function lowerHeadings(element: HTMLElement) {
  for (const level of [5, 4, 3, 2, 1]) {
    for (const heading of element.querySelectorAll(`h${level}`)) {
      const lower = document.createElement(`h${level + 1}`);
      lower.append(...heading.childNodes);
      heading.replaceWith(lower);
    }
  }
}

/** What is to be done has its box in the editor alone. */
function drawBoxes(element: HTMLElement) {
  for (const list of element.querySelectorAll('ul[data-type="taskList"]')) {
    list.setAttribute('data-boxes', '');
  }
  for (const item of element.querySelectorAll('li[data-type="taskItem"]')) {
    const box = document.createElement('input');
    box.type = 'checkbox';
    box.toggleAttribute('disabled', true);
    box.toggleAttribute('checked', item.getAttribute('data-checked') === 'true');
    box.setAttribute('aria-label', item.querySelector('p')?.textContent ?? '');
    item.prepend(box);
  }
}
