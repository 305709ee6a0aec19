import { expect, test } from 'vitest';
import { fileBaseName, formatFileSize } from './uploads';

const MB = 1024 * 1024;

test('names and sizes', () => {
  expect(['Acta.final.png', '.png', 'Acta'].map(fileBaseName)).toEqual([
    ...['Acta.final', 'Documento', 'Acta'],
  ]);
  expect([undefined, 0, 1023, 1024, 1536, MB, 1.55 * MB].map(formatFileSize)).toEqual([
    ...['—', '—', '1023 B', '1 KB', '2 KB', '1.0 MB', '1.6 MB'],
  ]);
});
