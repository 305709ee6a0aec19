import type { LabelsOfBoard } from './labels';
import type { ExcalidrawElement, ExcalidrawTextElement } from './types';

/** Of one element: what a step takes from it, and what it gives it. */
interface Delta {
  deleted: Partial<ExcalidrawTextElement>;
  inserted: Partial<ExcalidrawTextElement>;
}

type Deltas = Map<string, Delta>;

/** A step to be undone or redone. */
interface Step {
  elementsChange: { added: Deltas; removed: Deltas; updated: Deltas };
}

type Elements = ReadonlyMap<string, ExcalidrawElement>;

/** The history of a board, as the drawing component keeps it. */
export interface BoardHistory {
  perform(
    elements: Elements,
    appState: unknown,
    snapshot: unknown,
    pop: () => Step | null,
    push: (step: Step) => void,
  ): unknown;
}

/**
 * Undoing takes back one's own words in a text, and leaves those that others have written there since. The component
 * itself puts back the whole text as it was, or takes away a note with all that stands in it.
 */
export function spareOthersWords(history: BoardHistory, labels: LabelsOfBoard): void {
  const perform = history.perform.bind(history);
  history.perform = (elements, appState, snapshot, pop, push) => {
    const popSparing = () => {
      const step = pop();
      if (step) spareIn(step, elements, labels);
      return step;
    };
    return perform(elements, appState, snapshot, popSparing, push);
  };
}

function spareIn({ elementsChange }: Step, elements: Elements, labels: LabelsOfBoard) {
  const { added, removed, updated } = elementsChange;
  const all = [added, removed, updated];
  for (const [id, { inserted }] of all.flatMap((deltas) => [...deltas])) {
    const text = elements.get(id);
    if (text?.type !== 'text') continue;
    const words = labels.withOthers(id, inserted.originalText ?? '');
    if (inserted.originalText !== undefined) {
      Object.assign(inserted, { originalText: words, text: words });
    }
    if (!inserted.isDeleted || !words.trim()) continue;
    // It stays, and so does the shape in which it stands.
    for (const deltas of all) {
      deltas.delete(id);
      if (text.containerId) deltas.delete(text.containerId);
    }
    updated.set(id, {
      deleted: { originalText: text.originalText, text: text.text },
      inserted: { originalText: words.trim(), text: words.trim() },
    });
  }
}
