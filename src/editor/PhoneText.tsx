import type { MouseEvent } from 'react';
import { sendWindowEvent } from '../backend/windowEvents';
import { SafeHtml } from '../ui/SafeHtml';
import { blocksJsonToHtml } from './stored/blocksJsonToHtml';

interface PhoneTextProps {
  content: string;
  className?: string;
}

/**
 * A stored text to read on a phone. It leaves out what the simple HTML can't hold, so it must never be saved:
 * a phone edits texts in the same editor as any other screen.
 */
export const PhoneText = ({ content, className }: PhoneTextProps) => (
  <SafeHtml html={blocksJsonToHtml(content)} className={className} onClick={openReference} />
);

function openReference(event: MouseEvent) {
  const chip =
    event.target instanceof Element ? event.target.closest<HTMLElement>('[data-ref]') : null;
  const { ref: kind = 'doc', refId: id, refTitle: title } = chip?.dataset ?? {};
  if (!id) return;
  event.preventDefault();
  event.stopPropagation();
  sendWindowEvent('qv:mobile-open-item', { kind, id, title });
}
