import { escaparHtml, textosYEtiquetas } from '../../src/records/html';
import { parsearBloques } from '../../src/records/richContent';

/**
 * A stored text in which a name is written as another one. Only the whole name in exactly this
 * spelling counts, and never inside an address or a tag.
 */
export function withNameReplaced(text: string, from: string, to: string): string {
  if (!spellings(from).some((spelling) => text.includes(spelling))) return text;
  const blocks = parsearBloques(text);
  if (blocks) {
    let changed = false;
    const rewritten = inTexts(blocks, (line) => {
      const now = replaced(line, from, to);
      changed ||= now !== line;
      return now;
    });
    return changed ? JSON.stringify(rewritten) : text;
  }
  const pieces = textosYEtiquetas(text);
  const isHtml = pieces.some((piece, index) => index % 2 === 1 && /^<\/?[a-z]/i.test(piece));
  if (!isHtml) return replaced(text, from, to);
  const [name, now] = [escaparHtml(from), escaparHtml(to)];
  return pieces.map((piece, index) => (index % 2 ? piece : replaced(piece, name, now))).join('');
}

/** How a name can stand in a stored text: as it is, in a block, in HTML. */
export function spellings(name: string): string[] {
  return [...new Set([name, JSON.stringify(name).slice(1, -1), escaparHtml(name)])];
}

/** The same for a record of saved items, whose words stand under these names. */
export function recordWithNameReplaced(record: unknown, from: string, to: string): unknown {
  const words = ['title', 'text', 'name', 'canonical_name', 'description'];
  return inTexts(record, (line) => replaced(line, from, to), words);
}

/** Every written line in a structure, changed. */
function inTexts(
  value: unknown,
  change: (line: string) => string,
  keys: readonly string[] = ['text'],
): unknown {
  if (Array.isArray(value)) return value.map((each) => inTexts(each, change, keys));
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, inside]) => [
      key,
      keys.includes(key) && typeof inside === 'string'
        ? change(inside)
        : inTexts(inside, change, keys),
    ]),
  );
}

function replaced(text: string, from: string, to: string): string {
  const name = from.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
  const whole = new RegExp(`(?<![\\p{L}\\p{N}_])${name}(?![\\p{L}\\p{N}_])`, 'gu');
  const inside = to.indexOf(from);
  return text.replace(whole, (found, at: number) => {
    // "Ana" that becomes "Ana Ruiz" may already be written so.
    const already = inside >= 0 && at >= inside && text.startsWith(to, at - inside);
    return already || isInAddress(text, at, at + found.length) ? found : to;
  });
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
