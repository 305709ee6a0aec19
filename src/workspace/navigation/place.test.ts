import { expect, it } from 'vitest';
import { estadoDeLugar, hayAlgoAbierto, ir, lugarInicial, pedirVista, reportar } from './place';

it('the list of the atlas names nobody, whoever was open when it was left', () => {
  const left = ir(reportar(lugarInicial('?tab=status'), 'entidad', 'Ana'), 'tasks');
  const back = ir(left, 'status');
  expect(estadoDeLugar(back).item).toMatchObject({ tipo: 'entidad', valor: 'Ana' });
  expect(estadoDeLugar(pedirVista(back, { que: 'lista', n: 1 })).item).toBeNull();
});

it('also what has no address fills its section, and no other one', () => {
  for (const [seccion, tipo] of [
    ['canvas', 'canvas'],
    ['docs', 'tab'],
  ] as const) {
    const there = reportar(lugarInicial(`?tab=${seccion}`), tipo, 7);
    expect(hayAlgoAbierto(there)).toBe(true);
    expect(hayAlgoAbierto(ir(there, 'files'))).toBe(false);
    expect(hayAlgoAbierto(reportar(there, tipo, null))).toBe(false);
  }
});
