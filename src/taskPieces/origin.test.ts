import { expect, test } from 'vitest';
import type { ScreenTask } from '../records/task';
import { origenDeTarea } from './origin';

test.each<[Partial<ScreenTask>, object]>([
  [{ ghost: true }, { tipo: 'daily_note', destino: { kind: 'daily', date: '2027-03-01' } }],
  [
    { source_type: 'recap_hito', source_id: '12', source_meeting_name: 'Semanal' },
    { tipo: 'recap', detalle: 'Semanal', destino: { kind: 'recap', id: 12 } },
  ],
  [
    { source_meeting_id: 3, sharedViaPerson: true },
    { tipo: 'recap', destino: null },
  ],
  [
    { source_type: 'daily_note', source_date: '2027-02-03T00:00:00Z' },
    { detalle: '2027-02-03', destino: { kind: 'daily', date: '2027-02-03' } },
  ],
  [{ source_type: 'daily_note' }, { detalle: '2027-03-02', destino: null }],
  [{ source_type: 'telegram' }, { tipo: 'telegram', etiqueta: 'Telegram' }],
  [{ source_type: 'toString' }, { tipo: 'manual', detalle: '2027-03-02', destino: null }],
])('%j comes from %j', (fields, source) => {
  const task = {
    id: 1,
    title: 'x',
    status: 'pending',
    created_at: '2027-03-02T12:00:00Z',
    ghostDate: '2027-03-01',
    ...fields,
  } as ScreenTask;
  expect(origenDeTarea(task)).toMatchObject(source);
});
