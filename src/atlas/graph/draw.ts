import { entityTypeColors } from '../../entities/colours';
import { isUnconfirmed } from '../../records/entity';
import type { GraphLink, GraphNode } from './build';
import { ATLAS_EDGE_KINDS, ATLAS_EDGE_ORDER, NODE_SHAPES, relationLook } from './kinds';
import { labelsOf } from './labels';
import { type Light, placeIn, type Scene } from './scene';
import { drawTypeIcon, traceNodeShape } from './shapes';

const DIMMED = 0.06;

/** Draws one frame. What isn't looked at stands back. */
export function drawAtlasGraph(context: CanvasRenderingContext2D, scene: Scene): void {
  const { theme, view } = scene;
  const { w, h, dpr, k, tx, ty } = view;
  context.setTransform(dpr, 0, 0, dpr, 0, 0);
  context.fillStyle = theme.bg.surface;
  context.fillRect(0, 0, w, h);
  context.translate(w / 2 + tx, h / 2 + ty);
  context.scale(k, k);

  const light = lightOf(scene);
  drawLinks(context, scene, light);
  for (const [index, node] of scene.shown.nodes.entries()) {
    drawNode(context, scene, node, index, light);
  }
  drawLabels(context, scene, light);
  context.globalAlpha = 1;
}

function lightOf({ graph, hoveredId, selectedId, search }: Scene): Light {
  const centre = [hoveredId, selectedId].find((id) => id && graph.nodeById.has(id));
  const near = centre ? new Set([centre, ...(graph.neighbours.get(centre) ?? [])]) : null;
  const term = search.trim().toLowerCase();
  const isMatch = ({ name }: GraphNode) => term !== '' && name.toLowerCase().includes(term);
  const matches = (id: string) => {
    const node = graph.nodeById.get(id);
    return node !== undefined && isMatch(node);
  };
  return {
    isMatch,
    isLit: (node) => (near?.has(node.id) ?? true) && (term === '' || isMatch(node)),
    isLinkLit: ({ from, to }) =>
      (near === null || (near.has(from) && near.has(to))) &&
      (term === '' || matches(from) || matches(to)),
  };
}

/** Lines that look alike are drawn in one go: there may be thousands. */
function drawLinks(context: CanvasRenderingContext2D, scene: Scene, { isLinkLit }: Light) {
  const { theme, view, shown, indexOf } = scene;
  const thin = Math.max(view.k, 0.6);
  const softColours = {
    wiki: theme.text.tertiary,
    near: theme.text.subtle,
    sombra: theme.text.subtle,
  };
  const strokes = new Map<string, GraphLink[]>();
  for (const link of shown.links) {
    const key = `${ATLAS_EDGE_ORDER.indexOf(link.layer)} ${Number(isLinkLit(link))} ${link.type ?? ''}`;
    const alike = strokes.get(key);
    if (alike) alike.push(link);
    else strokes.set(key, [link]);
  }
  for (const key of [...strokes.keys()].sort()) {
    const links = strokes.get(key) ?? [];
    const [{ layer, type = 'hierarchy' } = { layer: 'hard' as const }] = links;
    const { width, alpha, dash } = ATLAS_EDGE_KINDS[layer];
    const saved = layer === 'hard' ? relationLook(type) : null;
    context.globalAlpha = key.split(' ')[1] === '1' ? alpha : DIMMED;
    context.strokeStyle = saved?.color ?? softColours[layer as keyof typeof softColours];
    context.lineWidth = (width * (saved && type === 'hierarchy' ? 0.85 : 1)) / thin;
    context.setLineDash((saved?.dash ?? dash).map((length) => length / thin));
    context.beginPath();
    for (const { from, to } of links) {
      const [one, other] = [from, to].map((id) => placeIn(scene, indexOf.get(id) ?? 0));
      if (!one || !other) continue;
      context.moveTo(one.x, one.y);
      context.lineTo(other.x, other.y);
    }
    context.stroke();
  }
  context.setLineDash([]);
}

function drawNode(
  context: CanvasRenderingContext2D,
  scene: Scene,
  node: GraphNode,
  index: number,
  { isLit, isMatch }: Light,
) {
  const { k } = scene.view;
  const { type, r, entity, id } = node;
  const place = placeIn(scene, index);
  const colour = entityTypeColors[type];
  const { shape, icon } = NODE_SHAPES[type];
  const [clear, faint] = isLit(node) ? [1, 0.45] : [0.15, 0.08];
  context.globalAlpha = isUnconfirmed(entity) ? faint : clear;
  traceNodeShape(context, type, place, r);
  if (shape === 'ring') {
    context.strokeStyle = colour;
    context.lineWidth = 2 / Math.max(k, 0.7);
    context.stroke();
  } else {
    context.fillStyle = colour;
    context.fill();
  }
  if (r * k >= 9) drawTypeIcon(context, type, place, r * icon, shape === 'ring' ? colour : '#fff');

  const isSelected = id === scene.selectedId;
  if (!isSelected && !isMatch(node)) return;
  context.globalAlpha = 1;
  traceNodeShape(context, type, place, r + 4.5 / k);
  context.strokeStyle = isSelected ? scene.theme.text.primary : scene.theme.functional.blue;
  context.lineWidth = 2 / k;
  context.stroke();
}

function drawLabels(context: CanvasRenderingContext2D, scene: Scene, light: Light) {
  const { theme, view } = scene;
  context.globalAlpha = 1;
  context.textAlign = 'center';
  context.textBaseline = 'top';
  context.lineJoin = 'round';
  context.lineWidth = 3.2 / view.k;
  context.strokeStyle = theme.bg.surface;
  for (const { node, text, x, y, size } of labelsOf(scene, light, widthOf(context))) {
    const isLookedAt = node.id === scene.selectedId || node.id === scene.hoveredId;
    context.font = font(size);
    context.strokeText(text, x, y);
    context.fillStyle = isLookedAt ? theme.text.primary : theme.text.tertiary;
    context.fillText(text, x, y);
  }
}

const font = (size: number) => `500 ${size}px "Inter Variable", Inter, system-ui, sans-serif`;

/** Widths grow with the size of the letters, so that each text is measured once. */
const widths = new Map<string, number>();
const MEASURED_AT = 10;

const widthOf = (context: CanvasRenderingContext2D) => (text: string, size: number) => {
  let width = widths.get(text);
  if (width === undefined) {
    context.font = font(MEASURED_AT);
    width = context.measureText(text).width / MEASURED_AT;
    widths.set(text, width);
  }
  return width * size;
};
