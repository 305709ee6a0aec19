import { expect, it } from 'vitest';
import type { Flags } from '../../backend/flags';
import type { FoundInTexts, WorkspaceNames } from '../../records/search';
import { buscarNombres, juntar, type SeccionDeResultado } from './buscar';
import { filasDeCrear } from './crear';
import { rotuloDeFila } from './filas';
import { indexar } from './indice';
import { ajustes, seccionesDePantalla } from './irA';
import { seccionesDeTextos } from './textos';

const VACIO: WorkspaceNames = {
  documents: [],
  meetings: [],
  tasks: [],
  entities: [],
  canvases: [],
  files: [],
  clips: [],
};
const documentos = (...names: string[]) =>
  names.map((name, place) => ({ id: place + 1, name, parent_document_id: null }));

/** The sections as texts: "Documentos: Plan, Planilla". */
const enTexto = (secciones: readonly SeccionDeResultado[]) =>
  secciones.map(({ titulo, filas }) => `${titulo}: ${filas.map(rotuloDeFila).join(', ')}`);

const buscar = (names: Partial<WorkspaceNames>, query: string) =>
  enTexto(buscarNombres(indexar({ ...VACIO, ...names }).secciones, query));

it.each([
  ['planificacion', 'Planificación'],
  ['PLANIF', 'Planificación'],
  ['anual plan', 'Plan anual'],
  ['nificac', 'Planificación'],
  ['v2.0', 'Informe v2.0'],
  ['  ', undefined],
  ['plan x', undefined],
])('finds with %j', (query, found) => {
  const documents = documentos('Planificación', 'Plan anual', 'Informe v2.0');
  expect(buscar({ documents }, query)[0]?.split(': ')[1]?.split(', ')[0]).toBe(found);
});

it('shows the nearest name first, and the section that holds it', () => {
  const names = {
    documents: documentos('Mañana de Ana', 'Anales', 'Semana'),
    entities: [
      { id: 7, canonical_name: 'Ana', type: 'person' as const },
      { id: 8, canonical_name: 'Lucía', aliases: ['Anita'], type: 'person' as const },
    ],
  };
  expect(buscar(names, 'ana')).toEqual([
    'Personas: Ana',
    'Documentos: Anales, Mañana de Ana, Semana',
  ]);
  expect(buscar(names, 'anita')).toEqual(['Personas: Lucía']);
});

it.each([
  // "Archivos" has it, too.
  ['vos', ['Vos', 'Files']],
  ['dig', ['Digest']],
  ['mente', ['Atlas', 'Vos', 'Digest']],
  ['graph', []],
])('leads to what is behind an entry of the bars by %j', (query, found) => {
  const flags = { showTasks: true, showMemory: true, showPulse: true } as Flags;
  const [seccion] = buscarNombres([seccionesDePantalla(flags, true)], query);
  expect(seccion?.filas.map(rotuloDeFila) ?? []).toEqual(found);
});

it.each([
  ['ajustes', true, ['Configuración de cuenta', 'Editar workspace']],
  ['configuracion', false, ['Configuración de cuenta']],
  ['oscuro', false, ['Apariencia e idioma']],
])('leads to the settings that somebody may change by %j', (query, mayAdminister, found) => {
  const [seccion] = buscarNombres([ajustes(mayAdminister)], query);
  expect(seccion?.filas.map(rotuloDeFila)).toEqual(found);
});

it('offers the whole section where there is more than it shows', () => {
  const documents = documentos(...Array.from({ length: 12 }, (_, n) => `Acta ${n}`));
  const [seccion] = buscarNombres(indexar({ ...VACIO, documents }).secciones, ' acta ');
  expect(seccion?.filas).toHaveLength(6);
  expect(seccion?.filas.at(-1)).toMatchObject({
    kind: 'vertodas',
    total: 12,
    destinoPantalla: 'docs',
    texto: 'acta',
  });
});

const found: FoundInTexts = {
  daily_notes: [{ date: '2026-03-09', line: 'Turno con la dentista' }],
  documents: [{ id: 1, name: 'Gastos', line: 'Pagar a la dentista' }],
  meetings: [],
  tasks: [],
  clips: [],
  canvases: [],
};

it('keeps of the last answer what still holds the words, until the next is there', () => {
  const respuesta = { query: 'dent', found };
  const mostrar = (next: string) =>
    enTexto(juntar([], seccionesDeTextos(respuesta, next, undefined)));
  expect(mostrar('dent')).toEqual(['Notas diarias: Turno con la dentista', 'En el texto: Gastos']);
  expect(mostrar('dentista gas')).toEqual(['En el texto: Gastos']);
  expect(mostrar('denuncia')).toEqual([]);
});

it('shows a thing that both its name and its text hold once', () => {
  const nombres = buscarNombres(
    indexar({ ...VACIO, documents: documentos('Gastos') }).secciones,
    'gas',
  );
  const textos = seccionesDeTextos({ query: 'gas', found }, 'gas', undefined);
  expect(enTexto(juntar(nombres, textos))).toEqual([
    'Documentos: Gastos',
    'Notas diarias: Turno con la dentista',
  ]);
});

it.each([
  ['Llamar a iñigo mañana', 'Íñigo'],
  ['Pedirle a Íñigo Peña el informe', 'Íñigo Peña'],
  ['Escribir a Íñigos', undefined],
  ['Comprar pan', undefined],
])('ties a new task %j to whom it names', (texto, nombre) => {
  const { entidades } = indexar({
    ...VACIO,
    entities: ['Íñigo', 'Íñigo Peña'].map((canonical_name, id) => ({ id, canonical_name })),
  });
  const [tarea] = filasDeCrear(texto, entidades);
  expect(tarea).toMatchObject({ kind: 'create', action: 'task', text: texto, destino: nombre });
});
