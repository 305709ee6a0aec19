import { getCssZoom } from '../../platform/detect';
import type { AtlasGraph, GraphNode } from './build';
import { drawAtlasGraph } from './draw';
import { AT_REST, type Layout, layoutOf, stepAtlasLayout } from './layout';
import { fitted, nodeAt, placeOf, type Scene, type Spot, toPlane, zoomed } from './scene';
import { createSettler } from './settling';

/** What the screen tells the canvas. */
type Look = Pick<Scene, 'graph' | 'selectedId' | 'search' | 'theme'>;

interface Heard {
  onPress: (node: GraphNode) => void;
  /** There is something to see. */
  onDrawn: () => void;
}

/** What a finger or pointer holds: a node, by its id, or the whole plane. */
type Held =
  | { what: 'node'; id: string; offset: Spot; hasMoved: boolean }
  | { what: 'plane'; from: Spot }
  /** Pressed a second time: that is about the node of the first, wherever it is by now. */
  | { what: 'again'; id: string };

/** Where a whole graph lay. */
interface Lain extends Pick<Scene, 'indexOf' | 'layout'> {
  signature: string;
}

/** The newest first. Whoever comes back to one, from a neighbourhood or another section, finds it as it was. */
let lain: readonly Lain[] = [];
/** With and without those that nobody has confirmed, and of a type or two. */
const KEPT = 4;

const AGAIN_MS = 400;
const AGAIN_WITHIN = 8;

/**
 * The graph on its canvas. It draws only when something changes; where nodes come to rest after another graph is
 * shown is found out meanwhile, and the one before stays in sight until then.
 */
