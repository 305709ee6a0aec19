import { expect, test } from 'vitest';
import { conTamano, limpiarTamanos, medidasDeTarjeta, opcionesDeTamano } from './cardSizes';

test('a card without the asked size has its normal one', () => {
  const normal = { desdeSemana: -1, semanas: 3 };
  expect(medidasDeTarjeta('calendarioWatchlist', 'grande')).toMatchObject(normal);
  expect(medidasDeTarjeta('hoy', 'grande')).toEqual({ altoMin: 160, altoMax: 480 });
  expect(medidasDeTarjeta('toString', 'normal')).toBeNull();
  expect(opcionesDeTamano('calendarioWatchlist').map(({ key }) => key)).toEqual([
    'chica',
    'normal',
  ]);
});

test('only sizes that a card has are kept, and the normal one needs no entry', () => {
  const stored = { hoy: 'chica', calendarioWatchlist: 'grande', otra: 'chica' };
  expect(limpiarTamanos(stored)).toEqual({ hoy: 'chica' });
  expect(limpiarTamanos(['chica'])).toEqual({});
  expect(conTamano(stored, 'listaDeCalendarios', 'grande')).toEqual({
    hoy: 'chica',
    listaDeCalendarios: 'grande',
  });
  expect(conTamano(stored, 'hoy', 'normal')).toEqual({});
  expect(conTamano(stored, 'hoy', 'enorme')).toEqual({ hoy: 'chica' });
});
