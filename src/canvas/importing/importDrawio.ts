/*
 * Turns the cells of a draw.io diagram into skeletons in four passes over the same list, which
 * importDrawio runs in a fixed order. A shared set of consumed cells keeps later passes from
 * drawing what an earlier one has dealt with, and a map from cell ids to drawn shapes tells
 * connectors where their ends are. Connectors therefore come last, since a shape not yet drawn
 * can't be found. The functions at the end work out where a connector touches its shapes.
 */
import { traducir } from '../../i18n';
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

/** Which part of a text's width lies left of its place: so the drawing component takes it. */
const ANCHORS = { left: 0, center: 0.5, right: 1 };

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
  /**
   * Cells dealt with already: labels of connectors, tables with all they hold, and actors, which
   * are left out.
   */
  private readonly consumed = new Set<Element>();
  /** What a connector to a cell is bound to. */
  private readonly shapes = new Map<string, Shape>();
  /**
   * By the id of the connector; several labels of one connector stay in the order of the file.
   */
  private readonly labels = new Map<string, string[]>();
  private count = 0;

  constructor(private readonly model: DrawioModel) {}

  /**
   * Asked before a cell and not before each skeleton, so a shape with a label may take the count
   * from 3,999 to 4,001.
   */
  private get isFull() {
    return this.skeletons.length >= MAX_IMPORT_ELEMENTS;
  }

  /**
   * The numbering begins at di0 for each drawing, so the same diagram gives the same ids. The
   * fields are spread last and may replace the defaults.
   */
  private add(fields: object): string {
    const id = `di${this.count++}`;
    this.skeletons.push({ id, roughness: 0, ...fields } as unknown as Skeleton);
    return id;
  }

  takeLabelsOfConnectors() {
    for (const cell of this.model.cells) {
      const parent = cell.getAttribute('parent') ?? '';
      if (!isEdge(this.model.byId.get(parent))) continue;
      // Consumed even when it has no words, or it would be drawn as a box of its own.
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
      const place = { type: 'rectangle' as const, x, y, width, height };
      const look = { strokeColor: INK, backgroundColor: '#ffffff', roundness: null };
      const id = this.add({ ...place, ...look });
      const inside = this.descendants(cell);
      const texts = inside.map(labelOf).filter(Boolean);
      if (texts.length > 0) {
        this.add({
          type: 'text',
          x: x + 8,
          y: y + 8,
          text: texts.join('\n'),
          fontSize: 12,
          fontFamily: FAMILY,
          strokeColor: INK,
          textAlign: 'left',
        });
      }
      // Rows and cells lead to the rectangle of their table, so a connector to a cell ends at the
      // edge of the whole table. Consuming them keeps addVertices from drawing them again.
      for (const one of [cell, ...inside]) {
        this.consumed.add(one);
        this.shapes.set(idOf(one), { id, ...place });
      }
    }
  }

  /** A broken file may have parents in a circle. */
  private descendants(cell: Element, seen = new Set([cell])): Element[] {
    // The set is shared by the whole recursion and begins with the table itself, so each cell is
    // listed at most once, even if the table is its own distant child.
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
      const type = shapeType(style);
      // An actor gets no entry in the shapes, so a connector to it is drawn only if it brings
      // points of its own.
      if (style.get('shape') === 'actor') this.consumed.add(cell);
      else if (type === 'text') this.addText(cell, style);
      else this.addShape(cell, style, type);
    }
  }

  private addText(cell: Element, style: DrawioStyle) {
    const { x, y, width = 0 } = placeOf(cell, this.model);
    const align = style.get('align');
    // The place moves to the anchor that fits the alignment: for x 10 and width 100 it is 10 for
    // left, 60 for centre and 110 for right. Any other or missing alignment counts as centre.
    const textAlign = align === 'left' || align === 'right' ? align : 'center';
    this.add({
      type: 'text',
      y,
      text: labelOf(cell) || ' ',
      fontFamily: FAMILY,
      textAlign,
      x: x + width * ANCHORS[textAlign],
      fontSize: drawioFontSize(style, cell.getAttribute('value'), 16),
      strokeColor: drawioColor(style.get('fontColor'), INK),
    });
  }

  /** Its label lies over it as a text of its own. */
  private addShape(cell: Element, style: DrawioStyle, type: Shape['type']) {
    const { x, y, width = 120, height = 60 } = placeOf(cell, this.model);
    const id = this.add({
      type,
      x,
      y,
      width,
      height,
      strokeColor: drawioColor(style.get('strokeColor'), INK),
      backgroundColor: drawioColor(style.get('fillColor'), 'transparent'),
      ...(type === 'rectangle' && !isRounded(style) && { roundness: null }),
    });
    // Kept for endsOf, which finds shapes by the id of the cell and binds to the id of the
    // skeleton.
    this.shapes.set(idOf(cell), { id, type, x, y, width, height });
    const text = labelOf(cell);
    if (!text) return;
    const fontSize = drawioFontSize(style, cell.getAttribute('value'), 14);
    // Two lines at size 14 are 2 × 14 × 1.25 = 35 high. Over a shape at y 20 with height 40 they
    // begin at 20 + 20 − 17.5 = 22.5, rounded to 23.
    const labelHeight = text.split('\n').length * fontSize * LINE_HEIGHT;
    this.add({
      type: 'text',
      text,
      fontSize,
      fontFamily: FAMILY,
      textAlign: 'center',
      x: Math.round(x + width * ANCHORS.center),
      y: Math.round(y + height / 2 - labelHeight / 2),
      strokeColor: drawioColor(style.get('fontColor'), INK),
    });
  }

  addConnectors() {
    for (const cell of this.model.cells) {
      if (this.isFull) return;
      if (!isEdge(cell) || this.consumed.has(cell)) continue;
      const style = styleOf(cell);
      // A missing endArrow counts as an arrow; only an explicit `none` without any startArrow
      // makes a plain line.
      const isLine = style.get('endArrow') === 'none' && !style.has('startArrow');
      // Labels from cells of their own come before the value of the connector itself, which is
      // used only when there are none.
      const text = this.labels.get(idOf(cell))?.join('\n') || labelOf(cell);
      const ends = this.endsOf(cell);
      if (!ends) continue;
      this.add({
        type: isLine ? 'line' : 'arrow',
        ...ends,
        strokeColor: drawioColor(style.get('strokeColor'), INK),
        ...(!isLine && text && { label: { text, fontSize: 14, fontFamily: FAMILY } }),
      });
    }
  }

  private endsOf(cell: Element): object | null {
    const [start, end] = ['source', 'target'].map((side) =>
      this.shapes.get(cell.getAttribute(side) ?? ''),
    );
    // Otherwise an end wasn't drawn, or the connector leads from a cell back to itself, and only
    // points written in the file can place it.
    if (start && end && start !== end) {
      const ends = lineBetween(edgeTowards(start, end), edgeTowards(end, start));
      return { ...ends, start: { id: start.id }, end: { id: end.id } };
    }
    // Both points must be there, or the connector is left out; a coordinate missing from a point
    // counts as 0.
    const [from, to] = ['sourcePoint', 'targetPoint'].map((as) => {
      const point = cell.querySelector(`mxPoint[as="${as}"]`);
      const at = (axis: string) => Number(point?.getAttribute(axis)) || 0;
      return point && { x: at('x'), y: at('y') };
    });
    return from && to ? lineBetween(from, to) : null;
  }
}

