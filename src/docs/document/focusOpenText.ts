import { esPunteroGrueso } from '../../platform/detect';
import { isFocusLost } from '../../ui/focusOnwards';

/** The text of the open document, where it can be written in. */
const OPEN_TEXT = '[data-suelta~=arbol] .bn-editor[contenteditable=true]';

/** Goes on with the keys in the open document. Answers whether that is possible. */
export function focusOpenText(): boolean {
  const text = document.querySelector<HTMLElement>(OPEN_TEXT);
  text?.focus({ preventScroll: true });
  return text !== null;
}

/** An empty document that was just opened is there to be written in, unless the person is somewhere else. */
export const awaitsFirstWord = (): boolean =>
  !esPunteroGrueso() && isFocusLost() && document.querySelector(OPEN_TEXT)?.textContent === '';
