import { type ReactNode, use, useCallback, useMemo } from 'react';
import { createPortal } from 'react-dom';
import { htmlToElement } from '../../editor/htmlToElement';
import { sanitizeHtml } from '../../ui/sanitizeHtml';
import { Bloques } from './Bloques';
import { LecturaContext } from './context';
import { enOrden } from './enOrden';
import { Linea } from './Linea';
import { linesWithResults } from './withResults';

/** A text stored as HTML, with the addresses that show its files. What isn't words is drawn as in any other text. */
export function TextoHtml({ html }: { html: string }) {
  const { archivo } = use(LecturaContext);
  const { element, drawn } = useMemo(() => {
    const inert = htmlToElement(sanitizeHtml(html));
    for (const name of ['src', 'href']) {
      for (const part of inert.querySelectorAll(`[${name}]`)) {
        part.setAttribute(name, archivo(part.getAttribute(name) ?? ''));
      }
    }
    lowerHeadings(inert);
    drawBoxes(inert);
    const element = document.importNode(inert, true);
    const drawn = takeOutDrawn(element);
    showResults(element);
    return { element, drawn };
  }, [html, archivo]);
  const show = useCallback(
    (place: HTMLDivElement | null) => place?.replaceChildren(element),
    [element],
  );
  return (
    <>
      <div ref={show} />
      {enOrden(drawn, ({ place, shown }) => createPortal(shown, place))}
    </>
  );
}

interface Drawn {
  place: Element;
  shown: ReactNode;
}

/** How the editor writes as HTML what isn't words. */
const DRAWN: Record<string, (data: DOMStringMap, text: string) => ReactNode> = {
  'span[data-math]': ({ math }) => piece('inlinemath', { code: math }),
  'div[data-math]': ({ math }) => block('math', { code: math }),
  'pre[data-diagram]': ({ diagram }, code) => block('mermaid', { code, width: diagram }),
  'span[data-ref="doc"]': ({ refId, refTitle }, text) =>
    piece('docref', { docId: refId, title: refTitle || text }),
  'span[data-ref="file"][data-ref-url]': ({ refUrl, refTitle }, text) =>
    piece('fileref', { url: refUrl, name: refTitle || text }),
};

const piece = (type: string, props: object) => <Linea content={[{ type, props }]} />;
const block = (type: string, props: Record<string, unknown>) => (
  <Bloques blocks={[{ type, props }]} />
);

/** Leaves an empty place for each. */
function takeOutDrawn(element: Element): Drawn[] {
  return Object.entries(DRAWN).flatMap(([selector, draw]) =>
    [...element.querySelectorAll<HTMLElement>(selector)].map((written) => {
      const place = document.createElement(written.tagName === 'SPAN' ? 'span' : 'div');
      written.replaceWith(place);
      return { place, shown: draw(written.dataset, written.textContent) };
    }),
  );
}

const LINES = 'p, h1, h2, h3, h4, h5, h6, li, td, th, blockquote, summary, div';

/** Fields show what they come to; code stays as it is. */
function showResults(element: Element) {
  const texts = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  const lines: Text[][] = [];
  let before: Element | null = null;
  while (texts.nextNode()) {
    const text = texts.currentNode as Text;
    if (text.parentElement?.closest('pre')) continue;
    const around = text.parentElement?.closest(LINES) ?? null;
    if (around === before) lines.at(-1)?.push(text);
    else lines.push([text]);
    before = around;
  }
  const written = lines.map((line) => line.map(({ data }) => ({ type: 'text', text: data })));
  const shown = linesWithResults(written).flat();
  for (const [index, text] of lines.flat().entries()) text.data = shown[index]?.text ?? '';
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
  for (const item of element.querySelectorAll('li[data-type="taskItem"]')) {
    const box = document.createElement('input');
    box.type = 'checkbox';
    box.toggleAttribute('disabled', true);
    box.toggleAttribute('checked', item.getAttribute('data-checked') === 'true');
    box.setAttribute('aria-label', item.querySelector('p')?.textContent ?? '');
    item.prepend(box);
  }
  for (const box of element.querySelectorAll('li > input:first-child')) {
    box.closest('ul')?.setAttribute('data-boxes', '');
  }
}
