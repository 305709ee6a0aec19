import { expect, test } from 'vitest';
import { guessNames } from './names';

test.each([
  ['Carla dijo que sí. Ella va a llamar y Alguien avisó a Bruno Sosa.', ['Carla', 'Bruno Sosa']],
  [
    'Reunión con Julia Sosa de Acme y Martín Rey. Llamar a Inés de la Torre',
    ['Julia Sosa', 'Martín Rey', 'Inés de la Torre'],
  ],
  ['Asistentes: Ana, Beto Paz y Caro. Cliente Acme', ['Ana', 'Beto Paz', 'Caro', 'Acme']],
  ['Ask Tom why. Reunión con Nadia Ruiz de Globant', ['Tom', 'Nadia Ruiz']],
  ['Después Julio Sosa dijo que sí. @Martín avisa', ['Julio Sosa', 'Martín']],
  ['Me pidió que Legales mande el anexo. Todavía tiene que hablar con Ventas', []],
  ['Viene Marta Prat. Mandar a Córdoba el pedido de Mendoza', ['Marta Prat']],
  ['Call Bob Friday, ask Jake ASAP and tell Dana Jan 12', ['Bob', 'Jake', 'Dana']],
  ['Call Bob May 3. Ask Tom Friday Lunch', ['Bob', 'Tom']],
  ['Meeting with Julia May about prices', ['Julia May']],
  ['Sarah Lee to review the draft', ['Sarah Lee']],
  ['Yo mando el contrato. Esto quiere decir que I will call.', []],
])('new names in «%s»', (text, names) => {
  expect(guessNames(text).map(({ name }) => name)).toEqual(names);
});

test('a bank or a shop is no person', () => {
  const found = guessNames('Reunión con Banco Galicia y Ana Ruiz en Café Martínez');
  expect(found.map(({ kind, name }) => `${kind}: ${name}`)).toEqual([
    'orgs: Banco Galicia',
    'people: Ana Ruiz',
    'orgs: Café Martínez',
  ]);
});
