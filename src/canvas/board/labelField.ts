import { caretAfter } from '../../editor/together/textCaret';
import { changeOfText } from '../../records/textChange';

/**
 * Brings what others wrote in a text into the field in which somebody here is writing in it. They go on behind the
 * same letter, and the component reads the field as if they had typed all of it.
 */
export function writeInField(container: Element | null, text: string): void {
  const field = container?.querySelector<HTMLTextAreaElement>('.excalidraw-wysiwyg');
  if (!field || field.value === text) return;
  const { at, removed, inserted } = changeOfText(field.value, text);
  const change = [{ retain: at }, { insert: inserted }, { delete: removed }];
  const [start, end] = [field.selectionStart, field.selectionEnd];
  field.value = text;
  field.setSelectionRange(caretAfter(change, start), caretAfter(change, end));
  field.dispatchEvent(new Event('input'));
}
