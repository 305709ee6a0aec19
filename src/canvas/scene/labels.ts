import { SharedLabel } from '../../records/sharedLabels';
import { withBothChanges } from '../../records/sharedTranscript';
import type { ExcalidrawElement } from './types';

/** What a text said after a change. */
interface Moment {
  words: string;
  /** Others made the change. */
  isTheirs: boolean;
}

/** Letters that somebody may type on a board before they take them back. */
const MOST_MOMENTS = 5_000;

/** The words in the texts of a board, and who wrote what in those that are changed on this page. */
export class LabelsOfBoard {
  private readonly past = new Map<string, Moment[]>();
  private readonly written = new Map<string, SharedLabel>();

  /** As it came from elsewhere. */
  take(element: ExcalidrawElement) {
    if (element.type !== 'text') return;
    this.note(element.id, { words: element.originalText || element.text, isTheirs: true });
    this.written.get(element.id)?.take(element);
  }

  /** As it is on this page. The editor's own element learns who wrote what, and takes it along from now on. */
  read(element: ExcalidrawElement) {
    if (element.type !== 'text') return;
    const { id, originalText } = element;
    const before = this.past.get(id)?.at(-1)?.words ?? originalText;
    this.note(id, { words: originalText, isTheirs: false });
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

  private note(id: string, moment: Moment) {
    const past = this.past.get(id) ?? [];
    this.past.set(id, past);
    const last = past.at(-1);
    if (last?.words === moment.words) return;
    if (last?.isTheirs && moment.isTheirs) last.words = moment.words;
    else past.push(moment);
    if (past.length > MOST_MOMENTS) past.shift();
  }

  /** What a text said once, nothing at first, with all that others have written in it since. */
  withOthers(id: string, words: string): string {
    const past = this.past.get(id) ?? [];
    const then = past.findLastIndex((moment) => moment.words === words);
    if (then < 0 && past[0]?.isTheirs) return words;
    return past.slice(then + 1).reduce((text, { words: after, isTheirs }, at) => {
      const before = past[then + at]?.words ?? '';
      return isTheirs ? withBothChanges(before, text, after) : text;
    }, words);
  }
}
