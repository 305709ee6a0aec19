import { between } from '../../records/between';
import type { ThemePalette } from '../../ui/theme';
import type { AtlasGraph, GraphLink, GraphNode } from './build';
import type { Layout } from './layout';

/** All that a frame of the graph is drawn from. */
export interface Scene {
  /** The whole graph: what is beside a node counts wherever it is shown. */
  graph: AtlasGraph;
  /** What is on the canvas, with the place of each node in its layout. */
  shown: AtlasGraph;
  indexOf: ReadonlyMap<string, number>;
  layout: Layout;
  view: View;
  hoveredId: string | null;
  selectedId: string | null;
  search: string;
  theme: ThemePalette;
}

/** What is looked at: a node with its neighbours, and what the search names. */
export interface Light {
  isLit: (node: GraphNode) => boolean;
  isMatch: (node: GraphNode) => boolean;
  isLinkLit: (link: GraphLink) => boolean;
}

/** How large the canvas is and what part of the plane it shows, from its middle. */
export interface View {
  w: number;
  h: number;
  /** Pixels of the screen in one of the page. */
  dpr: number;
  k: number;
  tx: number;
  ty: number;
}

export interface Spot {
  x: number;
  y: number;
}

export const placeIn = ({ layout }: Pick<Scene, 'layout'>, index: number): Spot => ({
  x: layout.x[index] ?? 0,
  y: layout.y[index] ?? 0,
});

export function placeOf(scene: Pick<Scene, 'indexOf' | 'layout'>, id: string): Spot | null {
  const index = scene.indexOf.get(id);
  return index === undefined ? null : placeIn(scene, index);
}

/** From a point of the canvas to the plane that the nodes lie in. */
export const toPlane = ({ w, h, k, tx, ty }: View, { x, y }: Spot): Spot => ({
  x: (x - w / 2 - tx) / k,
  y: (y - h / 2 - ty) / k,
});

/** The nearest node that is pressed there. */
export function nodeAt(scene: Scene, at: Spot): GraphNode | null {
  const spot = toPlane(scene.view, at);
  let nearest: GraphNode | null = null;
  let least = Number.POSITIVE_INFINITY;
  for (const [index, node] of scene.shown.nodes.entries()) {
    const place = placeIn(scene, index);
    const distance = Math.hypot(place.x - spot.x, place.y - spot.y);
    if (distance >= node.r + 6 / scene.view.k || distance >= least) continue;
    nearest = node;
    least = distance;
  }
  return nearest;
}

const MARGIN = 130;

/** Shows all nodes. */
export function fitted(view: View, { x, y, r }: Layout): View {
  if (x.length === 0 || view.w === 0) return view;
  let [left, top, right, bottom] = [Infinity, Infinity, -Infinity, -Infinity];
  for (const [index, radius] of r.entries()) {
    const [nodeX, nodeY] = [x[index] ?? 0, y[index] ?? 0];
    left = Math.min(left, nodeX - radius);
    right = Math.max(right, nodeX + radius);
    top = Math.min(top, nodeY - radius);
    bottom = Math.max(bottom, nodeY + radius);
  }
  const wanted = Math.min(view.w / (right - left + MARGIN), view.h / (bottom - top + MARGIN));
  const k = between(wanted, 0.2, 2.2);
  return { ...view, k, tx: (-(left + right) / 2) * k, ty: (-(top + bottom) / 2) * k };
}

/** What is under the pointer stays there. */
export function zoomed(view: View, { x, y }: Spot, delta: number): View {
  const k = between(view.k * Math.exp(-0.0016 * delta), 0.18, 4);
  const [px, py] = [x - view.w / 2, y - view.h / 2];
  const grown = k / view.k;
  return { ...view, k, tx: px - (px - view.tx) * grown, ty: py - (py - view.ty) * grown };
}
