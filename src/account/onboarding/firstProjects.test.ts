import { expect, it } from 'vitest';
import { losQueQuedaron, primerosProyectos, sinLosCreados } from './firstProjects';

it('keeps three different projects, each as typed first', () => {
  const typed = ['Portal', '  portal ', 'Pórtal', 'Nube  nueva', 'Marzo', 'Extra'];
  expect(primerosProyectos(typed)).toEqual(['Portal', 'Nube nueva', 'Marzo']);
});

it('cuts a long name without leaving a blank at its end', () => {
  expect(primerosProyectos([`${'a'.repeat(59)} bcd`])).toEqual(['a'.repeat(59)]);
  expect(primerosProyectos(['x'.repeat(70)])).toEqual(['x'.repeat(60)]);
});

it('sends again only what the server did not confirm', () => {
  const sent = ['Portal', 'Nube'];
  const entities = [{ canonical_name: 'PORTÁL' }, { canonical_name: '' }, null];
  expect(losQueQuedaron(sent, entities)).toEqual(['Portal']);
  expect(losQueQuedaron(sent, { data: entities })).toEqual(['Portal']);
  expect(losQueQuedaron(sent, { success: true })).toEqual([]);
  expect(sinLosCreados(sent, ['portal'])).toEqual(['Nube']);
});
