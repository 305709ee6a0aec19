import { type EditorState, Selection, TextSelection } from 'prosemirror-state';
import {
  absolutePositionToRelativePosition,
  type ProsemirrorBinding,
  relativePositionToAbsolutePosition,
  ySyncPluginKey,
} from 'y-prosemirror';
import * as Y from 'yjs';
import { itemsOf } from '../../records/insideYjs';
import { type Heard, lettersOf } from '../../records/letters/Letters';
import { isSame } from '../../records/letters/letter';
import type { RichEditor } from '../schema';
import { beginOfLine, lineAt } from './lines';

/** Where somebody writes: behind a letter, or at the beginning of a line, which may go on elsewhere. */
interface Place {
  letter: Y.ID | null;
  line: unknown;
  isBegin: boolean;
}

/**
 * Keeps the words and the cursor of whoever writes where colleagues move the line, part it or make something else of it.
 * Called before a change comes in; what it returns is called after it.
 */
export function keepLine(editor: RichEditor, heard: Heard): () => void {
  const binding = bindingOf(editor.prosemirrorState);
  const view = binding?.prosemirrorView;
  if (!binding || !view) return () => {};
  const { doc } = binding;
  const letters = lettersOf(doc);
  const { anchor, head } = editor.prosemirrorState.selection;
  const places = [anchor, head].map((place) => placeOf(binding, editor.prosemirrorState, place));
  const isLost = ({ letter }: Place) => letter !== null && !letters.now(letter);
  letters.expect(heard);
  let isHeld = false;
  const hold = () => {
    const isMoved = places.some(({ letter }) => letter && !isSame(letters.now(letter), letter));
    isHeld = letters.isAny || isMoved;
    // It is drawn once, when all is in its place.
    if (isHeld) binding.prosemirrorView = null;
  };
  const draw = () => {
    binding.prosemirrorView = view;
    binding._forceRerender();
    return view.state;
  };
  doc.once('beforeObserverCalls', hold);
  return () => {
    doc.off('beforeObserverCalls', hold);
    letters.follow();
    const { tr } = isHeld ? draw() : view.state;
    const [anchor, head] = (isHeld ? places : []).map(({ letter, line, isBegin }) => {
      const now = letter && letters.now(letter);
      const begin = isBegin || !now ? beginOfLine(tr.doc, line) : null;
      return begin ?? (now ? beside(binding, now, isBegin && letters.isThere(letter)) : null);
    });
    if (anchor != null && head != null) {
      view.dispatch(tr.setSelection(TextSelection.create(tr.doc, anchor, head)));
    } else if (isOutside(tr.selection)) {
      view.dispatch(tr.setSelection(Selection.near(tr.selection.$head, -1)));
    } else if (places.every(isLost) && isWithin(tr.selection)) {
      // What is typed now would part a word of the next line.
      view.dispatch(tr.setSelection(TextSelection.create(tr.doc, tr.selection.$head.start())));
    }
  };
}

/**
 * Lets a shared text change, and shows what it has become. Where two have changed the kind of one line it has more of it
 * than is shown, and the library may look for the cursor behind the end: what came would stay out of sight, and be
 * taken out again with the next letter.
 */
export function showChange(editor: Pick<RichEditor, 'prosemirrorState'>, change: () => void): void {
  try {
    change();
  } catch (error) {
    if (!(error instanceof RangeError)) throw error;
    bindingOf(editor.prosemirrorState)?._forceRerender();
  }
}

/** The library leaves the cursor between lines where its own goes away, and what is typed then is lost. */
const isOutside = (selection: Selection) =>
  selection instanceof TextSelection && !selection.$head.parent.inlineContent;

const isWithin = ({ $head, empty }: Selection) =>
  empty && $head.parentOffset > 0 && $head.parentOffset < $head.parent.content.size;

const bindingOf = (state: EditorState): ProsemirrorBinding | undefined =>
  ySyncPluginKey.getState(state)?.binding;

function placeOf(
  { doc, type, mapping }: ProsemirrorBinding,
  state: EditorState,
  at: number,
): Place {
  const position = absolutePositionToRelativePosition(at, type, mapping);
  const place = Y.createAbsolutePositionFromRelativePosition(position, doc);
  const isBegin = place?.index === 0;
  const letter =
    place?.type instanceof Y.XmlText ? letterBefore(place.type, isBegin ? 1 : place.index) : null;
  return { letter, line: lineAt(state.doc, at), isBegin };
}

function letterBefore(text: Y.XmlText, index: number): Y.ID | null {
  let rest = index;
  for (const { id, length, deleted, countable } of itemsOf(text)) {
    if (deleted || !countable) continue;
    if (rest > 0 && rest <= length) return Y.createID(id.client, id.clock + rest - 1);
    rest -= length;
  }
  return null;
}

function beside(
  { doc, type, mapping }: ProsemirrorBinding,
  letter: Y.ID,
  isBefore: boolean,
): number | null {
  const position = new Y.RelativePosition(null, null, letter, isBefore ? 0 : -1);
  return relativePositionToAbsolutePosition(doc, type, position, mapping);
}
