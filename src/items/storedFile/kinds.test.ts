import { expect, test } from 'vitest';
import { downloadNameFor, shownAs } from './kinds';

test.each([
  [{ mime_type: 'image/png' }, 'image'],
  [{ mime_type: 'image/heic', file_name: 'IMG.heic' }, 'image'],
  [{ mime_type: 'application/octet-stream', file_name: 'Acta.docx' }, 'word'],
  [{ mime_type: 'application/msword', file_name: 'Acta.doc' }, null],
  [{ file_name: 'Gastos.xlsx' }, 'sheet'],
  [{ file_name: 'informe', file_url: 'https://x/a.PDF?token=1' }, 'pdf'],
  [{ mime_type: 'text/html' }, 'page'],
  [{ mime_type: 'application/zip', file_name: 'a.zip' }, null],
  [{ mime_type: 'application/octet-stream', file_name: 'notas.md' }, 'text'],
  // As a computer with a spreadsheet program names it.
  [{ mime_type: 'application/vnd.ms-excel', file_name: 'gastos.csv' }, 'sheet'],
])('%j shows as %s', (file, kind) => {
  expect(shownAs(file)).toBe(kind);
});

test('a downloaded file has an ending', () => {
  expect(downloadNameFor({ file_name: 'Plano', file_url: 'https://x/9f.pdf?t=1' })).toBe(
    'Plano.pdf',
  );
  const license = { file_name: 'LICENSE', file_url: 'https://x/9f.license' };
  expect(downloadNameFor(license)).toBe('LICENSE');
  expect(downloadNameFor({ file_name: 'a.txt', file_url: 'https://x/b.pdf' })).toBe('a.txt');
});
