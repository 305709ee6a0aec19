import { expect, test } from 'vitest';
import type { LineState } from '../../../records/lines/types';
import { accionesDeMarca, avisoDeMarca, type LineMark } from './actions';

const line = (state: Partial<LineState>): LineState => ({
  estado: null,
  taskId: null,
  segmentId: null,
  dismissed: false,
  ...state,
});
const mark = (change: Partial<LineMark>): LineMark => ({
  cls: 'T',
  num: 2,
  estado: null,
  ref: null,
  cuando: null,
  motivo: null,
  ...change,
});
const task = line({ taskId: 7 });
const provisional = line({ segmentId: 3 });

test.each([
  [mark({}), 'Todavía no llegó a Tareas', ['renglon', 'convertir']],
  [
    mark({ ref: provisional }),
    'Provisoria: es tarea al cerrar el día',
    ['hecha', 'ver', 'renglon', 'convertir', 'descartar'],
  ],
  [
    mark({ ref: task, estado: 'hecha' }),
    'Hecha',
    ['verEnTareas', 'hecha', 'descartar', 'renglon', 'convertir'],
  ],
  [mark({ ref: line({ segmentId: 3, dismissed: true }), estado: 'cancelada' }), 'Descartada'],
  [
    mark({ cls: 'R', cuando: '15:00' }),
    'Te va a avisar · 15:00',
    ['posponerAviso', 'renglon', 'convertir'],
  ],
  [mark({ cls: 'R', cuando: '15:00', estado: 'sonado' }), 'Ya sonó · 15:00'],
  [mark({ cls: 'D' }), 'Algo que se decidió', ['renglon', 'convertir']],
] as [LineMark, string, string[]?][])(
  'tells and offers what fits the line',
  (line, says, offers = undefined) => {
    const on = Object.fromEntries(
      ['hecha', 'descartar', 'verEnTareas', 'posponerAviso', 'convertir', 'irAlRenglon'].map(
        (name) => [name, () => {}],
      ),
    );
    expect(avisoDeMarca(line).texto).toContain(says);
    if (offers) expect(accionesDeMarca(line, on).map((action) => action?.key)).toEqual(offers);
  },
);