export function createGraphView(canvas: HTMLCanvasElement, look: Look, heard: Heard) {
  const context = canvas.getContext('2d');
  let scene: Scene = {
    ...look,
    shown: EMPTY,
    indexOf: new Map(),
    layout: layoutOf(EMPTY, () => null),
    view: { w: 0, h: 0, dpr: 1, k: 1, tx: 0, ty: 0 },
    hoveredId: null,
  };
  let held: Held | null = null;
  let last: { id: string; at: Spot; t: number } | null = null;
  let frame = 0;

  const draw = () => {
    if (context && scene.view.w > 0) drawAtlasGraph(context, scene);
  };
  /** The nodes move until they have cooled down. */
  const animate = () => {
    cancelAnimationFrame(frame);
    frame = requestAnimationFrame(() => {
      const isWarm = scene.layout.alpha > AT_REST;
      if (isWarm) stepAtlasLayout(scene.layout);
      draw();
      if (isWarm) animate();
    });
  };

  let next = { graph: EMPTY, signature: signatureOf(EMPTY), isWhole: false };
  const comeToRest = (layout: Layout) => {
    const { graph: shown, signature, isWhole } = next;
    const before = held?.what === 'node' ? { id: held.id, place: placeOf(scene, held.id) } : null;
    const indexOf = new Map(shown.nodes.map(({ id }, index) => [id, index]));
    scene = { ...scene, shown, indexOf, layout };
    if (isWhole) {
      const others = lain.filter((one) => one.signature !== signature);
      lain = [{ signature, indexOf, layout }, ...others].slice(0, KEPT);
    }
    // Whoever holds a node goes on holding it.
    if (before?.place) hold(before.id, before.place);
    else scene.view = fitted(scene.view, layout);
    draw();
    heard.onDrawn();
  };
  const settler = createSettler(comeToRest);

  function hold(id: string, { x, y }: Spot) {
    const index = scene.indexOf.get(id);
    if (index === undefined) return;
    const { layout } = scene;
    layout.x[index] = x;
    layout.y[index] = y;
    layout.pinned[index] = 1;
  }
  function warmUp(alpha: number) {
    scene.layout.alpha = Math.max(scene.layout.alpha, alpha);
    animate();
  }
  function release(id: string) {
    const index = scene.indexOf.get(id);
    if (index === undefined) return;
    scene.layout.pinned[index] = 0;
    warmUp(0.5);
  }

  const pointOf = (event: MouseEvent): Spot => {
    const box = canvas.getBoundingClientRect();
    const zoom = getCssZoom();
    return { x: (event.clientX - box.left) / zoom, y: (event.clientY - box.top) / zoom };
  };

  function press(event: PointerEvent) {
    if (event.button !== 0) return;
    canvas.setPointerCapture(event.pointerId);
    const at = pointOf(event);
    const isAgain =
      last !== null &&
      event.timeStamp - last.t < AGAIN_MS &&
      Math.hypot(at.x - last.at.x, at.y - last.at.y) < AGAIN_WITHIN;
    const node = nodeAt(scene, at);
    if (last && isAgain) held = { what: 'again', id: last.id };
    else if (node) {
      const place = placeOf(scene, node.id) ?? { x: 0, y: 0 };
      const spot = toPlane(scene.view, at);
      const offset = { x: place.x - spot.x, y: place.y - spot.y };
      held = { what: 'node', id: node.id, offset, hasMoved: false };
      hold(node.id, place);
    } else held = { what: 'plane', from: { x: at.x - scene.view.tx, y: at.y - scene.view.ty } };
  }
  function move(event: PointerEvent) {
    const at = pointOf(event);
    if (held?.what === 'node') {
      const spot = toPlane(scene.view, at);
      hold(held.id, { x: spot.x + held.offset.x, y: spot.y + held.offset.y });
      held.hasMoved = true;
      warmUp(0.3);
    } else if (held?.what === 'plane') {
      scene.view = { ...scene.view, tx: at.x - held.from.x, ty: at.y - held.from.y };
      draw();
    } else if (!held) hover(nodeAt(scene, at)?.id ?? null);
  }
  function letGo(event: PointerEvent) {
    const was = held;
    held = null;
    last = null;
    if (was?.what === 'again') release(was.id);
    if (was?.what !== 'node' || was.hasMoved) return;
    const node = scene.graph.nodeById.get(was.id);
    if (!node) return;
    last = { id: was.id, at: pointOf(event), t: event.timeStamp };
    heard.onPress(node);
  }
  function hover(id: string | null) {
    canvas.style.cursor = id ? 'pointer' : 'grab';
    if (id === scene.hoveredId) return;
    scene.hoveredId = id;
    draw();
  }
  function wheel(event: WheelEvent) {
    event.preventDefault();
    scene.view = zoomed(scene.view, pointOf(event), event.deltaY);
    draw();
  }

  const stopped = new AbortController();
  const { signal } = stopped;
  canvas.addEventListener('pointerdown', press, { signal });
  canvas.addEventListener('pointermove', move, { signal });
  canvas.addEventListener('pointerup', letGo, { signal });
  canvas.addEventListener('pointercancel', letGo, { signal });
  canvas.addEventListener('pointerleave', () => hover(null), { signal });
  canvas.addEventListener('wheel', wheel, { signal, passive: false });
  const sizes = new ResizeObserver(() => {
    const [w, h] = [canvas.clientWidth, canvas.clientHeight];
    if (w === 0 || h === 0) return;
    const dpr = Math.min(window.devicePixelRatio || 1, 2) * getCssZoom();
    canvas.width = Math.round(w * dpr);
    canvas.height = Math.round(h * dpr);
    scene.view = fitted({ ...scene.view, w, h, dpr }, scene.layout);
    draw();
  });
  sizes.observe(canvas);

  return {
    /** What is drawn in another light. */
    paint(now: Look) {
      scene = { ...scene, ...now };
      draw();
    },
    /** Another part of the graph, or one that has changed. Who was there already begins where they were. */
    show(graph: AtlasGraph, isWhole: boolean) {
      const signature = signatureOf(graph);
      const isSame = signature === next.signature;
      next = { graph, signature, isWhole };
      if (isSame) {
        if (scene.shown.nodes.length !== graph.nodes.length) return;
        scene = { ...scene, shown: graph };
        draw();
        return;
      }
      const same = isWhole && lain.find((one) => one.signature === signature);
      const before = same || (isWhole && lain[0]) || scene;
      const layout = layoutOf(graph, (id) => placeOf(before, id));
      if (!same) return settler.settle(layout);
      settler.stop();
      comeToRest({ ...layout, alpha: AT_REST });
    },
    end() {
      stopped.abort();
      sizes.disconnect();
      settler.stop();
      cancelAnimationFrame(frame);
    },
  };
}

const EMPTY: AtlasGraph = {
  nodes: [],
  links: [],
  nodeById: new Map(),
  neighbours: new Map(),
};

/** Two graphs with the same points and lines lie alike. */
const signatureOf = ({ nodes, links }: AtlasGraph) =>
  [
    ...nodes.map(({ id }) => id),
    ...links.map(({ from, to, layer }) => `${from}-${to}-${layer}`),
  ].join();
