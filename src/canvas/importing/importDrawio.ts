import { traducir } from '../../i18n';
import { measureTextWidth } from '../geometry/fitText';
import type { Skeleton } from '../templates/skeletons';
import {
  type DrawioModel,
  type DrawioStyle,
  drawioColor,
  drawioFontSize,
  drawioLabelText,
  geometryOf,
  isEdge,
  parseDrawioStyle,
  placeOf,
  readDrawioModel,
} from './drawioModel';

const MAX_IMPORT_ELEMENTS = 4_000;
const INK = '#1e1e1e';
const FAMILY = 6;
const LINE_HEIGHT = 1.25;

/** The shapes, texts, tables and connectors of a draw.io diagram. */
export function importDrawio(text: string): Skeleton[] {
  const drawing = new Drawing(readDrawioModel(text));
  drawing.takeLabelsOfConnectors();
  drawing.addTables();
  drawing.addVertices();
  drawing.addConnectors();
  if (drawing.skeletons.length === 0) {
    throw new Error(traducir('El diagrama de draw.io no tiene formas reconocibles para importar.'));
  }
  return drawing.skeletons;
}

const idOf = (cell: Element) => cell.getAttribute('id') ?? '';
const styleOf = (cell: Element) => parseDrawioStyle(cell.getAttribute('style'));
const labelOf = (cell: Element) => drawioLabelText(cell.getAttribute('value'));

class Drawing {
  readonly skeletons: Skeleton[] = [];
  private readonly consumed = new Set<Element>();
  /** What a connector to a cell is bound to. */
  private readonly ids = new Map<string, string>();
  private readonly labels = new Map<string, string[]>();
  private count = 0;

  constructor(private readonly model: DrawioModel) {}

  private get isFull() {
    return this.skeletons.length >= MAX_IMPORT_ELEMENTS;
  }

  private add(fields: object): string {
    const id = `di${this.count++}`;
    this.skeletons.push({ id, roughness: 0, ...fields } as unknown as Skeleton);
    return id;
  }

  takeLabelsOfConnectors() {
    for (const cell of this.model.cells) {
      const parent = cell.getAttribute('parent') ?? '';
      if (!isEdge(this.model.byId.get(parent))) continue;
      this.consumed.add(cell);
      const label = labelOf(cell);
      if (label) this.labels.set(parent, [...(this.labels.get(parent) ?? []), label]);
    }
  }

  /** With all their words as one text: rows and cells have no place of their own. */
  addTables() {
    for (const cell of this.model.cells) {
      if (this.consumed.has(cell) || styleOf(cell).get('shape') !== 'table' || !geometryOf(cell)) {
        continue;
      }
      const { x, y, width = 180, height = 120 } = placeOf(cell, this.model);
      const box = this.add({
        ...{ type: 'rectangle', x, y, width, height, strokeColor: INK },
        ...{ backgroundColor: '#ffffff', roundness: null },
      });
      const inside = this.descendants(cell);
      const texts = inside.map(labelOf).filter(Boolean);
      if (texts.length > 0) {
        this.add({
          ...{ type: 'text', x: x + 8, y: y + 8, text: texts.join('\n'), fontSize: 12 },
          ...{ fontFamily: FAMILY, strokeColor: INK, textAlign: 'left' },
        });
      }
      for (const one of [cell, ...inside]) {
        this.consumed.add(one);
        this.ids.set(idOf(one), box);
      }
    }
  }

  /** A broken file may have parents in a circle. */
  private descendants(cell: Element, seen = new Set([cell])): Element[] {
    return (this.model.children.get(idOf(cell)) ?? []).flatMap((child) => {
      if (seen.has(child)) return [];
      seen.add(child);
      return [child, ...this.descendants(child, seen)];
    });
  }

  addVertices() {
    for (const cell of this.model.cells) {
      if (this.isFull) return;
      const isVertex = cell.getAttribute('vertex') === '1' && geometryOf(cell);
      if (!isVertex || this.consumed.has(cell)) continue;
      const style = styleOf(cell);
      if (style.get('shape') === 'actor') this.consumed.add(cell);
      else if (shapeType(style) === 'text') this.addText(cell, style);
      else this.addShape(cell, style);
    }
  }

