import { zipSync } from 'fflate';
import mammoth from 'mammoth';
import { unpack } from '../../../records/office/zip';

/** What a text is made of. A style map of its own would choose the elements that are made of it. */
const NEEDED = /^(\[Content_Types\]\.xml|_rels\/.*|word\/(?!fonts|embeddings).*)$/;

/** Beyond this the page itself would stand still. */
const LONGEST = 10 * 2 ** 20;

/** Lists and titles that are so by their style alone. */
const STYLES = [
  'u => u',
  "p[style-name='Title'] => h1:fresh",
  "p[style-name='List Bullet'] => ul > li:fresh",
  "p[style-name='List Number'] => ol > li:fresh",
];

/** A Word file as HTML, which is foreign: it gets into the page cleaned. */
export async function readWordFile(file: Uint8Array): Promise<string> {
  const parts = unpack(file, NEEDED);
  const text = parts['word/document.xml'];
  if (text && text.length > LONGEST) throw new RangeError('The text is too long to be shown');
  const arrayBuffer = zipSync(parts, { level: 0 }).buffer as ArrayBuffer;
  const { value } = await mammoth.convertToHtml({ arrayBuffer }, { styleMap: STYLES });
  return value;
}
