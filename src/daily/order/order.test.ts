import { expect, test } from 'vitest';
import { aplanarBloques, parsearBloques } from '../../records/richContent';
import { findProtectedLines } from './findProtectedLines';
import { medirNota, sugerirOrden } from './medirNota';
import { textoOrdenado } from './textoOrdenado';

test('measures how much hangs from something', () => {
  const note = 'Portal\n- Llamar\n-- A Ana\n✅ Pagar\nSuelta\n\n- Otra\n  - Más';
  expect(medirNota(note)).toMatchObject({
    lineas: 7,
    declaradas: 1,
    colgadas: 4,
    temas: 4,
    contenido: 3,
  });
});

const line = (length: number) => 'x'.repeat(length);
test.each([
  [[line(60), line(60), line(60)], 'no'],
  [[line(45), line(45), line(45), line(45)], 'disponible'],
  [Array(5).fill(line(45)), 'sugerida'],
  [[line(45), ...Array(5).fill(`- ${line(45)}`)], 'disponible'],
])('offers to order a note', (lines, expected) => {
  expect(sugerirOrden(lines.join('\n'))).toBe(expected);
});

test('a task stays, with its full stop and its neighbours', () => {
  const text = '- ✅ Llamar a Ána.\n2. Hola. Pagar la luz! Chau\nNada';
  expect(findProtectedLines(text, ['llamar a ana', 'Pagar la luz'])).toEqual([
    '✅ Llamar a Ána.',
    'Hola. Pagar la luz! Chau',
  ]);
});

test('ordering loses no link, no tick and nothing without words', () => {
  const text = (words: string) => ({ type: 'text', text: words, styles: {} });
  const link = { type: 'link', href: 'https://a.example', content: [text('el plan')] };
  const chip = { type: 'docref', props: { docId: '1', title: 'Plan' } };
  const before = [
    { type: 'paragraph', content: [text('Ver '), link] },
    { type: 'checkListItem', props: { checked: true }, content: [text('Pagar')] },
    { type: 'paragraph', content: [chip] },
    { type: 'paragraph', content: [text('Fuera')] },
  ];
  const after = textoOrdenado(JSON.stringify(before), '## Casa\n- Pagar\n  - Ver el plan\n- Nuevo');
  const blocks = aplanarBloques(parsearBloques(after) ?? []).map(({ block }) => block);
  expect(blocks).toMatchObject([
    { type: 'heading' },
    { type: 'checkListItem', props: { checked: true }, content: [{ text: 'Pagar' }] },
    { type: 'bulletListItem', content: [{ text: 'Ver ' }, link] },
    { type: 'bulletListItem', content: [{ text: 'Nuevo' }] },
    { content: [chip] },
  ]);
});
