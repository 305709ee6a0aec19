const NOT_TYPED_INTO = new Set([
  'checkbox',
  'radio',
  'button',
  'submit',
  'reset',
  'range',
  'color',
  'file',
  'hidden',
  'image',
]);

/** Whether the on-screen keyboard (or a picker in its place) opens for this element. */
export function isTextEntry(element: Element | null): element is HTMLElement {
  if (element instanceof HTMLInputElement) return !NOT_TYPED_INTO.has(element.type.toLowerCase());
  if (element instanceof HTMLTextAreaElement || element instanceof HTMLSelectElement) return true;
  return element instanceof HTMLElement && element.isContentEditable;
}

/** The diagram editor places its own fields and reads the pen itself. */
export const DIAGRAM_EDITOR = '.excalidraw';
