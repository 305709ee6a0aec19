import { expect, test } from 'vitest';
import { readNote } from './findings';

const known = {
  people: ['Carolina Vega', 'Tomás Quiroga', 'Ana'],
  orgs: ['Molinos del Sur', 'Clínica Aráoz'],
  projects: ['Portal', 'Delta'],
};

/** Whom and what each task of a note is given to. */
const givenIn = (note: string) => {
  const { tasks } = readNote({ text: note, date: '2026-03-09', known });
  return tasks.map((task) =>
    [
      task.text,
      ...(task.relatedPersons ?? []),
      ...(task.relatedOrganizations ?? []),
      ...(task.relatedProjects ?? []),
    ].join(' | '),
  );
};

test.each<[string, string, string[]]>([
  [
    'a meeting above a list of other things',
    `Reunión con Molinos del Sur mañana a las 10, viene Carolina Vega.
- Mandar la propuesta a Clínica Aráoz
- Pagar el alquiler
  - Imprimir el recibo`,
    ['Mandar la propuesta a Clínica Aráoz | Clínica Aráoz', 'Imprimir el recibo'],
  ],
  [
    'a lunch above what there is to do',
    'Hoy almorcé con Carolina Vega.\n- Pagar el monotributo',
    ['Pagar el monotributo'],
  ],
  [
    'a heading with a colon',
    'Hablado con Tomás Quiroga por el Portal:\n- Mandar el presupuesto el viernes\nComprar pan',
    ['Mandar el presupuesto el viernes | Tomás Quiroga | Portal', 'Comprar pan'],
  ],
  [
    'names alone, as a heading',
    'Molinos del Sur, Carolina Vega\n- Mandar la propuesta',
    ['Mandar la propuesta | Carolina Vega | Molinos del Sur'],
  ],
  [
    'another client within the list of one',
    `- Llamados por Molinos del Sur y el Portal
  - Llamar a Carolina Vega
  - Avisar a Clínica Aráoz
    - Confirmar el turno
  - Revisar Delta`,
    [
      'Llamar a Carolina Vega | Carolina Vega | Molinos del Sur | Portal',
      'Confirmar el turno | Clínica Aráoz | Portal',
      'Revisar Delta | Molinos del Sur | Delta',
    ],
  ],
  [
    'a list below a plain line of a part',
    `Portal:
  Hablé con Ana.
  - Mandar el plan`,
    ['Mandar el plan | Portal'],
  ],
  ['a task above a list', 'Llamar a Ana\n- Pagar la luz', ['Llamar a Ana | Ana', 'Pagar la luz']],
  [
    'a task and its parts',
    '- Llamar a Ana\n  - Preguntar por la luz',
    ['Preguntar por la luz | Ana'],
  ],
])('%s', (_, note, given) => expect(givenIn(note)).toEqual(given));

test('a note tells whom it names, and what was done', () => {
  const text = 'Hablé con Tomás Quiroga por el Portal';
  const { worklog, entities } = readNote({ text, date: '2026-03-09', known });
  expect(worklog).toMatchObject([{ relatedPersons: ['Tomás Quiroga'] }]);
  expect(entities).toEqual({ people: ['Tomás Quiroga'], projects: ['Portal'], organizations: [] });
});
