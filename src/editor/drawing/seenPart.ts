import { createExtension } from '@blocknote/core';
import type { Node as DocumentNode } from 'prosemirror-model';
import { Plugin, PluginKey, type Transaction } from 'prosemirror-state';
import type { EditorView } from 'prosemirror-view';
import type { Slot } from '../slot';
import { drawAgain } from './readScreen';

/** A part of a document. */
export interface Part {
  from: number;
  to: number;
}

/** Texts up to this size are drawn on as a whole. */
const LONG = 20_000;

/** Before anything is known of the screen, a long text is seen from its beginning. */
export const BEGINNING: Part = { from: 0, to: LONG };

/** What of a document is to be drawn on, where `seen` is on the screen. */
export const partToDraw = ({ content }: DocumentNode, seen: Part): Part =>
  content.size > LONG ? seen : { from: 0, to: content.size };

const key = new PluginKey('seenPart');

/** Which part of a long text is on the screen now, if a transaction tells. */
export const seenPartIn = (change: Transaction): Part | undefined => change.getMeta(key);

/**
 * Tells the other tools which part of a long text is on the screen, with a screen more above and below. The
 * browser handles every element of an editable text at each key, so a drawing that nobody sees costs as much
 * as one on the screen.
 */
export function seenPart(): Slot {
  const plugin = new Plugin({
    key,
    view: (view) => ({
      destroy: followSeenPart(view, (part) => drawAgain(view, key, part)),
    }),
  });
  return { extension: createExtension({ key: 'seenPart', prosemirrorPlugins: [plugin] }) };
}

/** Calls back whenever what was told before no longer covers the screen. Returns the function that stops. */
function followSeenPart(view: EditorView, onChange: (part: Part) => void): () => void {
  let told = BEGINNING;
  const check = () => {
    if (view.state.doc.content.size <= LONG) return;
    const seen = partWithin(view, 0);
    if (!seen || (seen.from >= told.from && seen.to <= told.to)) return;
    told = partWithin(view, window.innerHeight) ?? seen;
    onChange(told);
  };

  let frame = 0;
  const onScroll = ({ target }: Event) => {
    if (!(target instanceof Node && target.contains(view.dom))) return;
    cancelAnimationFrame(frame);
    frame = requestAnimationFrame(check);
  };
  // Also tells when a hidden section is shown again.
  const size = new ResizeObserver(check);
  size.observe(view.dom);
  window.addEventListener('scroll', onScroll, { capture: true, passive: true });
  return () => {
    cancelAnimationFrame(frame);
    size.disconnect();
    window.removeEventListener('scroll', onScroll, { capture: true });
  };
}

/** From the first to the last block that stands in the window or within `margin` of it; null while hidden. */
function partWithin(view: EditorView, margin: number): Part | null {
  const group = view.nodeDOM(0);
  if (!(group instanceof Element) || group.getClientRects().length === 0) return null;
  const { children } = group;
  const firstWhere = (is: (box: DOMRect) => boolean) => {
    let [low, high] = [0, children.length];
    while (low < high) {
      const middle = (low + high) >> 1;
      if (is((children[middle] as Element).getBoundingClientRect())) high = middle;
      else low = middle + 1;
    }
    return low;
  };
  const first = children[firstWhere(({ bottom }) => bottom > -margin)];
  const next = children[firstWhere(({ top }) => top > window.innerHeight + margin)];
  if (!first) return null;
  const end = view.state.doc.content.size;
  return { from: view.posAtDOM(first, 0), to: next ? view.posAtDOM(next, 0) : end };
}
