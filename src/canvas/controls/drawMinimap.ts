import { isReference } from '../scene/references';
import type { AppState, ExcalidrawElement } from '../scene/types';
import { isTransparent } from './transparent';

export const [MINIMAP_WIDTH, MINIMAP_HEIGHT] = [176, 118];
const MARGIN = 26;
const GREY = '#64748b';

/** Where a place of the scene lies on the map. */
export interface MinimapScale {
  escala: number;
  offX: number;
  offY: number;
}

type Box = { x: number; y: number; w: number; h: number };

/** One drawn towards the left or the top has a negative size. */
export const normalizeElementBox = ({
  x,
  y,
  width,
  height,
}: Pick<ExcalidrawElement, 'x' | 'y' | 'width' | 'height'>): Box => ({
  x: width < 0 ? x + width : x,
  y: height < 0 ? y + height : y,
  w: Math.abs(width),
  h: Math.abs(height),
});

export function scaleOf(boxes: readonly Box[]): MinimapScale {
  const left = Math.min(...boxes.map(({ x }) => x));
  const top = Math.min(...boxes.map(({ y }) => y));
  const width = Math.max(...boxes.map(({ x, w }) => x + w)) - left;
  const height = Math.max(...boxes.map(({ y, h }) => y + h)) - top;
  const escala = Math.min(
    (MINIMAP_WIDTH - MARGIN) / Math.max(1, width),
    (MINIMAP_HEIGHT - MARGIN) / Math.max(1, height),
  );
  return {
    escala,
    offX: (MINIMAP_WIDTH - width * escala) / 2 - left * escala,
    offY: (MINIMAP_HEIGHT - height * escala) / 2 - top * escala,
  };
}

/** The part of the board that is seen. */
export function viewOf({ scrollX, scrollY, width, height, zoom }: AppState): Box {
  const scale = zoom.value || 1;
  return { x: -scrollX, y: -scrollY, w: (width || 1) / scale, h: (height || 1) / scale };
}

/** Boxes and lines instead of real shapes. */
export function drawMinimap(
  surface: HTMLCanvasElement,
  elements: readonly ExcalidrawElement[],
  scale: MinimapScale,
  accent: string,
) {
  const context = surface.getContext('2d');
  if (!context) return;
  const ratio = window.devicePixelRatio || 1;
  if (surface.width !== MINIMAP_WIDTH * ratio) {
    surface.width = MINIMAP_WIDTH * ratio;
    surface.height = MINIMAP_HEIGHT * ratio;
  }
  context.setTransform(ratio, 0, 0, ratio, 0, 0);
  context.clearRect(0, 0, MINIMAP_WIDTH, MINIMAP_HEIGHT);
  for (const element of elements) {
    drawElement(context, element, onMap(normalizeElementBox(element), scale), accent);
  }
}

export const onMap = ({ x, y, w, h }: Box, { escala, offX, offY }: MinimapScale): Box => ({
  x: x * escala + offX,
  y: y * escala + offY,
  w: Math.max(1, w * escala),
  h: Math.max(1, h * escala),
});

function drawElement(
  context: CanvasRenderingContext2D,
  element: ExcalidrawElement,
  { x, y, w, h }: Box,
  accent: string,
) {
  const { type, strokeColor, backgroundColor } = element;
  const ink = isTransparent(strokeColor) ? GREY : strokeColor;
  if (type === 'arrow' || type === 'line' || type === 'freedraw') {
    context.globalAlpha = 0.75;
    context.strokeStyle = ink;
    context.beginPath();
    context.moveTo(x, y);
    context.lineTo(x + w, y + h);
    return context.stroke();
  }
  if (type === 'text') {
    context.globalAlpha = 0.55;
    context.fillStyle = ink;
    return context.fillRect(x, y, w, Math.min(2, h));
  }
  if (type === 'image') {
    context.globalAlpha = 0.4;
    context.fillStyle = GREY;
    return context.fillRect(x, y, w, h);
  }
  const isCard = isReference(element);
  const fill = isCard ? accent : backgroundColor;
  if (!isTransparent(fill)) {
    context.globalAlpha = isCard ? 0.5 : 0.85;
    context.fillStyle = fill;
    context.fillRect(x, y, w, h);
  }
  const line = isCard ? accent : strokeColor;
  if (isTransparent(line)) return;
  context.globalAlpha = 0.8;
  context.strokeStyle = line;
  context.strokeRect(x + 0.5, y + 0.5, w - 1, h - 1);
}
