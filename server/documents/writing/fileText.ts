import { readFile } from 'node:fs/promises';
import { extname } from 'node:path';
import { decodedText } from '../../../src/records/decodedText';
import { readWorkbook } from '../../../src/records/office/readWorkbook';
import { unescaped } from '../../../src/records/office/xml';
import { textOf, unpack } from '../../../src/records/office/zip';

/** A file that is larger isn't read. */
const LARGEST = 30 * 1024 * 1024;

const TEXTS = new Set(['.txt', '.md', '.csv', '.tsv', '.json', '.html', '.htm']);

const kindOf = (name: string) => extname(name).toLowerCase();

export const isReadable = ({ name }: { name: string }): boolean =>
  TEXTS.has(kindOf(name)) || kindOf(name) in READERS;

/**
 * The words of a stored file; null where it is of a kind that can't be read. What people bring may take
 * minutes and gigabytes, so only `foreignFiles.ts` asks this.
 */
export async function fileText(path: string, name: string): Promise<string | null> {
  const kind = kindOf(name);
  if (!isReadable({ name })) return null;
  const bytes = new Uint8Array(await readFile(path));
  if (bytes.length > LARGEST) return null;
  if (TEXTS.has(kind)) return decodedText(bytes);
  return READERS[kind as keyof typeof READERS](bytes);
}

const READERS = {
  '.pdf': readPdf,
  '.docx': readWord,
  '.xlsx': readSheets,
};

async function readPdf(bytes: Uint8Array): Promise<string> {
  // Loaded only where somebody has one: it is large.
  const { extractText, getDocumentProxy } = await import('unpdf');
  const { text } = await extractText(await getDocumentProxy(bytes), { mergePages: true });
  return text;
}

/** What was deleted or moved away stands in a file with its history. Of a drawing, older programs get a second copy. */
const GONE =
  /<w:moveFrom(?:\s[^<>]*)?(?<!\/)>[\s\S]*?<\/w:moveFrom>|<mc:Fallback>[\s\S]*?<\/mc:Fallback>/g;
/** A formula has words of its own kind. The last paragraph of a cell ends with it. */
const WORDS =
  /<[wm]:t(?:\s[^<>]*)?>([^<]*)|<w:tab ?\/>|<w:[bc]r[\s/>]|<\/w:p>(?:\s*<\/w:tc>(?:\s*<\/w:tr>)?)?/g;

function readWord(bytes: Uint8Array): string {
  const parts = unpack(bytes, /^word\/(?:document|footnotes|endnotes)\.xml$/);
  return ['document', 'footnotes', 'endnotes']
    .map((name) => textOf(parts[`word/${name}.xml`]).replace(GONE, ''))
    .map((xml) =>
      Array.from(xml.matchAll(WORDS), ([mark, words]) => {
        if (words !== undefined) return unescaped(words);
        return mark.startsWith('<w:tab') || mark.endsWith('</w:tc>') ? '\t' : '\n';
      }).join(''),
    )
    .join('\n')
    .replace(/\n{3,}/g, '\n\n')
    .trim();
}

/** The sheets of a workbook as they show, one row a line. Dates that each country writes its own way have their month as a word. */
function readSheets(bytes: Uint8Array): string {
  return readWorkbook(bytes, { locale: 'en-US' })
    .map(({ rows }) => {
      const lines = rows.map((row) => Array.from(row, (cell) => cell?.text ?? '').join('\t'));
      return lines.map((line) => line.trimEnd()).join('\n');
    })
    .join('\n\n')
    .replace(/\n{3,}/g, '\n\n');
}
