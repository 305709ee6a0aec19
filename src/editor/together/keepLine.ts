import type { Node } from 'prosemirror-model';
import { type EditorState, TextSelection, type Transaction } from 'prosemirror-state';
import { getRelativeSelection, type ProsemirrorBinding, ySyncPluginKey } from 'y-prosemirror';
import * as Y from 'yjs';
import { isGone, type Taken, takenBy } from '../../records/insideYjs';
import { type IsTheirs, putBack, unheardWords } from '../../records/keepWords';
import { samePlace } from '../../records/textChange';
import type { RichEditor } from '../schema';
import { followBreak, type Letter, type LineBefore, lettersOf } from './followBreak';
import { beginOfLine, idOfLine, nextLine, previousLine, textOf } from './lines';

/** Letters that stand together, and where in the line. */
interface Letters {
  at: number;
  text: string;
}

/** The line that somebody is writing in. */
interface WrittenLine extends LineBefore {
  idOfPrevious: unknown;
  shared: Y.AbstractType<unknown>;
  /** What the change takes out of the text. */
  taken: Taken;
  /** What the colleague hadn't heard of when they changed the line. */
  unheard: Letters[];
  text: string;
  /** Without those letters. */
  heard: string;
}

/**
 * A colleague who indents a line, moves it or changes its kind puts another one in its place. Whoever is
 * writing there would lose their last letters and go on in the next line. Called before a change comes in;
 * what it returns is called after it. Words in other lines keep their place, too; `isUnheard` tells of those that
 * nobody else can know yet.
 */
export function keepLine(
  editor: RichEditor,
  change: Uint8Array,
  isUnheard: IsTheirs = () => false,
): () => void {
  const line = writtenLine(editor.prosemirrorState, change, isUnheard);
  const { doc } = bindingOf(editor.prosemirrorState) ?? {};
  const isOwn = ({ client }: Y.ID) => client === doc?.clientID;
  const findWords = doc && unheardWords(doc, change, { isOwn, isUnheard, except: line?.id });
  return () => {
    keepCursorLine();
    if (findWords) showChange(editor, () => putBack(doc, findWords()));
  };

  function keepCursorLine() {
    const view = editor.prosemirrorView;
    if (!view || !line) return;
    const { tr } = view.state;
    if (followBreak(tr, line)) {
      view.dispatch(tr);
      return;
    }
    if (!isGone(line.shared)) {
      // Two lines that change places may also change their words in place.
      if (idOfLine(tr.selection.$head) === line.id) return;
      takeOut(tr, unheardIn(lettersOf(line.shared, line.taken), isUnheard));
    }
    const isMissed = line.unheard.some(({ text }) => text.trim());
    const start =
      beginOfLine(tr.doc, line.id) ?? joinedLine(tr.doc, line) ?? (isMissed ? addLine(tr) : null);
    if (start === null) return;
    const now = textOf(tr.doc.resolve(start).parent);
    // Where both changed its kind, each has copied the words.
    const missing = now.includes(line.text) ? [] : line.unheard;
    const before = missing.length > 0 ? line.heard : line.text;
    const placeNow = (place: number) => {
      const brought = missing
        .map(({ at, text }) => Math.min(text.length, Math.max(0, place - at)))
        .reduce((sum, length) => sum + length, 0);
      return start + samePlace(before, now, place - brought) + brought;
    };
    for (const { at, text } of missing) tr.insertText(text, placeNow(at));
    view.dispatch(tr.setSelection(TextSelection.create(tr.doc, placeNow(line.cursor))));
  }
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

const bindingOf = (state: EditorState): ProsemirrorBinding | undefined =>
  ySyncPluginKey.getState(state)?.binding;

function writtenLine(
  state: EditorState,
  change: Uint8Array,
  isUnheard: IsTheirs,
): WrittenLine | null {
  const { $head } = state.selection;
  const binding = bindingOf(state);
  if (!binding?.prosemirrorView || !$head.parent.isTextblock) return null;
  const { head } = getRelativeSelection(binding, state);
  const place = head && Y.createAbsolutePositionFromRelativePosition(head, binding.doc);
  if (!place) return null;
  const { parent, parentOffset: cursor } = $head;
  const taken = takenBy(change);
  const letters = lettersOf(place.type, taken);
  const unheard = unheardIn(letters, isUnheard);
  const text = textOf(parent);
  const $next = nextLine($head);
  const $previous = previousLine($head);
  return {
    id: idOfLine($head),
    idOfNext: $next && idOfLine($next),
    idOfPrevious: $previous && idOfLine($previous),
    letters,
    shared: place.type,
    taken,
    cursor,
    unheard,
    text,
    heard: unheard.reduceRight(
      (rest, { at, text: { length } }) => rest.slice(0, at) + rest.slice(at + length),
      text,
    ),
  };
}

/**
 * The own letters that the change leaves: who takes out a line names all they know of it. Where it stays, and has other
 * words now, some may be what both lines have in common.
 */
function unheardIn(letters: readonly Letter[], isUnheard: IsTheirs): Letters[] {
  const found: Letters[] = [];
  letters.forEach(({ sign, id, isOwn, isTaken, isLost }, at) => {
    if (!isOwn || isTaken || !(isLost || (id && isUnheard(id)))) return;
    const last = found.at(-1);
    if (last && last.at + last.text.length === at) last.text += sign;
    else found.push({ at, text: sign });
  });
  return found;
}

/** Letters that were left in the line of the cursor, where they don't belong. */
function takeOut(tr: Transaction, letters: readonly Letters[]) {
  const begin = tr.selection.$head.start();
  for (const { at, text } of letters.toReversed()) {
    const [from, to] = [begin + at, begin + at + text.length];
    if (tr.doc.textBetween(from, Math.min(to, tr.doc.content.size)) === text) tr.delete(from, to);
  }
}

/** The line above, where the words of this one stand now. */
function joinedLine(doc: Node, { idOfPrevious, heard }: WrittenLine): number | null {
  const begin = beginOfLine(doc, idOfPrevious);
  const isThere =
    begin !== null && heard.trim() && textOf(doc.resolve(begin).parent).includes(heard);
  return isThere ? begin : null;
}

/** An empty line where the cursor went when its own was taken out. */
function addLine(tr: Transaction): number | null {
  const { $head } = tr.selection;
  const { blockContainer, paragraph } = tr.doc.type.schema.nodes;
  const depth = $head.depth - 1;
  if (!paragraph || $head.node(depth).type !== blockContainer) return null;
  const at = $head.parentOffset === 0 ? $head.before(depth) : $head.after(depth);
  tr.insert(at, blockContainer.create(null, paragraph.create()));
  return at + 2;
}
