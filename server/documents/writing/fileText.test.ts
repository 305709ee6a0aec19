import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { deflateSync } from 'node:zlib';
import { strToU8, zipSync } from 'fflate';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { fileText } from './fileText';
import { readForeignFiles } from './foreignFiles';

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

/** One page with one line, or with it again and again, as a printer would write it. */
function pdf(text: string, times = 1): string {
  const line = `BT /F1 12 Tf 72 700 Td (${text}) Tj ET `;
  const words = deflateSync(line.repeat(times)).toString('latin1');
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${words.length} /Filter /FlateDecode >>\nstream\n${words}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ].map((object, index) => `${index + 1} 0 obj\n${object}\nendobj\n`);
  return `%PDF-1.4\n${objects.join('')}trailer << /Size 6 /Root 1 0 R >>\n%%EOF`;
}

test.each<[name: string, content: string | Uint8Array, text: string | null]>([
  ['notas.TXT', 'Hola', 'Hola'],
  ['plan.docx', word, 'Plan\nA & B'],
  ['gastos.xlsx', sheet, 'Mes\tGasto\nMayo\t12.5'],
  ['oferta.pdf', Buffer.from(pdf('Oferta final'), 'latin1'), 'Oferta final'],
  ['video.mp4', 'x', null],
])('the words of %s', async (name, content, text) => {
  const path = join(folder, name);
  await writeFile(path, content);
  expect(await fileText(path, name)).toBe(text);
});

test('a file that is made to take forever costs its own words alone', async () => {
  const sheets = (size: number, count: number) =>
    Object.fromEntries(
      Array.from({ length: count }, (_, index) => [
        `xl/worksheets/sheet${index}.xml`,
        `<row>${' '.repeat(size)}</row>`,
      ]),
    );
  const contents: Record<string, string | Uint8Array> = {
    'frases.xlsx': zip({ 'xl/sharedStrings.xml': `<si>${'<rPh '.repeat(4_000_000)}</si>` }),
    'hojas.xlsx': zip(sheets(9_000_000, 20)),
    'eterno.pdf': Buffer.from(pdf('palabras '.repeat(30), 400_000), 'latin1'),
    'notas.txt': 'Hola',
  };
  const files = Object.keys(contents).map((name) => ({ name, path: join(folder, name) }));
  await Promise.all(files.map(({ name, path }) => writeFile(path, contents[name] ?? '')));
  let longest = 0;
  let last = performance.now();
  const timer = setInterval(() => {
    longest = Math.max(longest, performance.now() - last);
    last = performance.now();
  }, 5);
  const texts = await readForeignFiles(files, 3000);
  clearInterval(timer);
  expect(texts.at(-1)).toBe('Hola');
  expect(longest).toBeLessThan(1000);
}, 90_000);
