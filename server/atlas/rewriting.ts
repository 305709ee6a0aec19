import { escaparHtml, textosYEtiquetas } from '../../src/records/html';
import { goesOnAsName, nameFinder } from '../../src/records/lines/names';
import { normalizarNombre } from '../../src/records/names';
import { parsearBloques } from '../../src/records/richContent';

/** Writes a new name over an old one. */
export interface Renamer {
  /** In one line of plain text. */
  line(text: string): string;
  /** In a text as it is stored: plain, HTML or blocks. */
  text(text: string): string;
  /** In a record of saved items, whose words stand under certain names. */
  record(record: unknown): unknown;
}

const WORDS_OF_RECORDS = [
  'title',
  'text',
  'line',
  'left_out',
  'name',
  'canonical_name',
  'description',
];

/**
 * Only the whole name in exactly this spelling counts, never inside an address or a tag, nor where a longer one stands:
 * one of the `known` names, as "Portal Clientes" beside "Portal", or one that the atlas doesn't have.
 */
export function renamer(from: string, to: string, known: readonly string[]): Renamer {
  const line = replacer(from, to, known);
  const html = replacer(escaparHtml(from), escaparHtml(to), known.map(escaparHtml));
  return {
    line,
    text: (text) => (spellings(from).some((each) => text.includes(each)) ? inStored(text) : text),
    record: (record) => inTexts(record, line, WORDS_OF_RECORDS),
  };

  function inStored(text: string): string {
    const blocks = parsearBloques(text);
    if (blocks) {
      let changed = false;
      const rewritten = inTexts(blocks, (written) => {
        const now = line(written);
        changed ||= now !== written;
        return now;
      });
      return changed ? JSON.stringify(rewritten) : text;
    }
    const pieces = textosYEtiquetas(text);
    const isHtml = pieces.some((piece, index) => index % 2 === 1 && /^<\/?[a-z]/i.test(piece));
    if (!isHtml) return line(text);
    return pieces.map((piece, index) => (index % 2 ? piece : html(piece))).join('');
  }
}

/** How a name can stand in a stored text: as it is, in a block, in HTML. */
export function spellings(name: string): string[] {
  return [...new Set([name, JSON.stringify(name).slice(1, -1), escaparHtml(name)])];
}

/** Every written line in a structure, changed: a text, or a list of them, under one of the keys. */
function inTexts(
  value: unknown,
  change: (line: string) => string,
  keys: readonly string[] = ['text'],
  isWritten = false,
): unknown {
  if (typeof value === 'string') return isWritten ? change(value) : value;
  if (Array.isArray(value)) return value.map((each) => inTexts(each, change, keys, isWritten));
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, inside]) => [
      key,
      inTexts(inside, change, keys, keys.includes(key)),
    ]),
  );
}

function replacer(from: string, to: string, known: readonly string[]): (text: string) => string {
  const name = from.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
  const whole = new RegExp(`(?<![\\p{L}\\p{N}_])${name}(?![\\p{L}\\p{N}_])`, 'gu');
  // The new name is one of them: "Ana" that becomes "Ana Ruiz" may already be written so.
  const key = normalizarNombre(from);
  const others = [to, ...known].filter((name) => {
    const other = normalizarNombre(name);
    return other !== key && other.includes(key);
  });
  const find = nameFinder({ people: [from, ...others], orgs: [], projects: [] });
  return (text) => {
    if (!text.includes(from)) return text;
    // Most names are a part of no other, and texts are long.
    const found = others.length > 0 ? find(text) : [];
    const longer = found.filter(({ at, end }) => end - at > from.length);
    return text.replace(whole, (found, start: number) => {
      const end = start + found.length;
      const isOther = longer.some((other) => other.at < end && other.end > start);
      return isOther || goesOnAsName(text, end) || isInAddress(text, start, end) ? found : to;
    });
  };
}

/** "ana@acme.com", "https://acme.com/acme", "www.acme.com", but not "@Acme", as people call somebody. */
function isInAddress(text: string, start: number, end: number): boolean {
  const before =
    text
      .slice(Math.max(0, start - 200), start)
      .split(/\s/)
      .at(-1) ?? '';
  return (
    /:\/\/|[\p{L}\p{N}._+-]@|^www\./u.test(before) || /^(@|\.\p{L})/u.test(text.slice(end, end + 3))
  );
}
