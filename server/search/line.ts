import { blocksOf } from '../../src/records/richContent';
import { empiezaPalabra, lugarDe, plegar } from '../../src/records/search';

const LONGEST = 160;
/** What may stand before the first word that was searched for. */
const BEFORE = 50;

/** The line of some texts that holds most of the words, cut around them. */
export function lineWith(words: readonly string[], texts: readonly string[]): string {
  let best = { line: '', at: 0, found: 0 };
  for (const text of texts) {
    for (const line of linesOf(text)) {
      const folded = plegar(line);
      const places = words
        .map((word) => lugarDe(word, folded))
        .filter((at) => at >= 0 && empiezaPalabra(folded, at));
      if (places.length > best.found) {
        best = { line, at: Math.min(...places), found: places.length };
      }
      if (best.found === words.length) return cut(best.line, best.at);
    }
  }
  return cut(best.line, best.at);
}

function cut(line: string, at: number): string {
  const from = at > BEFORE ? line.indexOf(' ', at - BEFORE) + 1 : 0;
  const rest = line.slice(from, from + LONGEST);
  return `${from > 0 ? '…' : ''}${rest}${from + LONGEST < line.length ? '…' : ''}`;
}

/** The lines of a stored text, whichever form it has. */
function linesOf(text: string): string[] {
  const blocks = blocksOf(text);
  const lines = blocks ? blocks.flatMap(linesIn) : htmlToLines(text);
  return lines.map((line) => line.replace(/\s+/g, ' ').trim()).filter(Boolean);
}

/** A block has its own line, and under it those of the blocks inside. */
function linesIn(block: unknown): string[] {
  if (typeof block !== 'object' || block === null) return [];
  const { children, content } = block as { children?: unknown; content?: unknown };
  const inside = Array.isArray(children) ? children.flatMap(linesIn) : [];
  return [wordsIn(content).join(''), ...inside];
}

function wordsIn(node: unknown): string[] {
  if (typeof node === 'string') return [node];
  if (Array.isArray(node)) return node.flatMap(wordsIn);
  if (typeof node !== 'object' || node === null) return [];
  const { text, content, rows, cells } = node as Record<string, unknown>;
  if (typeof text === 'string') return [text];
  const parts = [content, rows, cells].flatMap(wordsIn);
  // Cells and rows of a table are words apart.
  return rows || cells ? parts.map((part) => `${part} `) : parts;
}

const ENTITIES: Record<string, string> = { nbsp: ' ', amp: '&', lt: '<', gt: '>', quot: '"' };

const htmlToLines = (html: string): string[] =>
  html
    .replace(/<\/(?:p|div|li|h\d|tr|blockquote|pre)>|<br[^>]*>/gi, '\n')
    .replace(/<[^>]*>/g, ' ')
    .replace(/&(nbsp|amp|lt|gt|quot);/g, (_, name: string) => ENTITIES[name] ?? '')
    .split('\n');
