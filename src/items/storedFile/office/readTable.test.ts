import { expect, test } from 'vitest';
import { readTable } from './readTable';

const textsIn = (file: string | Uint8Array) => {
  const bytes = typeof file === 'string' ? new TextEncoder().encode(file) : file;
  return readTable(bytes)[0]?.rows.map((row) => row.map((cell) => cell?.text));
};

test.each([
  [
    'a,b\r\n1,2\r\n',
    [
      ['a', 'b'],
      ['1', '2'],
    ],
  ],
  [
    'precio;nota\n1,50;"dice ""hola"";\nsigue"',
    [
      ['precio', 'nota'],
      ['1,50', 'dice "hola";\nsigue'],
    ],
  ],
  [
    '"a;b",c\n"sin cerrar,d\n',
    [
      ['a;b', 'c'],
      ['"sin cerrar', 'd'],
    ],
  ],
  ['a\tb\tc\n\n1', [['a', 'b', 'c'], [''], ['1']]],
  ['a,b,', [['a', 'b']]],
  ['', []],
])('%j', (file, rows) => {
  expect(textsIn(file)).toEqual(rows);
});

test('accents are read as spreadsheets write them', () => {
  expect(textsIn(Uint8Array.from([0x61, 0xf1, 0x6f]))).toEqual([['año']]);
  expect(textsIn(Uint8Array.from([0xff, 0xfe, 0x61, 0, 0xf1, 0, 0x6f, 0]))).toEqual([['año']]);
});
