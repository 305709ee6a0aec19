import {
  ambiguityColors,
  ambiguityIconShape,
  type ColoresDeAmbiguedad,
} from '../../taskPieces/ambiguity';
import { intelMarkStyle, intelPillStyle } from './look';
import type { Mark } from './placeMarks';
import type { EstadoDeMarca, MarkClass } from './types';

/** In titles they stay as they are, in every language. */
const CLASS_NAMES: Record<MarkClass, string> = {
  T: 'Tarea',
  D: 'Decisión',
  M: 'Ya hecho',
  R: 'Recordatorio',
};

export const estadosDeMarca: Record<EstadoDeMarca, string> = {
  hecha: 'hecha',
  cancelada: 'cancelada',
  sonado: 'ya sonó',
};

export type NumberedMark = Mark & { num: number };

/** The pill before a marked line. One that can be pointed at tells its story in a card, not in a title. */
export function intelMarkPill(
  mark: NumberedMark,
  { dark, interactiva }: { dark: boolean; interactiva: boolean },
): HTMLElement {
  const ambiguous = ambiguityColors(mark.ambiguity, dark);
  const look = intelMarkStyle({ ...mark, dark });
  const pill = document.createElement('span');
  pill.className = 'intel-badge';
  pill.contentEditable = 'false';
  pill.textContent = `${mark.cls}${mark.num}`;
  if (!interactiva) pill.title = titleOf(mark);
  Object.assign(pill.style, intelPillStyle, {
    background: ambiguous?.bg ?? look.bg,
    color: ambiguous?.color ?? look.color,
    border: ambiguous ? `1px solid ${ambiguous.borde}` : '',
    opacity: ambiguous ? '1' : look.opacity,
    pointerEvents: interactiva ? 'auto' : 'none',
    cursor: interactiva ? 'pointer' : '',
  });
  if (ambiguous) pill.append(ambiguityIcon(ambiguous));
  if (mark.urgency) pill.append(urgencyIcon());
  return pill;
}

function titleOf({ cls, num, estado, declarado, ambiguityReason, urgency }: NumberedMark): string {
  const written = declarado ? 'marca escrita en la nota' : null;
  const what = ambiguityReason ?? (estado ? estadosDeMarca[estado] : written);
  return [`${CLASS_NAMES[cls]} #${num}`, what, urgency].filter(Boolean).join(' · ');
}

const ambiguityIcon = ({ color, bg }: ColoresDeAmbiguedad) =>
  icon(9.5, [
    ['path', { d: ambiguityIconShape.cuerpo, fill: color }],
    ['rect', { ...ambiguityIconShape.palo, fill: bg }],
    ['circle', { ...ambiguityIconShape.punto, fill: bg }],
  ]);

const urgencyIcon = () =>
  icon(10.5, [
    [
      'circle',
      { cx: 12, cy: 12, r: 10.4, fill: '#EF4444', stroke: '#991B1B', 'stroke-width': 1.6 },
    ],
    ['rect', { x: 10.85, y: 5.4, width: 2.3, height: 8.4, rx: 1.15, fill: '#FFFFFF' }],
    ['circle', { cx: 12, cy: 17.6, r: 1.4, fill: '#FFFFFF' }],
  ]);

type Shape = [name: string, attributes: Record<string, string | number>];

/** Drawn in a square of 24 units. */
function icon(size: number, shapes: Shape[]): SVGElement {
  const draw = ([name, attributes]: Shape) => {
    const element = document.createElementNS('http://www.w3.org/2000/svg', name);
    for (const [key, value] of Object.entries(attributes)) element.setAttribute(key, String(value));
    return element;
  };
  const svg = draw([
    'svg',
    { viewBox: '0 0 24 24', width: size, height: size, 'aria-hidden': 'true' },
  ]);
  svg.style.cssText = 'flex:none;margin-left:3px';
  svg.append(...shapes.map(draw));
  return svg;
}
