import { strToU8, zipSync } from 'fflate';
import { expect, test } from 'vitest';
import { readWorkbook } from './readWorkbook';

const workbook = (sheet: string, { after = '', mostRows = 2000 } = {}) => {
  const parts = {
    'xl/workbook.xml': `<workbook><sheets><sheet name="Gastos &amp; más" r:id="r1"/>
      <sheet name="Oculta" state="hidden" r:id="r1"/></sheets></workbook>`,
    'xl/_rels/workbook.xml.rels':
      '<Relationships><Relationship Id="r1" Target="worksheets/sheet1.xml"/></Relationships>',
    'xl/sharedStrings.xml':
      '<sst><si><t>Mes</t></si><si/><si><r><t>To</t></r><r><t>tal</t></r><rPh><t>x</t></rPh></si></sst>',
    'xl/styles.xml': `<x:styleSheet><x:numFmts><x:numFmt numFmtId="164" formatCode="0.0&quot; kg&quot;"/></x:numFmts>
      <x:fonts><x:font/><x:font><x:b/></x:font></x:fonts>
      <x:fills><x:fill/><x:fill><x:patternFill><x:fgColor rgb="FFFFEE00"/></x:patternFill></x:fill></x:fills>
      <x:cellXfs><x:xf/><x:xf numFmtId="164"/><x:xf numFmtId="14" fontId="1" fillId="1"/></x:cellXfs></x:styleSheet>`,
    'xl/worksheets/sheet1.xml': `<worksheet><sheetData>${sheet}</sheetData>${after}</worksheet>`,
  };
  const files = Object.entries(parts).map(([name, text]) => [name, strToU8(text)]);
  return readWorkbook(zipSync(Object.fromEntries(files)), { locale: 'en-US', mostRows });
};

test('reads texts, numbers and dates as the sheet shows them', () => {
  const [sheet, ...others] = workbook(
    `<row r="1"><c r="A1" t="s"><v>0</v></c><c r="C1" t="s"><v>2</v></c></row>
     <row r="3"><c r="A3" s="1"><v>2.25</v></c><c r="B3" s="2"><v>46023</v></c>
       <c r="C3" t="str"><f>"a"</f><v>a &lt; b</v></c><c r="D3" t="e"><v>#DIV/0!</v></c></row>`,
  );
  expect(others).toEqual([]);
  expect(sheet?.name).toBe('Gastos & más');
  expect(sheet?.rows.map((row) => Array.from(row, (cell) => cell?.text))).toEqual([
    ['Mes', undefined, 'Total'],
    [],
    ['2.3 kg', 'Jan 1, 2026', 'a < b', '#DIV/0!'],
  ]);
  expect(sheet?.rows[2]?.[1]).toMatchObject({ isBold: true, fill: 'FFEE00' });
});

test('cuts a merged range to the rows that are there', () => {
  const [sheet] = workbook('<row r="1"><c r="A1"><v>1</v></c></row><row r="2"/>', {
    after: '<mergeCells><mergeCell ref="A1:B1048576"/></mergeCells>',
  });
  expect(sheet?.rows).toEqual([
    [expect.objectContaining({ text: '1', colSpan: 2, rowSpan: 2 }), null],
    [null, null],
  ]);
});

test('shows the first rows of a long sheet, and says so', () => {
  const rows = Array.from(
    { length: 2500 },
    (_, at) => `<row r="${at + 1}"><c><v>${at}</v></c></row>`,
  );
  const [sheet] = workbook(rows.join(''));
  expect([sheet?.rows.length, sheet?.isCut]).toEqual([2000, true]);
});
