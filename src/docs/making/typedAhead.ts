import { traducir } from '../../i18n';

/**
 * Whoever makes a document goes on typing at once: its name. Until there is a field for that, one out of
 * sight takes the letters, which would else go into the text that had the focus before.
 */
let field: HTMLInputElement | null = null;

export function typeAhead(): void {
  endTypingAhead();
  field = document.createElement('input');
  field.setAttribute('aria-label', traducir('Nombre del documento'));
  field.style.cssText = 'position: fixed; top: 0; opacity: 0; pointer-events: none';
  document.body.append(field);
  field.focus({ preventScroll: true });
}

export const typedAhead = (): string => field?.value ?? '';

/** Its letters are where they belong, or there is nothing to name. */
export function endTypingAhead(): void {
  field?.remove();
  field = null;
}
