import { blocksAsHtml, storedAsHtml } from '../../src/records/blocksAsHtml';
import { escaparAtributo, escaparHtml, textosYEtiquetas } from '../../src/records/html';

/** A name that leads to an item once it is in a text again. */
export const referenceAsHtml = (kind: string, id: number | string, title: string): string =>
  `<span data-ref="${kind}" data-ref-id="${escaparAtributo(String(id))}" data-ref-title="${escaparAtributo(title)}">${escaparHtml(title)}</span>`;

export const blocksToHtml = blocksAsHtml(referenceAsHtml, { isReadBack: true });

/** A stored text as HTML, in whichever of the two forms it is stored. */
export const contentAsHtml = (content: string | null | undefined): string =>
  storedAsHtml(content, blocksToHtml);

const WITHOUT_END = /^<(?:br|hr|img|input|col|source|wbr)\b|\/>$/i;

/** The outermost elements of an HTML, each whole, so that a long text can be worked on in parts. */
export function outermostElements(html: string): string[] {
  const elements: string[] = [];
  let depth = 0;
  let open = '';
  textosYEtiquetas(html).forEach((piece, index) => {
    open += piece;
    if (index % 2 === 1 && !piece.startsWith('<!') && !WITHOUT_END.test(piece)) {
      depth = Math.max(0, depth + (piece.startsWith('</') ? -1 : 1));
    }
    if (depth > 0 || !open.trim()) return;
    elements.push(open);
    open = '';
  });
  return open.trim() ? [...elements, open] : elements;
}

/** Neighbouring elements together, up to so many letters. */
export function htmlInParts(html: string, most: number): string[] {
  const parts: string[] = [];
  for (const element of outermostElements(html)) {
    const last = parts.at(-1);
    if (last !== undefined && last.length + element.length <= most)
      parts[parts.length - 1] += element;
    else parts.push(element);
  }
  return parts;
}
