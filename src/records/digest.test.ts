import { expect, test } from 'vitest';
import { escribirReferencia, leerReferencia } from './digest';

test('a name leads to what it names, whatever it is made of', () => {
  const reference = { tipo: 'tarea', id: '7' } as const;
  const written = escribirReferencia(reference, 'Ver [x](javascript:alert(1)) **ya**');
  expect(written).toBe('[Ver x(javascript:alert(1)) ya](tarea:7)');
  expect(leerReferencia('tarea:7')).toEqual(reference);
});

test.each(['javascript:alert(1)', 'https://a.com', 'tarea:7/8', 'otra:1'])(
  '%s leads nowhere',
  (target) => expect(leerReferencia(target)).toBeNull(),
);
