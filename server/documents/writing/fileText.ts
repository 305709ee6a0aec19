import { readFile } from 'node:fs/promises';
import { extname } from 'node:path';
import { strFromU8, type UnzipFileFilter, unzipSync } from 'fflate';
import { decodedText } from '../../../src/records/decodedText';
import { htmlATexto } from '../../../src/records/html';

/** A file that is larger isn't read, nor what grows larger when it is unpacked. */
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

function readWord(bytes: Uint8Array): string {
  const files = unzip(bytes, ({ name }) => name === 'word/document.xml');
  const xml = files['word/document.xml'] ?? '';
  return htmlATexto(xml.replace(/<w:tab\b[^<>]*>/g, '\t').replaceAll('</w:p>', '</p>'));
}

/** The sheets of a workbook, one row a line. */
function readSheets(bytes: Uint8Array): string {
  const files = unzip(bytes, ({ name }) =>
    /^xl\/(?:sharedStrings|worksheets\/[^/]+)\.xml$/.test(name),
  );
  const shared = pieces(files['xl/sharedStrings.xml'] ?? '', 'si').map(({ inside }) =>
    wordsIn(inside),
  );
  const sheets = Object.keys(files)
    .filter((name) => name.includes('/worksheets/'))
    .sort((a, b) => a.localeCompare(b, undefined, { numeric: true }));
  return sheets
    .map((name) =>
      pieces(files[name] ?? '', 'row')
        .map((row) =>
          pieces(row.inside, 'c')
            .map((cell) => cellText(cell, shared))
            .join('\t'),
        )
        .join('\n'),
    )
    .join('\n\n');
}

function cellText({ attributes, inside }: Piece, shared: readonly string[]): string {
  if (/\bt="inlineStr"/.test(attributes)) return wordsIn(inside);
  const [value] = pieces(inside, 'v');
  const text = wordsIn(value?.inside ?? '');
  return /\bt="s"/.test(attributes) ? (shared[Number(text)] ?? '') : text;
}

interface Piece {
  attributes: string;
  inside: string;
}

/** The elements of a name, none of which holds another of its kind. */
const pieces = (xml: string, name: string): Piece[] =>
  xml
    .split(new RegExp(`<${name}(?=[\\s>])`))
    .slice(1)
    .map((rest) => {
      const begin = rest.indexOf('>');
      const end = rest.indexOf(`</${name}>`);
      return {
        attributes: rest.slice(0, begin),
        inside: rest.slice(begin + 1, Math.max(begin + 1, end)),
      };
    });

/** Without how they are pronounced. */
function wordsIn(xml: string): string {
  const [start = '', ...others] = xml.split(/<rPh\b/);
  const after = others.map((rest) => {
    const end = rest.indexOf('</rPh>');
    return end < 0 ? '' : rest.slice(end + '</rPh>'.length);
  });
  return htmlATexto(start + after.join(''));
}

function unzip(bytes: Uint8Array, wanted: UnzipFileFilter): Record<string, string> {
  let room = LARGEST;
  const filter: UnzipFileFilter = (file) => {
    if (!wanted(file)) return false;
    room -= file.originalSize;
    return room >= 0;
  };
  return Object.fromEntries(
    Object.entries(unzipSync(bytes, { filter })).map(([name, content]) => [
      name,
      strFromU8(content),
    ]),
  );
}
