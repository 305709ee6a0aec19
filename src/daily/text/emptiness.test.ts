import { expect, test } from 'vitest';
import { recortarFinalVacio, tieneTexto } from './emptiness';

const text = (words: string) => ({ type: 'text', text: words, styles: {} });
const line = (...content: object[]) => ({ type: 'paragraph', content });
const chip = { type: 'docref', props: { docId: '1', title: 'Plan' } };
const table = { type: 'table', content: { type: 'tableContent', rows: [] } };
const withCell = {
  ...table,
  content: { type: 'tableContent', rows: [{ cells: [[text('a')]] }] },
};
const note = (...blocks: object[]) => JSON.stringify(blocks);

test.each([
  ['', false],
  [note(), false],
  [note(line(chip)), false],
  [note({ ...line(), children: [line(text('a'))] }), true],
  [note(line(text('&nbsp;'))), false],
  [note(withCell), false],
  [note(withCell, line(text('a'))), true],
  ['<p>&nbsp;</p><p><br></p>', false],
  ['<p>a</p>', true],
  ['[sin cerrar', true],
])('%s has words: %s', (content, expected) => expect(tieneTexto(content)).toBe(expected));

test.each([
  [note(line(text('a')), line(), line(text(' '))), note(line(text('a')))],
  [note(line()), note(line())],
  [note(line(), table, line()), note(line(), table)],
  [note(line(chip), line()), note(line(chip))],
  ['<p>a</p><p></p><P>&nbsp;<br/></P><br> ', '<p>a</p>'],
  ['<p></p><p></p>', '<p></p><p></p>'],
])('%s ends as %s', (content, expected) => expect(recortarFinalVacio(content)).toBe(expected));
