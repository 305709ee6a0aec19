import type { AtlasGraph } from './build';
import { ATLAS_EDGE_KINDS } from './kinds';
import { pushApart } from './repulsion';

/** Where the nodes of a graph are and how they move, by their place in its list. Numbers alone, to be quick. */
export interface Layout {
  x: Float64Array;
  y: Float64Array;
  vx: Float64Array;
  vy: Float64Array;
  r: Float64Array;
  pinned: Uint8Array;
  /** The two ends of each link, and how it holds them. */
  from: Int32Array;
  to: Int32Array;
  rest: Float64Array;
  stiff: Float64Array;
  /** Of its pull, the share of the first end: whoever is tied to more moves less. */
  bias: Float64Array;
  /** How warm it is: it comes to rest while it cools. */
  alpha: number;
}

/** Of a layout that has just come into being, and where it has come to rest. */
const WARM = 0.9;
export const AT_REST = 0.004;
const SETTLING_STEPS = 480;
const SQUARE = 350;

/** Who was there already begins where they were. */
export function layoutOf(
  { nodes, links }: Pick<AtlasGraph, 'nodes' | 'links'>,
  placeOf: (id: string) => { x: number; y: number } | null,
  random: () => number = Math.random,
): Layout {
  const index = new Map(nodes.map(({ id }, place) => [id, place]));
  const places = nodes.map(
    ({ id }) => placeOf(id) ?? { x: (random() * 2 - 1) * SQUARE, y: (random() * 2 - 1) * SQUARE },
  );
  const degree = (id: string) => nodes[index.get(id) ?? -1]?.deg ?? 0;
  return {
    x: Float64Array.from(places, ({ x }) => x),
    y: Float64Array.from(places, ({ y }) => y),
    vx: new Float64Array(nodes.length),
    vy: new Float64Array(nodes.length),
    r: Float64Array.from(nodes, ({ r }) => r),
    pinned: new Uint8Array(nodes.length),
    from: Int32Array.from(links, ({ from }) => index.get(from) ?? 0),
    to: Int32Array.from(links, ({ to }) => index.get(to) ?? 0),
    rest: Float64Array.from(links, ({ layer }) => ATLAS_EDGE_KINDS[layer].rest),
    stiff: Float64Array.from(links, ({ layer }) => ATLAS_EDGE_KINDS[layer].stiff),
    bias: Float64Array.from(links, ({ from, to }) => {
      const all = degree(from) + degree(to);
      return all > 0 ? degree(to) / all : 0.5;
    }),
    alpha: WARM,
  };
}

export function settle(layout: Layout): void {
  for (let step = 0; step < SETTLING_STEPS; step++) stepAtlasLayout(layout);
}

export function stepAtlasLayout(layout: Layout, random: () => number = Math.random): void {
  const { x, y, vx, vy, alpha } = layout;
  const count = x.length;
  pushApart(layout, alpha, random);
  pull(layout);
  for (let node = 0; node < count; node++) {
    if (layout.pinned[node]) {
      vx[node] = 0;
      vy[node] = 0;
      continue;
    }
    // A light pull to the middle keeps loose groups near.
    vx[node] = (at(vx, node) - at(x, node) * 0.0042 * alpha) * 0.78;
    vy[node] = (at(vy, node) - at(y, node) * 0.0042 * alpha) * 0.78;
    x[node] = at(x, node) + at(vx, node);
    y[node] = at(y, node) + at(vy, node);
  }
  layout.alpha *= 0.988;
}

/** Each link is a spring between its ends. */
function pull({ x, y, vx, vy, r, from, to, rest, stiff, bias, alpha }: Layout): void {
  for (let link = 0; link < from.length; link++) {
    const [a, b] = [at(from, link), at(to, link)];
    const dx = at(x, b) - at(x, a);
    const dy = at(y, b) - at(y, a);
    const length = Math.sqrt(dx * dx + dy * dy) || 0.01;
    const stretch = length - (at(rest, link) + at(r, a) + at(r, b));
    const force = (stretch * at(stiff, link) * alpha) / length;
    const share = at(bias, link);
    vx[a] = at(vx, a) + dx * force * share;
    vy[a] = at(vy, a) + dy * force * share;
    vx[b] = at(vx, b) - dx * force * (1 - share);
    vy[b] = at(vy, b) - dy * force * (1 - share);
  }
}

/** Every index here is one of the list's own. */
const at = (list: Float64Array | Int32Array, index: number): number => list[index] as number;
