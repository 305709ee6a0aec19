import { expect, test } from 'vitest';
import { zipSafeName } from '../../records/archiveNames';
import { ZipFolder } from './ZipFolder';

test.each([
  ['Contrato: 2027/28', 'Contrato_ 2027_28'],
  ['', 'untitled'],
  [undefined, 'untitled'],
  ['   ', 'untitled'],
  ['..', 'untitled'],
  ['.notas', '.notas'],
  ['x'.repeat(90), 'x'.repeat(80)],
])('%j is called %j', (name, safe) => {
  expect(zipSafeName(name)).toBe(safe);
});

test('nothing takes the place of what has the same name', () => {
  const root = new ZipFolder();
  const [one, two] = [root.folder('Acta'), root.folder('acta')];
  one.file('image', '.png', 'a');
  one.file('image', '.png', 'b');
  two.file('image', '.png', 'c');
  expect(Object.keys(root.entries)).toEqual(['Acta', 'acta (2)']);
  expect(Object.keys(one.entries)).toEqual(['image.png', 'image (2).png']);
  expect(Object.keys(two.entries)).toEqual(['image.png']);
});
