import { leaveToNextPage } from '../../backend/keptRequests';
import { traducir } from '../../i18n';
import { newUuid } from '../../platform/uuid';
import { bloquesDeMarkdown } from '../../records/markdown';
import { conIds } from '../../records/richContent';
import { LAYERS } from '../../ui/layers';
import { focusOpenText } from '../document/focusOpenText';
import styles from './typedAhead.module.css';

/**
 * Whoever makes a document goes on typing at once: its name, Enter, its first words. Until there is a place for
 * them, a field takes the letters, which would else go into whatever had the focus before. It shows itself where a
 * server takes its time.
 */
let field: HTMLTextAreaElement | null = null;
/** Once Enter has ended it. */
let name: string | null = null;

/** For a page that dies before there is a document. */
let left: ReturnType<typeof leaveToNextPage> | undefined;

/** `made` is the id that the document has here until the server has answered. */
export function typeAhead(made?: string): void {
  endTypingAhead();
  const [frame, title] = [document.createElement('div'), document.createElement('p')];
  field = document.createElement('textarea');
  field.rows = 1;
  field.placeholder = traducir('Nuevo documento…');
  field.setAttribute('aria-label', traducir('Nombre del documento'));
  frame.className = styles.frame ?? '';
  frame.style.zIndex = String(LAYERS.floatingList);
  title.className = styles.name ?? '';
  field.className = styles.field ?? '';
  frame.append(title, field);
  field.addEventListener('keydown', (event) => {
    // Later ones begin new lines.
    if (event.key !== 'Enter' || event.isComposing || name !== null || !field) return;
    event.preventDefault();
    name = field.value;
    title.textContent = name;
    field.value = '';
    field.rows = 4;
    field.placeholder = '';
  });
  if (made) field.addEventListener('input', () => leave(made));
  document.body.append(frame);
  field.focus({ preventScroll: true });
}

function leave(id: string) {
  left ??= leaveToNextPage('update-document', 'PUT', () => ({
    id,
    ...(nameTypedAhead() && { name: nameTypedAhead() }),
    ...(wordsTypedAhead() && { content: contentTypedAhead() }),
  }));
  left.soon();
}

export const nameTypedAhead = (): string => name ?? field?.value ?? '';
/** What came after the name, as long as there was no text to put it into. */
export const wordsTypedAhead = (): string => (name === null ? '' : (field?.value ?? ''));
/** As a document stores it. */
export const contentTypedAhead = (): string =>
  JSON.stringify(conIds(bloquesDeMarkdown(wordsTypedAhead().replaceAll('\n', '\n\n')), newUuid));
export const isNameTyped = (): boolean => name !== null;

/** Its letters are where they belong, or there is nothing to name. */
export function endTypingAhead(): void {
  field?.parentElement?.remove();
  field = null;
  name = null;
  left?.forget();
  left = undefined;
}

/** After the name come the first words: into the open text, as soon as it can be written in. */
export function goOnInText(): void {
  const words = wordsTypedAhead();
  if (focusOpenText()) {
    endTypingAhead();
    words.split('\n').forEach((line, index) => {
      if (index > 0) pressEnter();
      if (line) document.execCommand('insertText', false, line);
    });
    return;
  }
  if (!field) typeAhead();
  name ??= '';
  field?.focus({ preventScroll: true });
}

function pressEnter() {
  const key = { key: 'Enter', keyCode: 13, bubbles: true, cancelable: true };
  document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', key));
}
