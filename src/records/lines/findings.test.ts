import { expect, test } from 'vitest';
import { readNote } from './findings';

test('a line is also about whom the lines above it name', () => {
  const text =
    'Hablé con Tomás Quiroga por el Portal\n- Mandar el presupuesto el viernes\nComprar pan';
  const known = { people: ['Tomás Quiroga'], orgs: [], projects: ['Portal'] };
  const { tasks, worklog, entities } = readNote({ text, date: '2026-03-09', known });
  expect(tasks).toMatchObject([
    {
      text: 'Mandar el presupuesto el viernes',
      relatedPersons: ['Tomás Quiroga'],
      relatedProjects: ['Portal'],
      extractedDate: '13/03/2026',
    },
    { text: 'Comprar pan', relatedPersons: [] },
  ]);
  expect(worklog).toHaveLength(1);
  expect(entities).toEqual({ people: ['Tomás Quiroga'], projects: ['Portal'], organizations: [] });
});

test('a task passes its people on to its parts, and to no list below it', () => {
  const known = { people: ['Ana'], orgs: [], projects: [] };
  const peopleOf = (text: string) =>
    readNote({ text, date: '2026-03-09', known }).tasks.map((task) => task.relatedPersons);
  expect(peopleOf('Llamar a Ana\n- Pagar la luz')).toEqual([['Ana'], []]);
  expect(peopleOf('- Llamar a Ana\n  - Preguntar por la luz')).toEqual([['Ana']]);
});
