import type { ReferenceKind } from '../../records/blocksAsHtml';
import { escaparHtml } from '../../records/html';
import { iconMarkup } from '../schema/icons';

/** The colours of the concepts in the light theme. */
const COLOURS: Record<ReferenceKind, string> = {
  doc: '#5856D6',
  recap: '#EF4444',
  canvas: '#9951FF',
  file: '#6B7280',
};

const attribute = (text: string) => escaparHtml(text).replaceAll('"', '&quot;');

/** A reference in HTML: it looks like one wherever it is shown, and can be read back. */
export function chipMarkup(kind: ReferenceKind, id: string, title: string): string {
  const colour = COLOURS[kind];
  const style = [
    'display:inline-flex;align-items:center;gap:4px;max-width:100%;padding:0 7px;border-radius:999px',
    'overflow:hidden;white-space:nowrap;text-overflow:ellipsis;vertical-align:bottom',
    `border:1px solid ${colour}59;background:${colour}14;color:${colour}`,
  ].join(';');
  return (
    `<span data-ref="${kind}" data-ref-id="${attribute(id)}" data-ref-title="${attribute(title)}" style="${style}">` +
    `${iconMarkup(kind)}${escaparHtml(title)}${iconMarkup('open')}</span>`
  );
}
