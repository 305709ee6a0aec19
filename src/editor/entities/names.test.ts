import { Schema } from 'prosemirror-model';
import { expect, test } from 'vitest';
import type { KnowledgeEntity } from '../../records/entity';
import { completionOf, indexCompletions } from './completion';
import { indexNames, namesIn } from './namesInText';
import { proposeNames } from './proposeNames';
import { suggestEntities, suggestEntitiesBefore } from './suggestEntitiesBefore';

const entity = (canonical_name: string, type = 'organization', more = {}) =>
  ({ id: canonical_name, canonical_name, type, ...more }) as KnowledgeEntity;

const atlas = [
  entity('Mar'),
  entity('Mar Azul'),
  entity('Puerto Alto', 'project', { aliases: ['PA', 'Puertazo'] }),
  entity('Córdoba Sur'),
  entity('Torre Vieja Norte', 'proyecto'),
  entity('Ventas', 'category'),
  entity('Urgencias', 'entity'),
  entity('Salud', 'entity'),
  entity('Luz', 'person'),
  entity('Nueva', 'person', { _local: true }),
  entity('C++ (grupo)', 'entity'),
  entity('.Net', 'entity'),
];

test.each([
  ['Hoy mar azul, y Mar.', ['mar azul', 'Mar']],
  ['Marta (Mar) y amar', ['Mar']],
  ['@Mar, ana@mar.com', ['Mar']],
  // Of a name with several words the others may go on, and a name may begin with a sign.
  ['Mar Azulado, Córdoba Sureste', ['Mar']],
  ['ASP.Net o .Net', ['.Net']],
  ['Mar\0Azul y {{Mar = 1}} {{ Mar', ['Mar', 'Mar']],
  ['cordoba sur, CÓRDOBA\u00a0SUR', ['cordoba sur', 'CÓRDOBA\u00a0SUR']],
  ['Co\u0301rdoba Sur\u0301 jose\u0301  Mar\u0301!', ['Co\u0301rdoba Sur\u0301', 'Mar\u0301']],
  ['😀 İ Mar Ventas Nueva', ['Mar']],
  ['Pagar la luz, @luz', ['luz']],
  ['gastos de salud', ['salud']],
  ['en C++ (grupo) o (C++ (grupo))', ['C++ (grupo)', 'C++ (grupo)']],
])('the names of %j are %j', (text, names) => {
  const found = namesIn(text, indexNames(atlas)).sort((a, b) => a.from - b.from);
  expect(found.map(({ from, to }) => text.slice(from, to))).toEqual(names);
});

test.each([
  ['Pu', 'erto Alto'],
  ['Listo. puerto  a', 'lto'],
  ['¿Vamos? Mar ', 'Azul'],
  ['Córdo', 'ba Sur'],
  ['cordo', null],
  ['Llamar a Pu', null],
  ['Puerto Alto', null],
  ['puerto alto ', null],
  ['pa ', null],
  ['P', null],
  ['Ven', null],
])('%j is completed with %j', (text, rest) =>
  expect(completionOf(text, indexCompletions(atlas))).toBe(rest),
);

test.each([
  ['Vamos con puerto al', [['Puerto Alto', 9]]],
  ['con puerto  al', [['Puerto Alto', 10]]],
  ['puerto alto', []],
  ['vi a PA', [['Puerto Alto', 2]]],
  ['torre nor', [['Torre Vieja Norte', 9]]],
  ['la nor', [['Torre Vieja Norte', 3]]],
  ['torre nor ', []],
  ['el mar', [['Mar Azul', 3]]],
  ['urg', []],
  ['fin. ', []],
])('%j may mean %j', (text, found) =>
  expect(suggestEntities(text, atlas).map(({ canonical, largo }) => [canonical, largo])).toEqual(
    found,
  ),
);

test('only the words of the line before a position count, and nothing is meant where there is none', () => {
  const schema = new Schema({
    nodes: { doc: { content: 'line+' }, line: { content: 'text*' }, text: {} },
  });
  const line = (words: string) => schema.node('line', null, schema.text(words));
  const document = schema.node('doc', null, [line('Con puerto'), line('al mar')]);
  const end = document.content.size - 1;
  const meant = (position: number, options = {}) =>
    suggestEntitiesBefore(document, position, atlas, options).map(({ canonical }) => canonical);
  expect(meant(end)).toEqual(['Mar Azul']);
  expect(meant(end - 4)).toEqual([]);
  expect(meant(end - 4, { minChars: 2, limite: 1 })).toEqual(['Puerto Alto']);
  expect(meant(1000)).toEqual([]);
});

test.each([
  ['pu', '', []],
  ['pue', '', [['Puerto Alto', 3]]],
  ['Con Puerto  Alt', 'o', [['Puerto Alto', 11]]],
  ['puerto alto', '', []],
  ['puerto alt', 'o', [['Puerto Alto', 10]]],
  ['nos vemos (puertazo', '', [['Puerto Alto', 8]]],
  ['o (puerto  alt', '', [['Puerto Alto', 11]]],
  ['vieja nor', '', [['Torre Vieja Norte', 3]]],
  ['Mar\0Azu', '', [['Mar Azul', 3]]],
  ['mar', '', [['Mar Azul', 3]]],
  ['cordoba', '', []],
])('%j with %j after the cursor proposes %j', (before, tail, found) =>
  expect(
    proposeNames({ before, tail }, atlas).map(({ entity, matchLen }) => [
      entity.canonical_name,
      matchLen,
    ]),
  ).toEqual(found),
);
