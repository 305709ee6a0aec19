import { expect, it } from 'vitest';
import { estadoDeLugar, ir, lugarInicial, pedirVista, reportar } from './place';

it('the list of the atlas names nobody, whoever was open when it was left', () => {
  const left = ir(reportar(lugarInicial('?tab=status'), 'entidad', 'Ana'), 'tasks');
  const back = ir(left, 'status');
  expect(estadoDeLugar(back).item).toMatchObject({ tipo: 'entidad', valor: 'Ana' });
  expect(estadoDeLugar(pedirVista(back, { que: 'lista', n: 1 })).item).toBeNull();
});
