import { expect, test } from 'vitest';
import type { KnowledgeEntity } from '../../records/entity';
import type { SugerenciaDeEntidad } from '../../records/entitySuggestions';
import { type FilaDelSelector, filaInicial, filasDelSelector } from './rows';

const entidades: KnowledgeEntity[] = [
  { id: 1, canonical_name: 'Ana Pérez', aliases: ['La jefa'], type: 'person' },
  { id: 2, canonical_name: 'Beto', type: 'person', es_yo: true },
  { id: 3, canonical_name: 'Acme', type: 'organization' },
  { id: 4, canonical_name: 'Portal', type: 'project' },
  { id: 5, canonical_name: 'Tablero de Jira', type: 'project', external_source: 'jira' },
];
const likely = (id: number, name: string): KnowledgeEntity => ({
  id,
  canonical_name: name,
  type: 'person',
  probable: true,
  confianza: 'sombra',
});

const written = (row: FilaDelSelector) =>
  row.clase === 'ninguna'
    ? '-'
    : `${row.clase} ${row.clase === 'crear' ? row.nombre : row.entidad.canonical_name}`;

function rows(query: string, more: Partial<Parameters<typeof filasDelSelector>[0]> = {}) {
  const found = filasDelSelector({
    tipo: 'person',
    query,
    entidades,
    conNinguna: false,
    puedeCrear: true,
    ...more,
  });
  const list = found.map(written);
  return { list, first: list[filaInicial(found)] };
}

test.each<[string, string[]]>([
  ['', ['entidad Beto', 'entidad Ana Pérez']],
  ['VOS', ['entidad Beto']],
  ['perez ana', ['entidad Ana Pérez', 'crear perez ana']],
  ['la  JEFA', ['entidad Ana Pérez']],
  // The name is taken by another kind, so a second one would only confuse.
  ['acme', []],
  [' Caro ', ['crear Caro']],
])('"%s" offers %j', (query, list) => {
  expect(rows(query).list).toEqual(list);
});

test('projects that mirror a tool are neither listed nor suggested', () => {
  const suggest = (id: number, name: string): SugerenciaDeEntidad => ({
    id,
    name,
    type: 'project',
    reason: 'prior',
  });
  const sugerencias = [suggest(5, 'Tablero de Jira'), suggest(4, 'Portal'), suggest(9, 'Nuevo')];
  expect(rows('', { tipo: 'project', sugerencias, conNinguna: true })).toEqual({
    list: ['sugerida Portal', 'sugerida Nuevo', '-'],
    first: 'sugerida Portal',
  });
  expect(rows('jira', { tipo: 'project' }).list).toEqual(['crear jira']);
});

test('a likely entity is offered once, unless a known one goes by its name', () => {
  const probables = [likely(7, 'la-jefa'), likely(8, 'Caro'), likely(9, 'caro')];
  expect(rows('', { probables, conNinguna: true })).toEqual({
    list: ['-', 'entidad Beto', 'entidad Ana Pérez', 'probable Caro'],
    first: 'entidad Beto',
  });
});
