/*
 * Pins down what the open view lists, how files are told apart by name and MIME type, and when an
 * upload placeholder goes. One small set of items runs through filter, search and sort, and the
 * outcome is compared as a string of keys, so a wrong order fails just as a wrong member does. The
 * table rows share the items, and none of them depends on another having run.
 */
import { expect, test } from 'vitest';
import type { FilesItem } from './items';
import { keyOf } from './items';
import { fileCapabilities, rowKind } from './rowKind';
import { type Sort, stillUploading, type View, visibleItems } from './visibleItems';

/**
 * The cast lets a case give just the fields that it needs; the types don't check that a record is
 * complete.
 */
const row = (type: string, record: object) => ({ type, record }) as FilesItem;
/**
 * Ids repeat across types on purpose: document 1 and canvas 1 differ only by the type in their
 * key. The clip has no title and no date, and the canvas and the artifact share a date.
 */
const items = [
  row('document', { id: 1, name: 'Obra', updated_at: '2026-03-01' }),
  row('document', { id: 2, name: 'ábaco', parent_document_id: 1, updated_at: '2026-01-01' }),
  row('canvas', { id: 1, name: 'Plano', parent_document_id: 1, updated_at: '2026-02-01' }),
  row('recap', { id: 3, name: 'Cierre', parent_document_id: null, date: '2026-04-01' }),
  row('clip', { id: 4, title: '', url: 'https://obra.example', parent_document_id: null }),
  row('artifact', { id: 5, name: 'Tabla', document_id: 1, updated_at: '2026-02-01' }),
  row('file', {
    id: 6,
    file_name: 'z.pdf',
    document_id: null,
    file_size: 9,
    created_at: '2026-05-01',
  }),
];

// By date downwards, canvas:1 and artifact:5 tie on 2026-02-01 and keep their input order, and the
// undated clip comes last. By size, all but the file count as 0 and go by name upwards even when
// sizes go down. View 1 lists document 1 itself but not document 2 inside it.
test.each<[View, string, Sort['key'], boolean, string]>([
  ['all', '', 'date', true, 'file:6 recap:3 document:1 canvas:1 artifact:5 document:2 clip:4'],
  ['all', '', 'name', false, 'document:2 recap:3 clip:4 document:1 canvas:1 artifact:5 file:6'],
  ['all', '', 'size', true, 'file:6 document:2 recap:3 clip:4 document:1 canvas:1 artifact:5'],
  ['all', ' OBRA', 'name', false, 'clip:4 document:1'],
  ['all', 'abaco', 'name', false, 'document:2'],
  ['unorganized', '', 'date', true, 'file:6 recap:3 clip:4'],
  [1, '', 'date', true, 'document:1 canvas:1 artifact:5'],
])('lists %s with "%s" by %s', (view, search, key, isDown, keys) => {
  const shown = visibleItems(items, { view, search, sort: { key, isDown } });
  expect(shown.map(keyOf).join(' ')).toBe(keys);
});

// Name and type are read separately: voz.opus without a type is audio but can't open in a recap,
// while voz with audio/webm can.
test.each([
  ['plano.excalidraw', '', 'canvas', [true, false]],
  ['notas.md', 'text/markdown', 'texto', [false, false]],
  ['voz.opus', '', 'audio', [false, false]],
  ['voz', 'audio/webm', 'audio', [false, true]],
  ['Gastos.XLSX', '', 'planilla', [false, false]],
  ['foto.heic', '', 'imagen', [false, false]],
  ['LEEME', '', 'otro', [false, false]],
])('%s of type "%s" is %s', (file_name, mime_type, kind, [canvas, recap]) => {
  const record = { id: 1, file_name, mime_type };
  expect(rowKind(row('file', record))).toBe(kind);
  expect(fileCapabilities(record)).toEqual({ canOpenInCanvas: canvas, canOpenInRecap: recap });
});

test('a file on its way goes once the server lists it in the same document', () => {
  const file = (id: string, document_id: number | null) =>
    ({ id, file_name: 'a.pdf', document_id, workspace_id: 'w', file_url: '' }) as const;
  const under = [file('x', 1), file('y', null)];
  // Ids play no part in the match: x and 7 both stand at "1/a.pdf", so x goes, while y stands at
  // "/a.pdf" and stays.
  expect(stillUploading(under, [file('7', 1)])).toEqual([under[1]]);
});
