import { expect, test } from 'vitest';
import { type ItemSort, nextSort, readSort, sorted } from '../../items/sorting/sorting';
import type { Document } from '../../records/document';
import { buildDocTree } from './rows';

const doc = (id: number, name: string, parent: number | null = null, more: object = {}) =>
  ({ id, name, parent_document_id: parent, workspace_id: 'w', ...more }) as Document;
const leaf = (id: number, name: string, parent: number) =>
  ({ id, name, parent_document_id: parent }) as never;

const FILE = { id: 9, file_name: 'Plano.pdf' } as never;
const LISTS = {
  documents: [
    doc(1, 'Zeta'),
    doc(2, 'Índice', 1, { document_files: [FILE] }),
    doc(3, 'acta', 1),
    doc(4, 'Suelto', 77),
    doc(5, 'Yo', 5),
    doc(6, 'Ida', 7),
    doc(7, 'Vuelta', 6),
  ],
  docMeetings: [leaf(1, 'Reunión', 1)],
  docCanvases: [leaf(1, 'Pizarra', 1)],
  docClips: [{ id: 1, title: '', url: 'https://a.example', parent_document_id: 1 } as never],
  docArtifacts: [
    { id: 1, name: 'Tablero', document_id: 2 },
    { id: 2, name: 'Suelto', document_id: null },
  ] as never[],
};

const drawn = (expanded: number[], searchQuery = '') =>
  buildDocTree(LISTS, { docSort: 'alpha_asc', expandedDocIds: new Set(expanded), searchQuery }).map(
    ({ key, depth, isExpanded }) =>
      ' '.repeat(depth) + key + (isExpanded === null ? '' : isExpanded ? '-' : '+'),
  );

test('what lies in a document stands below it, kind by kind', () => {
  expect(drawn([])).toEqual(['document:4', 'document:1+']);
  expect(drawn([1, 2])).toEqual([
    'document:4',
    'document:1-',
    ' document:3',
    ' document:2-',
    '  file:9',
    '  artifact:1',
    ' recap:1',
    ' canvas:1',
    ' clip:1',
  ]);
});

test('a search leaves out documents, and whatever lies in those that are left still shows', () => {
  expect(drawn([1, 2], 'indice')).toEqual(['document:2-', ' file:9', ' artifact:1']);
  expect(drawn([1], ' ZET')).toEqual(['document:1-', ' recap:1', ' canvas:1', ' clip:1']);
  expect(drawn([1], 'nada')).toEqual([]);
});

test('documents stand by their name or their last change', () => {
  const rows = [
    doc(1, 'informe', null, { updated_at: '2026-02-01' }),
    doc(2, 'Índice'),
    doc(3, 'Informe', null, { created_at: '2026-03-01' }),
    doc(4, 'indice', null, { updated_at: '2026-01-01' }),
  ];
  const order = (sort: ItemSort) => sorted(rows, sort).map(({ id }) => id);
  expect(order('alpha_asc')).toEqual([2, 4, 1, 3]);
  expect(order('alpha_desc')).toEqual([1, 3, 2, 4]);
  expect(order('modified_desc')).toEqual([3, 1, 4, 2]);
  expect(order('modified_asc')).toEqual([2, 4, 1, 3]);
});

test('pressing what the tree goes by turns it around', () => {
  expect(nextSort('modified_desc', 'alpha')).toBe('alpha_asc');
  expect(nextSort('alpha_asc', 'alpha')).toBe('alpha_desc');
  expect(nextSort('alpha_desc', 'modified')).toBe('modified_asc');
  expect([null, 'alpha', 'modified', 'alpha_desc', 'x'].map(readSort)).toEqual([
    ...['modified_desc', 'alpha_asc', 'modified_desc', 'alpha_desc', 'modified_desc'],
  ]);
});
