import { describe, expect, it } from 'vitest';
import { eventosDelDia } from './eventos';
import { type FilaDelDia, filasDelDia } from './filas';
import { agruparPorFrente } from './frentes';
import { tareasHastaElDia, tareasHechasElDia } from './tareas';

const DAY = '2026-03-09';
const event = (id: number, start_time?: string, end_time?: string) => ({
  id,
  start_date: DAY,
  start_time,
  end_time,
});

describe('filasDelDia', () => {
  /** Each row as its key, with what a person sees of its state. */
  const brief = (rows: FilaDelDia[]) =>
    rows.map((row) => {
      if (row.tipo !== 'evento') return row.key;
      return row.key + (row.hecho ? ' done' : '') + (row.enCurso ? ' now' : '');
    });
  const at = (time: string) => new Date(`${DAY}T${time}:00`).toISOString();

  it.each([
    {
      what: 'the present among past, current and coming events',
      events: [event(1, '09:00', '10:00'), event(2, '10:00', '11:00'), event(3, '12:00')],
      now: '10:30',
      rows: ['e1 done', 'e2 now', 'ahora', 'e3'],
    },
    {
      what: 'an event without an end, which goes on',
      events: [event(1, '09:00')],
      now: '23:00',
      rows: ['e1 now', 'ahora'],
    },
    {
      what: 'an event past midnight, before and after its start',
      events: [event(1, '23:00', '01:00')],
      now: '01:30',
      rows: ['ahora', 'e1'],
    },
    {
      what: 'the same one while it takes place',
      events: [event(1, '23:00', '01:00')],
      now: '23:30',
      rows: ['e1 now', 'ahora'],
    },
    {
      what: 'an event of all day first, and never over',
      events: [event(1, '07:00', '08:00'), { ...event(2, '00:00', '01:00'), all_day: true }],
      now: '20:00',
      rows: ['e2', 'e1 done', 'ahora'],
    },
    {
      what: 'recaps under their event, whenever they were made',
      events: [event(1, '09:00', '20:00'), event(2, '10:00')],
      recaps: [
        { id: 7, event_id: 1, created_at: at('08:30') },
        { id: 8, event_id: '1', created_at: at('19:00') },
        { id: 9, created_at: at('10:00') },
      ],
      now: '',
      rows: ['m7', 'e1 done', 'm8', 'e2', 'm9'],
    },
  ])('shows $what', ({ events, recaps = [], now, rows }) => {
    expect(brief(filasDelDia(events, recaps, now))).toEqual(rows);
  });
});

it('lists what is open by a day: overdue first, then urgent', () => {
  const tasks = [
    { id: 1, due_date: `${DAY}T18:00:00` },
    { id: 2, dueDate: DAY, urgentOverride: true },
    { id: 3, due_date: '2026-03-01' },
    { id: 4, due_date: '2026-03-02', urgent: true },
    { id: 5, due_date: '2026-03-10' },
    { id: 6, due_date: DAY, backlog: true },
    { id: 7, due_date: DAY, status: 'cancelled' as const },
    { id: 8, due_date: DAY, deleted_at: DAY },
    { id: 9 },
  ];
  const found = tareasHastaElDia(tasks, DAY);
  expect(found.map(({ id, vencida }) => [id, vencida])).toEqual([
    [4, true],
    [3, true],
    [2, false],
    [1, false],
  ]);
});

it('counts a task as done on the day that this device had then', () => {
  const lastMoment = new Date(2026, 2, 9, 23, 59, 59).toISOString();
  const tasks = [
    { id: 1, status: 'completed' as const, completed_at: lastMoment },
    { id: 2, status: 'completed' as const, completed_at: 'yesterday' },
    { id: 3, status: 'pending' as const, completed_at: lastMoment },
  ];
  expect(tareasHechasElDia(tasks, DAY).map(({ id }) => id)).toEqual([1]);
});

it('finds the events of a day in their order, without hidden calendars', () => {
  const events = [
    event(1),
    event(2, '10:00'),
    { ...event(3, '08:00'), all_day: true },
    { ...event(4, '09:00'), collection_id: 'hidden' },
    { ...event(5, '09:00'), start_date: '2026-03-08', end_date: '2026-03-10' },
    { ...event(6, '09:00'), start_date: '2026-03-08' },
  ];
  const found = eventosDelDia(events, DAY, { ocultas: new Set(['hidden']) });
  expect(found.map(({ id }) => id)).toEqual([3, 5, 2, 1]);
});

it('tells a series at the hour that it has on the day, for a reader elsewhere', () => {
  const at = (start_date: string, start_time: string) => {
    const end_time = start_time.replace('30', '45');
    return { repetition: start_date, start_date, end_date: start_date, start_time, end_time };
  };
  const days = [at('2026-03-02', '10:30'), at(DAY, '09:30'), at('2026-03-16', '09:30')];
  const series = { ...event(1, '10:30', '10:45'), start_date: '2026-03-02', days };
  const [row] = filasDelDia(eventosDelDia([series], DAY), []);
  expect(row).toMatchObject({ hora: '09:30', fin: '09:45' });
});

it('groups tasks by workstream, by group, and the rest', () => {
  const groups = agruparPorFrente(
    [
      { id: 1 },
      { id: 2 },
      { id: 3 },
      { id: 4, related_entities: { tags: [20], projects: [{ id: 31 }] } },
      { id: 5, related_entities: { projects: ['20'] } },
      { id: 6 },
    ],
    [
      { id: 20, nombre: 'Group', tareas: [{ id: 6 }] },
      { id: 30, frente: { nombre: 'Front', miembros: [{ id: 31 }] }, tareas: [{ id: 6 }] },
    ],
  );
  expect(groups.map(({ nombre, esFrente, tareas }) => [nombre, esFrente, tareas.length])).toEqual([
    ['Front', true, 2],
    ['Group', false, 1],
    ['', false, 3],
  ]);
});
