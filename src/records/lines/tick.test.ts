import { expect, test } from 'vitest';
import { conRenglonMarcado } from './tick';

const line = (text: string, checked: boolean) => ({
  type: 'checkListItem',
  props: { checked },
  content: [{ type: 'text', text, styles: {} }],
});

test('lines with the same words are ticked off and opened again together', () => {
  const note = (...ticked: boolean[]) =>
    JSON.stringify([
      line('Llamar al banco', ticked[0] ?? false),
      line('Comprar pan', false),
      line('llamar al Banco', ticked[1] ?? false),
    ]);
  expect(conRenglonMarcado(note(false, false), 'Llamar al banco', true)).toBe(note(true, true));
  expect(conRenglonMarcado(note(true, false), 'Llamar al banco', false)).toBe(note(false, false));
  expect(conRenglonMarcado(note(true, true), 'Llamar al banco', true)).toBeNull();
});
