import { expect, it } from 'vitest';
import { formatearTamano, resumenDelUso, sinArchivo, type UsoDeWorkspace } from './usage';

it.each([
  [0, '0 B'],
  [1023, '1023 B'],
  [1024, '1.0 KB'],
  [1536, '1.5 KB'],
  [5 * 1024 ** 2, '5.0 MB'],
  [3 * 1024 ** 3, '3.00 GB'],
])('%i bytes are %s', (bytes, text) => expect(formatearTamano(bytes)).toBe(text));

const uso = (id: string, role: UsoDeWorkspace['role'], sizes: number[]): UsoDeWorkspace => ({
  id,
  name: id,
  role,
  totalBytes: sizes.reduce((total, size) => total + size, 0),
  totalFiles: sizes.length,
  byType: { images: { bytes: sizes.reduce((a, b) => a + b, 0), count: sizes.length } },
  biggest: sizes.map((bytes, index) => ({ id: `${id}${index}`, name: 'x', bytes, type: 'images' })),
});

it('counts what is shared in every figure but the used storage, and shows the four largest files', () => {
  const usos = [uso('own', 'owner', [5, 0, 30]), uso('shared', 'editor', [100, 20, 10])];
  const shown = resumenDelUso(usos);
  expect(shown).toMatchObject({ bytes: 165, files: 6, usedBytes: 35 });
  expect(shown.types).toEqual([{ type: 'images', bytes: 165, count: 6 }]);
  expect(shown.workspaces.map(({ id }) => id)).toEqual(['shared', 'own']);
  expect(shown.biggest.map(({ bytes }) => bytes)).toEqual([100, 30, 20, 10]);

  const [largest] = shown.biggest;
  const after = largest && resumenDelUso(sinArchivo(usos, largest));
  expect(after).toMatchObject({ bytes: 65, files: 5, types: [{ bytes: 165 }] });
  expect(after?.biggest.map(({ bytes }) => bytes)).toEqual([30, 20, 10, 5]);
});
