// @vitest-environment jsdom
import { Schema } from 'prosemirror-model';
import { EditorState } from 'prosemirror-state';
import { EditorView } from 'prosemirror-view';
import { expect, test } from 'vitest';
import { buscarRenglon, reescribirMarca } from './line';

const schema = new Schema({
  nodes: { doc: { content: 'line*' }, line: { content: 'text*', toDOM: () => ['p', 0] }, text: {} },
});
const note = (...lines: string[]) => {
  const doc = schema.node(
    'doc',
    null,
    lines.map((line) => schema.node('line', null, line ? schema.text(line) : [])),
  );
  return new EditorView(null, { state: EditorState.create({ doc }) });
};
const linesOf = ({ state }: EditorView) => state.doc.children.map(({ textContent }) => textContent);

const when = { noteDate: '2026-03-09', instante: new Date(2026, 2, 10, 9, 0) };

test.each([
  ['Llamar a Ana', 'T', 'M', '🏁 Llamar a Ana'],
  ['- Llamar a Ana', 'T', 'R', '- ⏰ 10/03 09:00 — Llamar a Ana'],
  ['⏰ 15:00 — Llamar a Ana', 'R', null, 'Llamar a Ana'],
  ['✅ Llamar a Ana', 'T', 'D', '📌 Llamar a Ana'],
] as const)('"%s" becomes something else', (line, cls, to, expected) => {
  const view = note('Antes', line);
  expect(reescribirMarca(view, buscarRenglon(view, 'llamar a ana', cls), to, when)).toBe(true);
  expect(linesOf(view)).toEqual(['Antes', expected]);
});

test('plain text has no marker to lose', () => {
  const view = note('⏰ Llamar a Ana');
  expect(reescribirMarca(view, 1, null, when)).toBe(false);
});

test('of lines that begin alike, the one with the marker of the class is meant', () => {
  const view = note('Llamar a Ana por el contrato', '', '📌 Llamar a Ana');
  expect(buscarRenglon(view, 'Llamar a Ana', 'D')).toBe(33);
  expect(buscarRenglon(view, 'Llamar a Ana', 'T')).toBe(1);
  expect(buscarRenglon(view, 'L', 'T')).toBeNull();
  const alike = note('Llamar a Ana por el contrato', 'Llamar a Ana');
  expect(buscarRenglon(alike, 'Llamar a Ana', 'T')).toBe(31);
});
