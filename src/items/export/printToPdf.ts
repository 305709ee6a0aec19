import { signImagesIn } from '../../backend/assets';
import { isNamedAfter } from '../../records/recapName';
import { LIGHT_PALETTE } from '../../ui/theme';
import { paletteVariables } from '../../ui/theme/palettes';
import './print.css';

const ROOT = '_qv_print_root';

/** So long pictures and drawings that don't come hold up the printing. */
const PATIENCE = 5_000;

/** What a printed page has no use for. A button that is a part of the text says so. */
const SCREEN_ONLY =
  'button:not([data-print]), input, textarea, [role="menu"], [data-no-print], .intel-badge, .collaboration-cursor__base';

/**
 * By these the screen marks words and lines. An empty line shows its placeholder by the third, and what is selected has
 * a thin veil, which browsers print as white paper.
 */
const MARKS = [
  'spell-error',
  'ai-sel',
  'ProseMirror-trailingBreak',
  'ProseMirror-selectednode',
  'selectedCell',
];

/**
 * Prints a text, or saves it as a PDF: a copy of the element that shows it, or else the text itself, alone
 * on a white page. It is gone again once the print dialog has been answered.
 */
export async function printToPdf(
  title: string,
  html: string,
  container: HTMLElement | null | undefined,
  isRecap = false,
): Promise<void> {
  if (container) await drawingsIn(container);
  const shown = container ? copyOf(container) : await readable(html);
  const named = isRecap && shown.querySelector('h1, h2, h3, h4, h5, h6');
  if (named && isNamedAfter(title, named.textContent)) named.remove();
  const root = document.createElement('div');
  root.id = ROOT;
  root.dataset.theme = 'light';
  for (const [name, value] of Object.entries(paletteVariables(LIGHT_PALETTE))) {
    root.style.setProperty(name, value);
  }
  const heading = document.createElement('h1');
  heading.textContent = title;
  heading.style.marginLeft = `${container ? indentOf(container) : 0}px`;
  const page = document.createElement('div');
  page.append(heading, shown);
  root.append(page);
  document.getElementById(ROOT)?.remove();
  document.body.append(root);

  await picturesIn(root);
  await new Promise(requestAnimationFrame);
  const before = document.title;
  // The browser offers it as the name of the file.
  if (title) document.title = title;
  // Some browsers go on while their dialog is still open.
  window.addEventListener('afterprint', restore, { once: true });
  window.print();

  function restore() {
    document.title = before;
    root.remove();
  }
}

function copyOf(container: HTMLElement): HTMLElement {
  const copy = container.cloneNode(true) as HTMLElement;
  for (const box of copy.querySelectorAll<HTMLInputElement>('input[type="checkbox"]')) {
    box.replaceWith(box.checked ? '☑\u00a0' : '☐\u00a0');
  }
  for (const element of copy.querySelectorAll(SCREEN_ONLY)) element.remove();
  for (const name of MARKS) {
    for (const marked of copy.querySelectorAll(`.${name}`)) marked.classList.remove(name);
  }
  for (const drawing of copy.querySelectorAll('svg')) keepOwnParts(drawing);
  return copy;
}

/**
 * Has the copy of a drawing use its own arrowheads and gradients: under the same names the browser finds those of the
 * hidden original, which don't show. The drawing itself keeps its name, by which its styles go.
 */
function keepOwnParts(drawing: SVGSVGElement) {
  const renamed = (text: string) => text.replace(/url\((["']?)#/g, 'url($1#printed-');
  const parts = [...drawing.querySelectorAll('*')];
  const used = parts
    .flatMap(({ attributes }) => [...attributes])
    .filter(({ value }) => value.includes('url('));
  const names = new Set(
    used.flatMap(({ value }) => [...value.matchAll(/url\(["']?#([^"')]+)/g)].map(([, id]) => id)),
  );
  for (const part of parts) if (names.has(part.id)) part.id = `printed-${part.id}`;
  for (const attribute of used) attribute.value = renamed(attribute.value);
}

async function readable(html: string): Promise<HTMLElement> {
  const { sanitizeHtml } = await import('../../ui/sanitizeHtml');
  const text = document.createElement('div');
  text.innerHTML = sanitizeHtml(html);
  await signImagesIn(text);
  return text;
}

/**
 * How far the text begins from the edge of what holds it, so that the title stands over it. What a wide window leaves
 * free on both sides isn't there on paper.
 */
function indentOf(container: HTMLElement): number {
  let indent = 0;
  let around = container.querySelector('p')?.parentElement;
  while (around && container.contains(around)) {
    indent += Number.parseFloat(getComputedStyle(around).paddingLeft) || 0;
    around = around.parentElement;
  }
  return Math.round(indent);
}

/** What draws them may still be on its way. */
async function drawingsIn(container: HTMLElement): Promise<void> {
  const end = Date.now() + PATIENCE;
  while (container.querySelector('[aria-busy="true"]') && Date.now() < end) {
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
}

async function picturesIn(root: HTMLElement): Promise<void> {
  const pictures = [...root.querySelectorAll('img')];
  // One that waits to be scrolled to would never come.
  for (const picture of pictures) picture.loading = 'eager';
  const all = Promise.allSettled(pictures.map((picture) => picture.decode()));
  await Promise.race([all, new Promise((resolve) => setTimeout(resolve, PATIENCE))]);
}
