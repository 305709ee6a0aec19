/*
 * Turns the text of a draw.io file into a list of cells with lookups by id and by parent, and
 * reads what those cells carry: style strings, HTML labels, colours and geometry. readDrawioModel
 * comes first, and its result goes to placeOf, which climbs from a cell to its parents through
 * byId. The style helpers work on the map that parseDrawioStyle makes. Only readDrawioModel
 * throws; the other helpers answer missing values with a fallback, zero or undefined.
 */
import { inflateSync, strFromU8 } from 'fflate';
import { traducir } from '../../i18n';
import { holdsDrawio } from '../../records/diagramFile';

const parseXml = (text: string) => new DOMParser().parseFromString(text, 'application/xml');

export interface DrawioModel {
  /** In the order of the file. */
  cells: Element[];
  byId: ReadonlyMap<string, Element>;
  children: ReadonlyMap<string, Element[]>;
}

/** Of a file with several pages the first. */
export function readDrawioModel(text: string): DrawioModel {
  const file = parseXml(text);
  // DOMParser doesn't throw on broken XML but leaves a parsererror element in the document, so
  // that has to be looked for.
  if (file.querySelector('parsererror') && !holdsDrawio(text)) {
    throw new Error(traducir('El archivo no parece un diagrama de draw.io válido.'));
  }
  const page = file.querySelector('diagram');
  const inner = page?.querySelector('mxGraphModel');
  // Three forms are read: a model written as XML inside the page, a page holding packed text, and
  // a bare mxGraphModel without pages, whose whole text is parsed again below.
  const model = page
    ? inner
      ? new XMLSerializer().serializeToString(inner)
      : decodeDrawioDiagram(page.textContent ?? '')
    : file.querySelector('mxGraphModel') && text;
  if (!model) {
    throw new Error(traducir('No se encontró el diagrama dentro del archivo draw.io.'));
  }
  const cells = [...parseXml(model).querySelectorAll('mxCell')];
  const children = new Map<string, Element[]>();
  for (const cell of cells) {
    const parent = cell.getAttribute('parent') ?? '';
    const others = children.get(parent);
    if (others) others.push(cell);
    else children.set(parent, [cell]);
  }
  return {
    cells,
    byId: new Map(cells.map((cell) => [cell.getAttribute('id') ?? '', cell])),
    children,
  };
}

/** Its ordinary form: percent signs, deflated, in base 64. */
function decodeDrawioDiagram(text: string): string | null {
  try {
    const bytes = Uint8Array.from(atob(text.trim()), (letter) => letter.charCodeAt(0));
    return decodeURIComponent(strFromU8(inflateSync(bytes))) || null;
  } catch {
    // Bad base 64, a broken deflate stream and a malformed percent sign all throw and end here,
    // and the caller reports that no diagram was found.
    return null;
  }
}

export type DrawioStyle = ReadonlyMap<string, string | true>;

export const parseDrawioStyle = (style: string | null): DrawioStyle =>
  new Map(
    (style ?? '').split(';').flatMap((piece) => {
      // Splits at the first equals sign only: `a=b=c` gives `a` and `b=c`. A bare word such as
      // `ellipse` has no value and is stored as true, while `fillColor=` keeps an empty string.
      const [key = '', value] = piece.split(/=(.*)/s);
      return key.trim() ? [[key.trim(), value ?? true]] : [];
    }),
  );

/**
 * The ampersand has to come last: otherwise `&amp;lt;` would end as `<` instead of `&lt;`.
 */
const ENTITIES: [RegExp, string][] = [
  [/&nbsp;/g, ' '],
  [/&lt;/g, '<'],
  [/&gt;/g, '>'],
  [/&quot;/g, '"'],
  [/&#39;/g, "'"],
  [/&amp;/g, '&'],
];

/** Labels may be written as HTML. */
export function drawioLabelText(value: string | null): string {
  // Tags go before entities are decoded, so that a `&lt;` meant as a visible sign isn't taken for
  // the start of a tag.
  const lines = (value ?? '')
    .replace(/<br[^>]*>|<\/?(p|div)\b[^>]*>/gi, '\n')
    .replace(/<[^>]*>/g, '');
  const text = ENTITIES.reduce((before, [entity, sign]) => before.replace(entity, sign), lines);
  return text
    .replace(/[ \t]+\n/g, '\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
}

export function drawioFontSize(style: DrawioStyle, value: string | null, fallback: number): number {
  const styled = Number(style.get('fontSize'));
  // A bare `fontSize` is stored as true, which Number turns into 1, so it is ruled out by name.
  if (style.get('fontSize') !== true && styled > 0) return styled;
  const [, written] = /font-size:\s*(\d+(?:\.\d+)?)px/i.exec(value ?? '') ?? [];
  return Number(written) > 0 ? Number(written) : fallback;
}

export function drawioColor(value: string | true | undefined, fallback: string): string {
  if (typeof value !== 'string' || /^(|none|default|inherit)$/.test(value)) return fallback;
  return /^(#.*|[a-z]+)$/i.test(value) ? value : fallback;
}

export interface Placed {
  x: number;
  y: number;
  width: number | undefined;
  height: number | undefined;
}

export const geometryOf = (cell: Element) => cell.querySelector('mxGeometry');
export const isEdge = (cell: Element | undefined) => cell?.getAttribute('edge') === '1';

/** Cells stand where their groups stand, and a little further. */
export function placeOf(cell: Element, { byId }: DrawioModel): Placed {
  const geometry = geometryOf(cell);
  // A missing, unreadable or zero size becomes undefined, so that the defaults of the callers
  // apply.
  const size = (name: string) => Number(geometry?.getAttribute(name)) || undefined;
  const seen = new Set<Element>();
  let [x, y] = [0, 0];
  // Adds up the offsets of the cell and its groups: a cell at 10, 20 in a group at 10, 20 stands
  // at 20, 40. The climb ends at an edge, at parent 0 or 1, at an unknown id or at a cell already
  // seen, so a circle of parents ends too.
  for (let here: Element | undefined = cell; here && !seen.has(here) && !isEdge(here); ) {
    seen.add(here);
    x += Number(geometryOf(here)?.getAttribute('x')) || 0;
    y += Number(geometryOf(here)?.getAttribute('y')) || 0;
    const parent = here.getAttribute('parent');
    here = parent && parent !== '0' && parent !== '1' ? byId.get(parent) : undefined;
  }
  return { x, y, width: size('width'), height: size('height') };
}
