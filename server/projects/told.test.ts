import { expect, test } from 'vitest';
import { toldOf } from './told';

const PROJECTS = ['Portal', 'Obra'];
const named = (text: string) => PROJECTS.flatMap((name, id) => (text.includes(name) ? [id] : []));

test.each([
  [
    'El Dr. Paz revisó Portal. Obra sigue igual. Llovió.',
    'El Dr. Paz revisó Portal.',
    'Obra sigue igual.',
  ],
  [
    'Decisiones: Portal abre el 3.5; Obra espera; se compra pan.',
    'Decisiones: Portal abre el 3.5.',
    'Decisiones: Obra espera.',
  ],
  [
    'Hubo 3 reuniones: [Portal: qué falta](recap:1), [Café](recap:2) y [Obra](recap:3).',
    'Portal: qué falta.',
    'Obra.',
  ],
  ['Portal: se abre; se prueba', 'Portal: se abre; se prueba', undefined],
  ['[Pintar](tarea:4) → 02/01 · Obra', undefined, 'Pintar → 02/01 · Obra'],
])('«%s» tells each project its own', (line, portal, obra) => {
  const told = toldOf(line, named);
  expect([0, 1].map((id) => told.find(({ project }) => project === id)?.text)).toEqual([
    portal,
    obra,
  ]);
});
