import { expect, test } from 'vitest';
import { conteosDeEntidad, primeraOracion, resumenDeConteos } from './entitySummary';

const lists = (recaps: number, tasks: number, documents: number) => ({
  meetings: Array(recaps).fill({}),
  tasks: Array(tasks).fill({}),
  documents: Array(documents).fill({}),
});

test.each([
  [lists(1, 0, 3), '1 recap · 3 docs'],
  [lists(1, 100, 0), '1+ recaps · 100+ tareas'],
  [lists(0, 0, 0), null],
  [{ tasks: 'no', meetings: undefined }, null],
])('what an entity is tied to, in words', (dossier, words) => {
  const counts = conteosDeEntidad(dossier);
  expect(resumenDeConteos(counts, { mas: counts.tope })).toBe(words);
});

test.each([
  ['Versión 1.2 lista.\n Falta  probar.', 'Versión 1.2 lista.'],
  ['¿Ya? Sí', '¿Ya?'],
  ['sin punto', 'sin punto'],
  ['a'.repeat(200), `${'a'.repeat(109)}…`],
  [`${'a'.repeat(108)} ${'b'.repeat(9)}`, `${'a'.repeat(108)}…`],
  [null, ''],
])('the first sentence of %j', (text, sentence) => expect(primeraOracion(text)).toBe(sentence));
