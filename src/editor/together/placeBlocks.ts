import { Node } from 'prosemirror-model';
import * as Y from 'yjs';
import { itemsOf } from '../../records/insideYjs';
import { placeWords, type Shown } from './placeWords';

/**
 * Has the blocks in a piece of a shared text stand where they stand in the editor, before the library compares the two.
 * By itself that takes neighbours for one another where a line was moved or parted, and writes the words of one into the
 * other: whoever types there would go on in the wrong line. It also finds them alike then, and would go on reckoning with
 * what they were: `changed` says which these are.
 */
export function placeBlocks(piece: Y.XmlFragment, node: Node, shown: Shown) {
  shown.changed.add(piece);
  const isList = GROUPS.has(node.type.name);
  const isSame = piece instanceof Y.XmlElement && piece.getAttribute('id') === node.attrs.id;
  if (!isList && isSame) placeWords(piece.get(0), node.firstChild, shown);
  const [group, nodes] = isList ? [piece, node] : [piece.toArray().at(-1), node.lastChild];
  const isGroup = group instanceof Y.XmlElement && GROUPS.has(group.nodeName);
  if (isGroup && nodes?.type.name === group.nodeName) placeIn(group, nodes, shown);
  else if (!isGroup && group && nodes && GROUPS.has(nodes.type.name)) {
    // Also behind what the line was before: somebody may take back that it is another one.
    piece.insertAfter(itemsOf(piece).at(-1) ?? null, [new Y.XmlElement(nodes.type.name)]);
  }
}

/** What holds blocks and nothing else. */
const GROUPS = new Set(['blockGroup', 'columnList', 'column']);

function placeIn(group: Y.XmlElement, node: Node, shown: Shown) {
  shown.changed.add(group);
  const nodes = node.children;
  const blocks = group.toArray() as Y.XmlElement[];
  const isShown = (at: number, place: number) => {
    const [block, node] = [blocks[at], nodes[place]];
    return block !== undefined && node !== undefined && shown.before.get(block) === node;
  };
  let start = 0;
  while (isShown(start, start)) start++;
  let [end, last] = [blocks.length, nodes.length];
  while (Math.min(end, last) > start && isShown(end - 1, last - 1)) {
    end--;
    last--;
  }
  const places = placesIn(nodes.slice(start, last), blocks.slice(start, end), shown);
  const pairs = places.flatMap((place, at) => (place < 0 ? [] : [[start + at, start + place]]));
  // From the end on, so that places before keep their meaning.
  for (const [at = 0, place = 0] of [[start - 1, start - 1], ...pairs].reverse()) {
    if (end > at + 1) group.delete(at + 1, end - at - 1);
    // The library fills them.
    const added = nodes.slice(place + 1, last).map(({ type }) => new Y.XmlElement(type.name));
    if (added.length > 0) group.insert(at + 1, added);
    const [block, next] = [blocks[at], nodes[place]];
    if (at >= start && block && next && !isShown(at, place)) {
      placeBlocks(block, next, shown);
    }
    [end, last] = [at, place];
  }
}

/** Where each block stands now, or -1: as many as keep their order. */
function placesIn(nodes: readonly Node[], blocks: readonly Y.XmlElement[], shown: Shown): number[] {
  const byId = new Map(nodes.map(({ attrs }, place) => [attrs.id, place]));
  const all = blocks.map((block) => byId.get(block.getAttribute('id')) ?? -1);
  const turned = (places: readonly number[]) =>
    places.map((place) => (place < 0 ? -1 : nodes.length - place)).reverse();
  const [fromStart, fromEnd] = [inOrder(all), turned(inOrder(turned(all)))];
  const places = countOf(fromStart) < countOf(fromEnd) ? fromEnd : fromStart;
  // Where two blocks had one id, the framework gives one of them another.
  let last = -1;
  return places.map((place, at) => {
    const next = nodes[last + 1];
    const before = shown.before.get(blocks[at]);
    const isRenamed =
      place < 0 &&
      !places.includes(last + 1) &&
      before instanceof Node &&
      next?.content.eq(before.content);
    last = isRenamed ? last + 1 : Math.max(last, place);
    return isRenamed ? last : place;
  });
}

function inOrder(places: readonly number[]): number[] {
  let last = -1;
  return places.map((place) => {
    if (place <= last) return -1;
    last = place;
    return place;
  });
}

const countOf = (places: readonly number[]) => places.filter((place) => place >= 0).length;
