import type { ReferenceKind } from '../../records/blocksAsHtml';
import { escaparHtml } from '../../records/html';
import { iconMarkup } from '../schema/icons';
import './chipMarkup.css';

const attribute = (text: string) => escaparHtml(text).replaceAll('"', '&quot;');

/** A reference in HTML: it looks like one wherever it is shown, and can be read back. */
export function chipMarkup(kind: ReferenceKind, id: string, title: string): string {
  return (
    `<span data-ref="${kind}" data-ref-id="${attribute(id)}" data-ref-title="${attribute(title)}">` +
    `${iconMarkup(kind)}${escaparHtml(title)}${iconMarkup('open')}</span>`
  );
}
