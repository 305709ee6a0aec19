import type { Node } from 'prosemirror-model';
import { Viewed } from '../../platform/viewed';
import { changeBetween, placeAfter } from '../drawing/change';
import { pageRange } from '../drawing/pageRange';
import type { RichEditor } from '../schema';
import { isFolded, unfold } from './folds';
import { clearHighlights, highlight } from './highlights';
import { type Match, matchesIn, occurrences, withoutOverlaps } from './matches';
import { scrollRangeIntoView } from './scrollRangeIntoView';

/** What is searched: the text of an editor, or whatever an element of the page shows. */
export interface FindTarget {
  editor?: RichEditor | null;
  element?: HTMLElement | null;
}

interface View {
  findTotal: number;
  /** The current one, from 0. */
  findIdx: number;
}

interface Found {
  range: Range;
  /** Absent in a text that can't be changed. */
  match?: Match;
}

const NOTHING: View = { findTotal: 0, findIdx: 0 };

/** Finds a text, marks it in the page, and replaces it. What is marked is what is replaced: there is one list. */
export class Finder extends Viewed<View> {
  target: () => FindTarget = () => ({});

  private query = '';
  private found: Found[] = [];
  /** The text that was searched, and the place in it from which the current one was counted. */
  private doc: Node | null = null;
  private place = 0;

  constructor() {
    super(NOTHING);
  }

  search(query: string) {
    this.query = query;
    this.look(() => 0);
    this.scroll();
  }

  /** After the text changed. The current one stays, or gives way to the next. */
  searchAgain() {
    const { findIdx } = this.view;
    const doc = this.editor?.prosemirrorState.doc;
    if (!doc || !this.doc) {
      this.look(() => findIdx);
      return;
    }
    const change = changeBetween(this.doc, doc);
    const place = change ? placeAfter(change, this.place) : this.place;
    this.look((found) => firstFrom(found, place));
  }

  navigate(delta: number) {
    const { findIdx, findTotal } = this.view;
    if (findTotal === 0) return;
    this.point((findIdx + delta + findTotal) % findTotal);
    this.scroll();
  }

  replaceCurrent(replacement: string) {
    // Others may have written since the last search.
    this.searchAgain();
    const match = this.found[this.view.findIdx]?.match;
    if (!match) return;
    this.replace([match], replacement);
    const next = match.from + replacement.length;
    this.look((found) => firstFrom(found, next));
    this.scroll();
  }

  replaceAll(replacement: string) {
    this.searchAgain();
    const matches = this.found.flatMap(({ match }) => match ?? []);
    this.replace(withoutOverlaps(matches), replacement);
    this.search(this.query);
  }

  clear() {
    this.found = [];
    this.doc = null;
    clearHighlights();
    this.show(NOTHING);
  }

  private get editor() {
    const { editor } = this.target();
    return editor?.prosemirrorView ? editor : null;
  }

  private look(choose: (found: readonly Found[]) => number) {
    const { editor } = this;
    this.doc = editor?.prosemirrorState.doc ?? null;
    this.found = editor ? foundInText(editor, this.query) : foundInPage(this.target(), this.query);
    const findTotal = this.found.length;
    this.view = { ...this.view, findTotal };
    this.point(Math.max(0, Math.min(choose(this.found), findTotal - 1)));
  }

  private point(findIdx: number) {
    const current = this.found[findIdx];
    this.place = current?.match?.from ?? 0;
    highlight(
      this.found.map(({ range }) => range),
      current?.range,
    );
    this.show({ findIdx });
  }

  private scroll() {
    const current = this.found[this.view.findIdx];
    if (!current) return;
    unfold(current.range);
    scrollRangeIntoView(current.range);
  }

  /** In one change, from the end on, so that places before keep their meaning. */
  private replace(matches: readonly Match[], replacement: string) {
    const { editor } = this;
    if (!editor?.isEditable || matches.length === 0) return;
    editor.transact((change) => {
      for (const { from, to } of matches.toReversed()) change.insertText(replacement, from, to);
    });
  }
}

function firstFrom(found: readonly Found[], place: number): number {
  const index = found.findIndex(({ match }) => match && match.from >= place);
  return index < 0 ? found.length - 1 : index;
}

const isShown = ({ range }: Found) => range.getClientRects().length > 0;

function foundInText(
  { prosemirrorView: view, prosemirrorState }: RichEditor,
  query: string,
): Found[] {
  return matchesIn(prosemirrorState.doc, query)
    .map((match) => ({ match, range: pageRange(view, match) }))
    .filter((found) => isShown(found) || isFolded(found.range));
}

function foundInPage({ element }: FindTarget, query: string): Found[] {
  if (!element || !query) return [];
  const pieces: { node: globalThis.Node; from: number }[] = [];
  let text = '';
  let block: Element | null = null;
  const walker = document.createTreeWalker(element, NodeFilter.SHOW_TEXT);
  for (let node = walker.nextNode(); node; node = walker.nextNode()) {
    const own = node.parentElement?.closest(BLOCKS) ?? null;
    if (own !== block) text += '\n';
    block = own;
    pieces.push({ node, from: text.length });
    text += node.nodeValue ?? '';
  }
  const pieceAt = (at: number) => pieces.findLast(({ from }) => from <= at);
  return occurrences(text, query)
    .flatMap((at) => {
      const [first, last] = [pieceAt(at), pieceAt(at + query.length - 1)];
      if (!first || !last) return [];
      const range = document.createRange();
      range.setStart(first.node, at - first.from);
      range.setEnd(last.node, at + query.length - last.from);
      return [{ range }];
    })
    .filter(isShown);
}

const BLOCKS = 'p, li, h1, h2, h3, h4, h5, h6, td, th, pre, blockquote, div';
