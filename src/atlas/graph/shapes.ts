import type { EntityTypeKey } from '../../records/entity';
import { NODE_SHAPES } from './kinds';

/** Traces the outline of a node of this type around a point. */
export function traceNodeShape(
  context: CanvasRenderingContext2D,
  type: EntityTypeKey,
  { x, y }: { x: number; y: number },
  radius: number,
): void {
  context.beginPath();
  const { shape } = NODE_SHAPES[type];
  if (shape === 'square') {
    const half = radius * 0.92;
    context.roundRect(x - half, y - half, half * 2, half * 2, half * 0.42);
  } else if (shape === 'diamond') corners(context, x, y, radius * 1.24, 4);
  else if (shape === 'hexagon') corners(context, x, y, radius * 1.1, 6);
  else context.arc(x, y, radius, 0, Math.PI * 2);
}

function corners(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  radius: number,
  count: number,
) {
  for (let corner = 0; corner < count; corner++) {
    const angle = Math.PI / 2 + (corner * Math.PI * 2) / count;
    context.lineTo(x + radius * Math.cos(angle), y + radius * Math.sin(angle));
  }
  context.closePath();
}

/** The icons of the types as paths in a box of 24, which a canvas can draw. */
const typeIconData: Record<EntityTypeKey, string> = {
  person: 'M19 21v-2a4 4 0 0 0-4-4H9a4 4 0 0 0-4 4v2M16 7a4 4 0 1 1-8 0a4 4 0 1 1 8 0z',
  organization:
    'M6 22V4a2 2 0 0 1 2-2h8a2 2 0 0 1 2 2v18zM10 7h4M10 11h4M10 15h4M6 12H4a2 2 0 0 0-2 2v6a2 2 0 0 0 2 2h2M18 9h2a2 2 0 0 1 2 2v9a2 2 0 0 1-2 2h-2',
  project:
    'M4 20h16a2 2 0 0 0 2-2V8a2 2 0 0 0-2-2h-7.93a2 2 0 0 1-1.66-.9l-.82-1.2A2 2 0 0 0 7.93 3H4a2 2 0 0 0-2 2v13c0 1.1.9 2 2 2M8 10v4M12 10v2M16 10v6',
  category:
    'M12.59 2.59A2 2 0 0 0 11.17 2H4a2 2 0 0 0-2 2v7.17a2 2 0 0 0 .59 1.42l8.7 8.7a2.43 2.43 0 0 0 3.42 0l6.58-6.58a2.43 2.43 0 0 0 0-3.42zM7.5 7.5h.01',
  entity: 'M4 9h16M4 15h16M10 3L8 21M16 3l-2 18',
};

const paths = new Map<EntityTypeKey, Path2D>();

function pathOf(type: EntityTypeKey): Path2D {
  const path = paths.get(type) ?? new Path2D(typeIconData[type]);
  paths.set(type, path);
  return path;
}

export function drawTypeIcon(
  context: CanvasRenderingContext2D,
  type: EntityTypeKey,
  { x, y }: { x: number; y: number },
  size: number,
  colour: string,
): void {
  context.save();
  context.translate(x, y);
  context.scale(size / 24, size / 24);
  context.translate(-12, -12);
  context.lineWidth = 2;
  context.lineCap = 'round';
  context.lineJoin = 'round';
  context.strokeStyle = colour;
  context.stroke(pathOf(type));
  context.restore();
}
