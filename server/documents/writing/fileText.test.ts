import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { strToU8, zipSync } from 'fflate';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { fileText } from './fileText';

let folder: string;
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'file-text-'));
});
afterAll(() => rm(folder, { recursive: true }));

const zip = (files: Record<string, string>) =>
  zipSync(Object.fromEntries(Object.entries(files).map(([name, xml]) => [name, strToU8(xml)])));

const word = zip({
  'word/document.xml':
    '<w:document><w:p><w:r><w:t>Plan</w:t></w:r></w:p><w:p><w:r><w:t xml:space="preserve">A &amp; B</w:t></w:r></w:p></w:document>',
});
const sheet = zip({
  'xl/sharedStrings.xml':
    '<sst><si><t>Mes</t></si><si><r><t>Gas</t></r><r><t>to</t></r></si></sst>',
  'xl/worksheets/sheet1.xml':
    '<sheetData><row r="1"><c r="A1" t="s"><v>0</v></c><c r="B1" t="s"><v>1</v></c></row><row r="2"><c r="A2" t="inlineStr"><is><t>Mayo</t></is></c><c r="B2"><v>12.5</v></c></row></sheetData>',
});

/** One page with one line, as a printer would write it. */
function pdf(text: string): string {
  const words = `BT /F1 12 Tf 72 700 Td (${text}) Tj ET`;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${words.length} >>\nstream\n${words}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ].map((object, index) => `${index + 1} 0 obj\n${object}\nendobj\n`);
  return `%PDF-1.4\n${objects.join('')}trailer << /Size 6 /Root 1 0 R >>\n%%EOF`;
}

test.each<[name: string, content: string | Uint8Array, text: string | null]>([
  ['notas.TXT', 'Hola', 'Hola'],
  ['plan.docx', word, 'Plan\nA & B'],
  ['gastos.xlsx', sheet, 'Mes\tGasto\nMayo\t12.5'],
  ['oferta.pdf', pdf('Oferta final'), 'Oferta final'],
  ['video.mp4', 'x', null],
])('the words of %s', async (name, content, text) => {
  const path = join(folder, name);
  await writeFile(path, content);
  expect(await fileText(path, name)).toBe(text);
});
