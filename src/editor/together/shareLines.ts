import type { Schema } from 'prosemirror-model';
import * as Y from 'yjs';

/**
 * Gives every new line an empty text to begin with. Without one, two people who begin the same line at the
 * same moment make a text each, and the library that joins the two can write a letter twice.
 */
export function shareLines(doc: Y.Doc, schema: Schema): void {
  doc.on('afterTransaction', ({ local, changed, beforeState }: Y.Transaction) => {
    if (!local) return;
    const isNew = ({ _item: item }: Y.XmlElement) =>
      item !== null && item.id.clock >= (beforeState.get(item.id.client) ?? 0);
    const lines = [...changed.keys()].flatMap((type) =>
      elementsIn(type)
        .filter(isNew)
        .flatMap((element) => emptyLinesIn(element, schema)),
    );
    if (lines.length === 0) return;
    doc.transact(() => {
      for (const line of lines) line.insert(0, [new Y.XmlText()]);
    });
  });
}

const elementsIn = (type: unknown): Y.XmlElement[] =>
  type instanceof Y.XmlFragment
    ? type.toArray().filter((child) => child instanceof Y.XmlElement)
    : [];

function emptyLinesIn(element: Y.XmlElement, schema: Schema): Y.XmlElement[] {
  if (element.length === 0) return schema.nodes[element.nodeName]?.inlineContent ? [element] : [];
  return elementsIn(element).flatMap((child) => emptyLinesIn(child, schema));
}
