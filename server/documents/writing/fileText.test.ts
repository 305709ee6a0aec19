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

const run = (text: string) => `<w:r><w:t xml:space="preserve">${text}</w:t></w:r>`;
const line = (inside: string) =>
  `<w:p><w:pPr><w:tabs><w:tab w:val="left"/></w:tabs></w:pPr>${inside}</w:p>`;
const word = zip({
  'word/document.xml': `<w:document>${[
    line('<w:r><w:instrText>PAGEREF _Toc1 \\h</w:instrText></w:r><w:r><w:t>Plan</w:t></w:r>'),
    // Its mark was moved as well, and ends by itself.
    '<w:p><w:pPr><w:rPr><w:moveFrom w:id="1"/></w:rPr></w:pPr></w:p>',
    line(
      `${run('A &amp; B &#8211; ')}<w:del><w:r><w:delText>no</w:delText></w:r></w:del>${run('sí')}`,
    ),
    line(`<w:moveFrom w:id="2">${run('de antes')}</w:moveFrom>${run('queda')}`),
    `<w:tbl><w:tr><w:tc>${line(run('a'))}</w:tc><w:tc>${line('')}</w:tc><w:tc>${line(run('c'))}</w:tc></w:tr></w:tbl>`,
  ].join('')}</w:document>`,
  'word/footnotes.xml': `<w:footnotes><w:footnote>${line(run('Sin IVA'))}</w:footnote></w:footnotes>`,
});
const sheet = zip({
  'xl/workbook.xml':
    '<workbook><sheets><sheet name="a" r:id="r1"/><sheet name="b" state="hidden" r:id="r2"/></sheets></workbook>',
  'xl/_rels/workbook.xml.rels':
    '<Relationships><Relationship Id="r1" Target="worksheets/sheet1.xml"/><Relationship Id="r2" Target="worksheets/sheet2.xml"/></Relationships>',
  'xl/styles.xml':
    '<styleSheet><cellXfs><xf/><xf numFmtId="14"/><xf numFmtId="10"/></cellXfs></styleSheet>',
  'xl/worksheets/sheet1.xml': `<sheetData><row r="1"><c r="A1" t="inlineStr"><is><t>Mayo</t></is></c>
    <c r="C1" s="1"><v>46368</v></c></row><row r="3000"><c r="B3000" s="2"><v>0.215</v></c></row></sheetData>`,
  'xl/worksheets/sheet2.xml': '<sheetData><row r="1"><c><v>7</v></c></row></sheetData>',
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
  ['plan.docx', word, 'Plan\n\nA & B – sí\nqueda\na\t\tc\n\nSin IVA'],
  ['gastos.xlsx', sheet, 'Mayo\t\tDec 12, 2026\n\n\t21.50%'],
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
