import { expect, test } from 'vitest';
import type { GhostTask, ScreenTask } from '../../records/task';
import { type Eje, etiquetasDeDias, fechaDeX, lineasDeMes, rangoVisible, xDeFecha } from './axis';
import {
  estirarTramo,
  moverTramo,
  puntoEn,
  type TaskSpan,
  textoDeTramo,
  tramoDeTarea,
  tramoNuevo,
  unirTramos,
} from './spans';
import { estelaDeTarea } from './trail';

const task = (fields: Partial<ScreenTask | GhostTask>): ScreenTask => ({
  id: 1,
  title: 'x',
  status: 'pending',
  ...fields,
});
const bar = (desde: string, hasta: string): TaskSpan => ({ desde, hasta, punto: false });
/** "03-05…03-10", or "03-05" for a due date alone. */
const short = (tramo: TaskSpan | null) =>
  tramo && (tramo.punto ? tramo.desde.slice(5) : `${tramo.desde.slice(5)}…${tramo.hasta.slice(5)}`);

test.each<[Partial<ScreenTask | GhostTask>, string | null]>([
  [{ start_date: '2025-03-10', end_date: '2025-03-05', due_date: '2025-04-01' }, '03-05…03-10'],
  [{ start_date: '2025-03-01', due_date: '2025-03-20' }, '03-20'],
  [{ start_date: '2025-03-01' }, null],
  [{ due_date: '2025-03-05T23:30:00Z' }, '03-05'],
  [{ due_date: '2025-3-5' }, null],
  [{ ghost: true, ghostDate: '2025-03-07' }, '03-07'],
  [{ status: 'completed', completed_at: new Date(2025, 2, 8, 23, 30).toISOString() }, '03-08'],
  [{ status: 'cancelled', date: '2025-03-09' }, '03-09'],
  [{ date: '2025-03-09' }, null],
])('a task with %j takes %s', (fields, span) => {
  expect(short(tramoDeTarea(task(fields)))).toBe(span);
});

test('several spans are one from the first day to the last', () => {
  const joined = unirTramos([null, puntoEn('2025-03-09'), bar('2025-03-01', '2025-03-02')]);
  expect(short(joined)).toBe('03-01…03-09');
  expect(short(unirTramos([puntoEn('2025-03-09'), puntoEn('2025-03-09')]))).toBe('03-09');
  expect(unirTramos([])).toBeNull();
});

const week = bar('2025-03-03', '2025-03-05');
const due = puntoEn('2025-03-05');
test.each<[string, TaskSpan, string]>([
  ['moved', moverTramo(week, -3), '02-28…03-02'],
  ['moved as a due date', moverTramo(due, 2), '03-07'],
  ['pulled past its other end', estirarTramo(week, 'izq', 5), '03-05…03-05'],
  ['pulled past its other end', estirarTramo(week, 'der', -9), '03-03…03-03'],
  ['not pulled at all', estirarTramo(due, 'izq', 0), '03-05'],
  ['pulled out of a due date', estirarTramo(due, 'izq', -2), '03-03…03-05'],
  ['drawn', tramoNuevo('2025-03-04', 0), '03-04'],
  ['drawn backwards', tramoNuevo('2025-03-04', -4), '02-28…03-04'],
])('a span that is %s', (_, result, span) => {
  expect(short(result)).toBe(span);
});

test('spans in words', () => {
  expect(textoDeTramo(week)).toBe('3 mar → 5 mar · 3 días');
  expect(textoDeTramo(bar('2025-03-03', '2025-03-03'))).toBe('3 mar → 3 mar · 1 día');
  expect(textoDeTramo(due)).toBe('5 mar');
});

test('the lanes reach around everything that has dates, but never without end', () => {
  const margin = { antes: 30, despues: 120 };
  expect(rangoVisible([], '2025-03-05', margin)).toEqual({ desde: '2025-02-03', dias: 151 });
  const far = [puntoEn('1925-01-01'), puntoEn('2125-01-01')];
  expect(rangoVisible(far, '2025-03-05', margin).dias).toBe(732 + 1098 + 151);
});

test('days and places are the same, half a day belongs to the next one', () => {
  const eje = { desde: '2025-03-01', px: 10 };
  expect(xDeFecha('2025-03-31', eje)).toBe(300);
  expect([14, 15, -4].map((x) => fechaDeX(x, eje))).toEqual([
    ...['2025-03-02', '2025-03-03', '2025-03-01'],
  ]);
});

test('each scale names as many days as there is room for', () => {
  const eje: Eje = { desde: '2025-02-27', dias: 40, px: 10 };
  const labels = (escala: 'dia' | 'semana' | 'mes') =>
    etiquetasDeDias(eje, escala).map(({ label, fuerte }) => label + (fuerte ? '!' : ''));
  expect(labels('dia').slice(0, 6)).toEqual(['27', '28', '1', '2', '3!', '4']);
  expect(labels('semana')).toEqual(['3!', '10', '17', '24', '31', '7!']);
  expect(labels('mes')).toEqual(['mar', 'abr']);
  expect(lineasDeMes(eje).map(({ x }) => x)).toEqual([20, 330]);
});

const today = '2025-03-20';
test.each<[string, Partial<ScreenTask>, string, (string | null)[]]>([
  [
    'has waited for long and is due later',
    { created_at: '2024-09-01T10:00:00Z', due_date: '2025-03-30' },
    'pending',
    ['2024-11-21…2025-03-20 201 espera', '2025-03-21…2025-03-29 9', null],
  ],
  [
    'is late',
    { start_date: '2025-03-10', end_date: '2025-03-17', created_at: '2025-01-01' },
    'pending',
    [null, null, '2025-03-18…2025-03-20 3'],
  ],
  [
    'is in progress since a moment later than its creation',
    { created_at: '2025-01-01', wip_since: '2025-03-18T08:00:00Z', due_date: today },
    'wip',
    ['2025-03-18…2025-03-19 2 curso', null, null],
  ],
  ['is done', { created_at: '2025-01-01', due_date: '2025-03-01' }, 'done', [null, null, null]],
])('what a task leaves around it that %s', (_, fields, estado, marks) => {
  const drawn = task(fields);
  const trail = estelaDeTarea(drawn, tramoDeTarea(drawn) as TaskSpan, {
    hoy: today,
    estado: estado as 'pending',
  });
  const text = [trail.antes, trail.plazo, trail.despues].map(
    (mark) =>
      mark &&
      [`${mark.desde}…${mark.hasta}`, mark.dias, 'motivo' in mark && mark.motivo]
        .filter(Boolean)
        .join(' '),
  );
  expect(text).toEqual(marks);
});