interface Point {
  x: number;
  y: number;
}

interface Shape extends Point {
  /** Of its skeleton. */
  id: string;
  type: 'ellipse' | 'diamond' | 'rectangle';
  width: number;
  height: number;
}

/**
 * The points are relative to the start, so the first is 0, 0. Width and height carry a sign: they
 * are negative for a line that runs left or up.
 */
function lineBetween(from: Point, to: Point) {
  const [width, height] = [to.x - from.x, to.y - from.y];
  const points = [
    [0, 0],
    [width, height],
  ];
  return { ...from, width, height, points };
}

const centreOf = ({ x, y, width, height }: Shape): Point => ({
  x: x + width / 2,
  y: y + height / 2,
});

/** Where the way from the middle of a shape to that of another one leaves it. */
function edgeTowards(shape: Shape, other: Shape): Point {
  const [centre, target] = [centreOf(shape), centreOf(other)];
  const [dx, dy] = [target.x - centre.x, target.y - centre.y];
  // Distances in half widths and half heights of the shape. Neither divisor is zero, because
  // placeOf turns a size of 0 into undefined and the callers put a default in its place.
  const [across, down] = [Math.abs(dx) / (shape.width / 2), Math.abs(dy) / (shape.height / 2)];
  // How many times farther the target is than the outline. For a rectangle 100 wide and a target
  // 200 to the right, across is 4 and down is 0, so the way leaves it 200 / 4 = 50 from the
  // middle.
  const reach = {
    ellipse: Math.hypot(across, down),
    diamond: across + down,
    rectangle: Math.max(across, down),
  }[shape.type];
  // Reach is 0 when both middles coincide; dividing by 1 then gives the middle itself instead of
  // NaN.
  return { x: centre.x + dx / (reach || 1), y: centre.y + dy / (reach || 1) };
}

/**
 * A bare `rounded` is stored as true and counts as rounded.
 */
const isRounded = (style: DrawioStyle) => {
  const rounded = style.get('rounded');
  return rounded !== undefined && rounded !== '' && rounded !== '0';
};

function shapeType(style: DrawioStyle): Shape['type'] | 'text' {
  // A shape may be named by a bare word, as in `ellipse;`, or as `shape=ellipse`.
  const is = (name: string) => style.has(name) || style.get('shape') === name;
  if (style.get('shape') === 'partialRectangle') return 'text';
  if (is('ellipse')) return 'ellipse';
  if (is('rhombus')) return 'diamond';
  // A text with rounded corners has an outline to show, so it becomes a rectangle with a label.
  // Names not known here end as rectangles too.
  return is('text') && !isRounded(style) ? 'text' : 'rectangle';
}
