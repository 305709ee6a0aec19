import type { ReferenceKind } from '../../records/blocksAsHtml';
import { escaparAtributo, escaparHtml } from '../../records/html';
import { iconMarkup } from '../schema/icons';
import './chipMarkup.css';

/** A reference in HTML: it looks like one wherever it is shown, and can be read back. */
export function chipMarkup(kind: ReferenceKind, id: string, title: string): string {
  return (
    `<span data-ref="${kind}" data-ref-id="${escaparAtributo(id)}" data-ref-title="${escaparAtributo(title)}">` +
    `${iconMarkup(kind)}${escaparHtml(title)}${iconMarkup('open')}</span>`
  );
}
