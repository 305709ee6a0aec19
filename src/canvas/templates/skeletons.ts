import type { ExcalidrawElementSkeleton } from '@excalidraw/excalidraw/data/transform';

/** Short descriptions of elements, which the drawing component makes whole. */
export type Skeleton = ExcalidrawElementSkeleton;

export const TEMPLATE_COLORS = {
  amarillo: '#fff9b1',
  verde: '#d5f692',
  azul: '#a6ccf5',
  rosa: '#ffcee0',
  naranja: '#ffd599',
  violeta: '#d0c6ff',
  gris: '#f1f1f1',
};

export type TemplateColour = keyof typeof TEMPLATE_COLORS;

const DARK = '#1a1a1a';
const FAMILY = 6;
const ROUND = { type: 3 };

type Box = readonly [x: number, y: number, width: number, height: number];

const labelOf = (text: string, fontSize: number) => ({
  text,
  fontSize,
  fontFamily: FAMILY,
  strokeColor: DARK,
  textAlign: 'center',
  verticalAlign: 'middle',
});

export const textSkeleton = (
  id: string,
  [x, y]: [number, number],
  text: string,
  fontSize = 24,
  strokeColor = DARK,
) => ({ type: 'text', id, x, y, text, fontSize, fontFamily: FAMILY, strokeColor }) as Skeleton;

export const boxSkeleton = (id: string, [x, y, width, height]: Box, colour: TemplateColour) =>
  ({
    type: 'rectangle',
    id,
    x,
    y,
    width,
    height,
    backgroundColor: TEMPLATE_COLORS[colour],
    strokeColor: 'transparent',
    fillStyle: 'solid',
    strokeWidth: 2,
    strokeStyle: 'solid',
    roughness: 0,
    roundness: ROUND,
  }) as Skeleton;

export const shapeWithLabel = (
  type: 'rectangle' | 'ellipse' | 'diamond',
  id: string,
  [x, y, width, height]: Box,
  text: string,
  colour: TemplateColour,
  fontSize = 18,
) =>
  ({
    type,
    id,
    x,
    y,
    width,
    height,
    backgroundColor: TEMPLATE_COLORS[colour],
    strokeColor: DARK,
    fillStyle: 'solid',
    strokeWidth: 2,
    strokeStyle: 'solid',
    roughness: 0,
    roundness: type === 'rectangle' ? ROUND : null,
    label: labelOf(text, fontSize),
  }) as Skeleton;

export const connectorSkeleton = (
  [x1, y1, x2, y2]: [number, number, number, number],
  [from, to]: [string, string],
  endArrowhead: 'triangle' | null = 'triangle',
) =>
  ({
    type: 'arrow',
    x: x1,
    y: y1,
    width: x2 - x1,
    height: y2 - y1,
    points: [
      [0, 0],
      [x2 - x1, y2 - y1],
    ],
    strokeColor: DARK,
    strokeWidth: 2,
    strokeStyle: 'solid',
    roughness: 0,
    endArrowhead,
    startArrowhead: null,
    start: { id: from },
    end: { id: to },
  }) as unknown as Skeleton;

export const NOTE_SIZE = 160;

export const buildStickyNote = (
  id: string,
  [x, y]: [number, number],
  text: string,
  colour: TemplateColour = 'amarillo',
) =>
  ({
    type: 'rectangle',
    id,
    x,
    y,
    width: NOTE_SIZE,
    height: NOTE_SIZE,
    backgroundColor: TEMPLATE_COLORS[colour],
    strokeColor: 'transparent',
    fillStyle: 'solid',
    strokeWidth: 1,
    strokeStyle: 'solid',
    roughness: 0,
    roundness: null,
    customData: { qvSticky: true },
    ...(text && { label: labelOf(text, 16) }),
  }) as Skeleton;
