import type { Node, ResolvedPos } from 'prosemirror-model';
import { Selection } from 'prosemirror-state';
import { NO_TEXT } from '../../records/coediting';

export const textOf = (line: Node) => line.textBetween(0, line.content.size, null, NO_TEXT);

/** Where the text of a block begins. */
export function beginOfLine(doc: Node, id: unknown): number | null {
  let begin: number | null = null;
  doc.descendants((node, position) => {
    const isIt = Boolean(id) && node.attrs.id === id && node.firstChild?.isTextblock;
    if (isIt) begin = position + 2;
    return begin === null && !node.isTextblock;
  });
  return begin;
}

/** A place in the line after the one of `$place`. */
export const nextLine = ($place: ResolvedPos): ResolvedPos | undefined =>
  Selection.findFrom($place.doc.resolve($place.after()), 1, true)?.$head;

/** A place in the line before it. */
export const previousLine = ($place: ResolvedPos): ResolvedPos | undefined =>
  Selection.findFrom($place.doc.resolve($place.before()), -1, true)?.$head;

export const idOfLine = ($place: ResolvedPos): unknown => $place.node(-1).attrs.id;

/** The id of the line in which a place lies. */
export function lineAt(doc: Node, place: number): unknown {
  const $place = doc.resolve(place);
  return $place.parent.isTextblock ? idOfLine($place) : undefined;
}