  private addText(cell: Element, style: DrawioStyle) {
    const { x, y } = placeOf(cell, this.model);
    const align = style.get('align');
    this.add({
      ...{ type: 'text', x, y, text: labelOf(cell) || ' ', fontFamily: FAMILY },
      fontSize: drawioFontSize(style, cell.getAttribute('value'), 16),
      strokeColor: drawioColor(style.get('fontColor'), INK),
      textAlign: align === 'left' || align === 'right' ? align : 'center',
    });
  }

  /** Its label lies over it as a text of its own. */
  private addShape(cell: Element, style: DrawioStyle) {
    const { x, y, width = 120, height = 60 } = placeOf(cell, this.model);
    const type = shapeType(style);
    const id = this.add({
      ...{ type, x, y, width, height },
      strokeColor: drawioColor(style.get('strokeColor'), INK),
      backgroundColor: drawioColor(style.get('fillColor'), 'transparent'),
      ...(type === 'rectangle' && !isRounded(style) && { roundness: null }),
    });
    this.ids.set(idOf(cell), id);
    const text = labelOf(cell);
    if (!text) return;
    const fontSize = drawioFontSize(style, cell.getAttribute('value'), 14);
    const label = measureLabel(text, fontSize);
    this.add({
      ...{ type: 'text', text, fontSize, fontFamily: FAMILY, textAlign: 'center', ...label },
      x: Math.round(x + width / 2 - label.width / 2),
      y: Math.round(y + height / 2 - label.height / 2),
      strokeColor: drawioColor(style.get('fontColor'), INK),
    });
  }

  addConnectors() {
    for (const cell of this.model.cells) {
      if (this.isFull) return;
      if (!isEdge(cell) || this.consumed.has(cell)) continue;
      const style = styleOf(cell);
      const isLine = style.get('endArrow') === 'none' && !style.has('startArrow');
      const text = this.labels.get(idOf(cell))?.join('\n') || labelOf(cell);
      const ends = this.endsOf(cell);
      if (!ends) continue;
      this.add({
        ...{ type: isLine ? 'line' : 'arrow', ...ends },
        strokeColor: drawioColor(style.get('strokeColor'), INK),
        ...(!isLine && text && { label: { text, fontSize: 14, fontFamily: FAMILY } }),
      });
    }
  }

  private endsOf(cell: Element): object | null {
    const [start, end] = ['source', 'target'].map((side) =>
      this.ids.get(cell.getAttribute(side) ?? ''),
    );
    if (start && end) return { x: 0, y: 0, start: { id: start }, end: { id: end } };
    const [from, to] = ['sourcePoint', 'targetPoint'].map((as) => {
      const point = cell.querySelector(`mxPoint[as="${as}"]`);
      return point && [Number(point.getAttribute('x')) || 0, Number(point.getAttribute('y')) || 0];
    });
    if (!from || !to) return null;
    const [[x = 0, y = 0], [x2 = 0, y2 = 0]] = [from, to];
    const points = [
      [0, 0],
      [x2 - x, y2 - y],
    ];
    return { x, y, width: x2 - x, height: y2 - y, points };
  }
}

const isRounded = (style: DrawioStyle) => {
  const rounded = style.get('rounded');
  return rounded !== undefined && rounded !== '' && rounded !== '0';
};

function shapeType(style: DrawioStyle): 'ellipse' | 'diamond' | 'text' | 'rectangle' {
  const is = (name: string) => style.has(name) || style.get('shape') === name;
  if (style.get('shape') === 'partialRectangle') return 'text';
  if (is('ellipse')) return 'ellipse';
  if (is('rhombus')) return 'diamond';
  return is('text') && !isRounded(style) ? 'text' : 'rectangle';
}

function measureLabel(text: string, size: number) {
  const lines = text.split('\n');
  return {
    width: Math.ceil(Math.max(...lines.map((line) => measureTextWidth(line, size, FAMILY)))),
    height: Math.ceil(lines.length * size * LINE_HEIGHT),
  };
}
