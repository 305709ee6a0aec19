import { expect, it } from 'vitest';
import { addDays, isoDay } from '../../records/days';
import {
  cambiosDeEdicion,
  conEstado,
  conEstadoExterno,
  conFecha,
  conUrgencia,
  edicionDe,
  edicionNueva,
} from './edition';

const task = { id: 7, title: 'Pintar', status: 'pending', description: null } as const;

it('saves only what was changed, and no date that nobody chose', () => {
  const edition = edicionDe(task);
  expect(cambiosDeEdicion(task, { ...edition, title: 'Pintar la sala', description: '' })).toEqual({
    title: 'Pintar la sala',
  });
  const dated = { ...task, due_date: '2026-03-09', backlog: true };
  expect(cambiosDeEdicion(dated, { ...edicionDe(dated), due_date: null, backlog: false })).toEqual({
    due_date: null,
    backlog: false,
  });
});

it.each([
  ['the end moves the due date', {}, 'end_date', '2026-03-09', [null, '2026-03-09', '2026-03-09']],
  [
    'a start after the end takes it along',
    { start_date: '2026-03-01', end_date: '2026-03-05', due_date: '2026-03-05' },
    'start_date',
    '2026-03-07',
    ['2026-03-07', '2026-03-07', '2026-03-07'],
  ],
  [
    'an end before the start takes it along',
    { start_date: '2026-03-04', end_date: '2026-03-05', due_date: '2026-03-05' },
    'end_date',
    '2026-03-02',
    ['2026-03-02', '2026-03-02', '2026-03-02'],
  ],
  [
    'without a span the due date stays',
    { end_date: '2026-03-05', due_date: '2026-03-05' },
    'end_date',
    null,
    [null, null, '2026-03-05'],
  ],
] as const)('%s', (_, span, field, date, [start, end, due]) => {
  const edited = conFecha({ ...edicionNueva('Pintar'), ...span }, field, date);
  expect([edited.start_date ?? null, edited.end_date ?? null, edited.due_date]).toEqual([
    start,
    end,
    due,
  ]);
});

it('keeps an urgency only where it differs from that of the date', () => {
  const soon = edicionNueva('Pintar', isoDay());
  const later = edicionNueva('Pintar', addDays(isoDay(), 20));
  expect(conUrgencia(soon, true).urgent).toBeNull();
  expect(conUrgencia(soon, false).urgent).toBe(false);
  expect(conUrgencia(later, true).urgent).toBe(true);
});

const catalogo = {
  ...({ herramienta: 'jira', status_map: { review: 'done' } } as const),
  statuses: [{ nombre: 'Doing', categoria: 'en_curso' } as const, { nombre: 'Review' }],
};

it('asks for a status of the tool as long as the task says the same', () => {
  const edition = edicionNueva('Portada', null);
  const asked = conEstadoExterno(edition, catalogo, { nombre: 'Review' }, 'Doing');
  expect(asked).toMatchObject({ status: 'completed', estadoExternoPedido: { nombre: 'Review' } });
  const kept = conEstado(asked, { status: 'completed', backlog: false }, catalogo);
  expect(kept.estadoExternoPedido).toBeDefined();
  const dropped = conEstado(asked, { status: 'wip', backlog: false }, catalogo);
  expect(dropped.estadoExternoPedido).toBeUndefined();
  const [doing = { nombre: '' }] = catalogo.statuses;
  const present = conEstadoExterno(asked, catalogo, doing, 'doing');
  expect(present).toMatchObject({ status: 'wip', estadoExternoPedido: undefined });
});
