// @vitest-environment jsdom
import { deflateSync, strToU8 } from 'fflate';
import { expect, it } from 'vitest';
import { traducir } from '../../i18n';
import { importDrawio } from './importDrawio';

/**
 * Stands at 10, 20 and measures 100 by 40 unless a test replaces it; the expected numbers below
 * follow from that. The value goes into the XML as it is, so callers escape it themselves.
 */
const vertex = (id: string, style: string, value = '', parent = '1', more = '') =>
  `<mxCell id="${id}" value="${value}" style="${style}" vertex="1" parent="${parent}">
    <mxGeometry x="10" y="20" width="100" height="40" ${more}/></mxCell>`;
/**
 * Cells 0 and 1 are the root and the default layer, where placeOf stops climbing.
 */
const model = (...cells: string[]) =>
  `<mxGraphModel><root><mxCell id="0"/><mxCell id="1" parent="0"/>${cells.join('')}</root></mxGraphModel>`;
const read = (...cells: string[]) =>
  importDrawio(model(...cells)) as unknown as Record<string, unknown>[];

// Only the first skeleton is compared. A colour written as a function falls back to transparent,
// and a text without words becomes a single space.
it.each([
  [
    'rounded=0;fillColor=none',
    { type: 'rectangle', roundness: null, backgroundColor: 'transparent' },
  ],
  ['rounded=1;fillColor=#ff0000', { type: 'rectangle', backgroundColor: '#ff0000' }],
  ['ellipse;fillColor=light-dark(red,blue)', { type: 'ellipse', backgroundColor: 'transparent' }],
  ['rhombus;strokeColor=red', { type: 'diamond', strokeColor: 'red' }],
  ['text;align=left', { type: 'text', textAlign: 'left', text: ' ' }],
])('%s', (style, expected) => {
  expect(read(vertex('a', style))[0]).toMatchObject({ ...expected, x: 10, y: 20 });
});

it('puts what lies in a group where it is seen, with its label over it', () => {
  // Escaped twice on purpose: the XML parser turns the value into `uno<br>dos &amp; tres`, and the
  // label reader does the rest.
  const cells = read(vertex('g', 'group'), vertex('a', '', 'uno&lt;br&gt;dos &amp;amp; tres', 'g'));
  expect(cells[1]).toMatchObject({ x: 20, y: 40 });
  // The label is centred over its shape: 20 + 100 / 2 = 70.
  expect(cells[2]).toMatchObject({ type: 'text', text: 'uno\ndos & tres', x: 70 });
});

it('leads a connector from the edge of one shape to the edge of the other', () => {
  const [, , connector] = read(
    vertex('a', ''),
    vertex('g', 'ellipse').replace('x="10"', 'x="210"'),
    '<mxCell id="e" edge="1" parent="1" source="a" target="g"><mxGeometry/></mxCell>',
  );
  // The shapes span 10 to 110 and 210 to 310 with their middles at the same height, so the
  // connector fills the gap of 100 between them.
  expect(connector).toMatchObject({ x: 110, y: 40, width: 100, height: 0 });
});

it('binds connectors to their shapes, leaves out those without ends, and takes tables whole', () => {
  const edge = (id: string, source: string, style = '') =>
    `<mxCell id="${id}" edge="1" style="${style}" parent="1" source="${source}" target="t2"><mxGeometry/></mxCell>`;
  // The cell `l` comes before its connector `e3`, which shows that labels are gathered before
  // connectors are drawn. `e2` starts at an actor, which isn't drawn, and has no points of its
  // own, so it is left out.
  const cells = read(
    vertex('a', ''),
    vertex('p', 'shape=actor'),
    vertex('t', 'shape=table', 'Precios'),
    vertex('t2', '', 'Fila', 't'),
    edge('e1', 'a', 'endArrow=none'),
    edge('e2', 'p'),
    '<mxCell id="l" value="paga" vertex="1" parent="e3"/>',
    edge('e3', 'a'),
  );
  // The table is the only one here with a white ground; plain shapes without a fill are
  // transparent.
  const table = cells.find(({ backgroundColor }) => backgroundColor === '#ffffff');
  const lines = cells.filter(({ type }) => type === 'line' || type === 'arrow');
  expect(lines).toMatchObject([
    { type: 'line', end: { id: table?.id } },
    { type: 'arrow', label: { text: 'paga' } },
  ]);
});

it('reads a packed diagram, and no endless circle of parents', () => {
  // Each cell names the other as its parent, so both the search for descendants and the climb in
  // placeOf would run forever without their sets of seen cells.
  const circle = model(vertex('a', 'shape=table', '', 'b'), vertex('b', '', 'x', 'a'));
  const packed = deflateSync(strToU8(encodeURIComponent(circle)));
  const text = btoa(String.fromCharCode(...packed));
  expect(importDrawio(`<mxfile><diagram>${text}</diagram></mxfile>`)).toEqual(importDrawio(circle));
});

// In turn: no XML at all, a page whose text isn't base 64, and a model with nothing but its root
// and layer.
it.each([
  ['hola', 'El archivo no parece un diagrama de draw.io válido.'],
  [
    '<mxfile><diagram>???</diagram></mxfile>',
    'No se encontró el diagrama dentro del archivo draw.io.',
  ],
  [model(), 'El diagrama de draw.io no tiene formas reconocibles para importar.'],
])('%s', (text, message) => {
  expect(() => importDrawio(text)).toThrow(traducir(message));
});
