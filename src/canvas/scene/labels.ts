import { SharedLabel } from '../../records/sharedLabels';
import type { ExcalidrawElement } from './types';

/** The words in the texts of a board, and who wrote what in those that are changed on this page. */
export class LabelsOfBoard {
  private readonly words = new Map<string, string>();
  private readonly written = new Map<string, SharedLabel>();

  /** As it came from elsewhere. */
  take(element: ExcalidrawElement) {
    if (element.type !== 'text') return;
    this.words.set(element.id, element.originalText || element.text);
    this.written.get(element.id)?.take(element);
  }

  /** As it is on this page. The editor's own element learns who wrote what, and takes it along from now on. */
  read(element: ExcalidrawElement) {
    if (element.type !== 'text') return;
    const { id, originalText } = element;
    const before = this.words.get(id) ?? originalText;
    this.words.set(id, originalText);
    let label = this.written.get(id);
    if (!label) {
      if (originalText === before) return;
      label = new SharedLabel({ ...element, originalText: before });
      this.written.set(id, label);
    }
    label.write(originalText);
    const customData = { ...element.customData, ...label.customData };
    Object.assign(element, { customData });
  }
}
