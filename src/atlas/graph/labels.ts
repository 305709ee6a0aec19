import type { GraphNode } from './build';
import { type Light, placeIn, type Scene } from './scene';

interface Label {
  node: GraphNode;
  text: string;
  /** The middle of its upper edge. */
  x: number;
  y: number;
  size: number;
}

const MOST = 68;
const FEW = 60;
const LONGEST = 26;

/** The names that have room: those that matter most first, and none over another. */
export function labelsOf(
  scene: Scene,
  { isLit, isMatch }: Light,
  widthOf: (text: string, size: number) => number,
): Label[] {
  const { shown, selectedId, hoveredId, view } = scene;
  const { k } = view;
  const weight = (node: GraphNode) => {
    const own = node.r * 12 + node.deg * 3;
    if (node.id === selectedId) return own + 1_000_000;
    if (node.id === hoveredId) return own + 900_000;
    return isMatch(node) ? own + 800_000 : own;
  };
  const candidates = shown.nodes
    .flatMap((node, index) => (isLit(node) ? [{ node, index, weight: weight(node) }] : []))
    .sort((one, other) => other.weight - one.weight);
  const most = k > 1.3 || candidates.length < FEW ? candidates.length : MOST;

  const placed: (Label & { box: Box })[] = [];
  for (const { node, index } of candidates) {
    if (placed.length >= most) break;
    const place = placeIn(scene, index);
    const size = Math.min(13, Math.max(9.5, 9.5 + 0.22 * node.r)) / k;
    const text = node.name.length > LONGEST ? `${node.name.slice(0, LONGEST - 1)}…` : node.name;
    const y = place.y + node.r + 4.5 / k;
    const [half, air] = [widthOf(text, size) / 2, 2.5 / k];
    const box = {
      left: place.x - half - air,
      right: place.x + half + air,
      top: y - air,
      bottom: y + size + air,
    };
    if (placed.some((other) => overlap(other.box, box))) continue;
    placed.push({ node, text, x: place.x, y, size, box });
  }
  return placed;
}

interface Box {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

const overlap = (one: Box, other: Box) =>
  one.left < other.right &&
  other.left < one.right &&
  one.top < other.bottom &&
  other.top < one.bottom;
