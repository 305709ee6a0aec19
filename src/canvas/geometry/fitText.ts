/*
 * Works out the line breaks, size and position of a text, be it alone, in a shape or on a
 * connector. fitText wraps the words to the room its container gives, measures the lines, then
 * aligns the box in the shape or keeps its centre on a connector. Widths are measured with one
 * canvas context that the module shares. Results are returned; no element is written to.
 */
import type {
  ExcalidrawElement,
  ExcalidrawTextElement,
} from '@excalidraw/excalidraw/element/types';

/** Between a text and the edge of its shape. */
const MARGIN = 5;
const LINE_HEIGHT = 1.25;

/** The faces in which the drawing component draws its numbered families. */
const FACES: Record<number, string> = {
  1: 'Virgil',
  2: 'Helvetica',
  3: 'Cascadia',
  5: 'Excalifont',
  6: 'Nunito',
  7: 'Lilita One',
  8: 'Comic Shanns',
};

let context: CanvasRenderingContext2D | null = null;

/** Of one line. */
export function measureTextWidth(text: string, size: number, family: number): number {
  // A null context is asked for again at the next call, and the width is estimated until there is
  // one.
  context ??= document.createElement('canvas').getContext('2d');
  if (!context) return text.length * size * 0.6;
  // Set at each call, since the shared context still has the font of the last one. Unknown
  // families are measured as Nunito.
  context.font = `${size}px "${FACES[family] ?? 'Nunito'}", "Segoe UI Emoji", sans-serif`;
  return context.measureText(text).width;
}

type Measure = (text: string) => number;

export function wrapTextToWidth(text: string, width: number, size: number, family: number): string {
  const measure: Measure = (line) => measureTextWidth(line, size, family);
  return text
    .split('\n')
    .flatMap((line) => wrapLine(line, width, measure))
    .join('\n');
}

export function wrapLine(line: string, width: number, measure: Measure): string[] {
  const lines: string[] = [];
  let current = '';
  // A double space between words gives an empty word here, which joins back as the second space.
  for (const word of line.split(' ')) {
    const longer = current ? `${current} ${word}` : word;
    if (!current && measure(word) > width) {
      const pieces = brokenWord(word, width, measure);
      // The last piece stays open for the next word: 'abcdefg hi' at 5 letters gives 'abcde' and
      // 'fg hi'.
      current = pieces.pop() ?? '';
      lines.push(...pieces);
    } else if (!current || measure(longer) <= width) {
      current = longer;
    } else {
      lines.push(current);
      current = word;
    }
  }
  return [...lines, current];
}

function brokenWord(word: string, width: number, measure: Measure): string[] {
  const pieces: string[] = [];
  let piece = '';
  // Goes by code points, so a surrogate pair isn't cut in half.
  for (const letter of word) {
    // A letter wider than the line still gets a piece of its own, and no empty piece comes before
    // it.
    if (piece && measure(piece + letter) > width) {
      pieces.push(piece);
      piece = '';
    }
    piece += letter;
  }
  return [...pieces, piece];
}

type Box = { x: number; y: number; width: number; height: number };

type Container = Pick<ExcalidrawElement, 'type' | 'x' | 'y' | 'width' | 'height'>;

const isConnector = ({ type }: Container) => type === 'arrow' || type === 'line';

/** The part of a shape in which its text stands. */
function areaFor({ type, ...shape }: Container): Box {
  const [width, height] = [Math.abs(shape.width), Math.abs(shape.height)];
  // The box inscribed in an ellipse has about 0.707 of its size, in a diamond half. With the
  // margins off, 200 leaves 131 in an ellipse, 90 in a diamond and 190 in a rectangle.
  const [share, inset] =
    type === 'ellipse'
      ? [Math.SQRT2 / 2, (1 - Math.SQRT1_2) / 2]
      : type === 'diamond'
        ? [0.5, 0.25]
        : [1, 0];
  const inner = (size: number) => (share === 1 ? size : Math.round(size * share)) - 2 * MARGIN;
  return {
    x: shape.x + MARGIN + width * inset,
    y: shape.y + MARGIN + height * inset,
    width: inner(width),
    height: inner(height),
  };
}

/** A steep connector is hardly wide, and its text is not to stand in a column of letters. */
const roomFor = (container: Container, size: number) =>
  isConnector(container)
    ? Math.max(Math.abs(container.width) * 0.7, size * 11)
    : areaFor(container).width;

const SMALLEST = 10;

/** The size, or a smaller one at which no word is broken. */
export function sizeForWords(text: string, size: number, family: number, shape: Container): number {
  const widths = text.split(/\s+/).map((word) => measureTextWidth(word, size, family));
  // A word 120 wide at size 20, with room for 90, gives floor(20 × 90 / 120) = 15. The 1 keeps an
  // empty text from dividing by zero.
  const fitting = Math.floor((size * roomFor(shape, size)) / Math.max(1, ...widths));
  // The text doesn't grow: a size already below SMALLEST stays as it is.
  return Math.min(size, Math.max(SMALLEST, fitting));
}

type Fitted = Pick<ExcalidrawTextElement, 'text' | 'width' | 'height'> & { x?: number; y?: number };

/** A text as it stands once its words, its size or its shape have changed. */
export function fitText(text: ExcalidrawTextElement, container?: ExcalidrawElement): Fitted {
  const { fontSize: size, fontFamily: family, lineHeight = LINE_HEIGHT } = text;
  // Starts from originalText where there is one, so breaks from an earlier wrapping don't stay
  // once the shape is wider.
  const words = container
    ? wrapTextToWidth(text.originalText ?? text.text, roomFor(container, size), size, family)
    : text.text;
  const lines = words.split('\n');
  const widest = Math.ceil(Math.max(...lines.map((line) => measureTextWidth(line, size, family))));
  const height = Math.ceil(lines.length * size * lineHeight);
  if (!container) return { text: words, width: widest, height };
  if (isConnector(container)) {
    // Keeps the old centre: a text 40 wide at x 100 that becomes 60 wide starts at 90.
    const [x, y] = [text.x + (text.width - widest) / 2, text.y + (text.height - height) / 2];
    return { text: words, width: widest, height, x, y };
  }
  // Rounding up can pass the room: a line of 90.2 in an area of 90.4 would count as 91.
  const width = Math.min(widest, areaFor(container).width);
  return { text: words, width, height, ...placeInShape({ ...text, width, height }, container) };
}

/** Where a text of this size stands in a shape that is no connector. */
export function placeInShape(
  { width, height, textAlign, verticalAlign }: ExcalidrawTextElement,
  container: Container,
) {
  const area = areaFor(container);
  return {
    x: area.x + placed(textAlign, 'left', 'right', area.width - width),
    y: area.y + placed(verticalAlign, 'top', 'bottom', area.height - height),
  };
}

/**
 * Any other value means the middle. Negative room spills evenly there: a text 30 too high starts
 * 15 above the area.
 */
const placed = (align: string, first: string, last: string, room: number) =>
  align === first ? 0 : align === last ? room : room / 2;
