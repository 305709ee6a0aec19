import { fieldsIn } from '../../editor/calculator/fields';
import { resultsOfFields } from '../../editor/calculator/results';
import { isRecord } from '../../records/isRecord';
import { type Bloque, objectsIn } from '../../records/richContent';

interface Piece {
  type?: string;
  text?: string;
}
export type Line = readonly Piece[];

/** Blocks whose "{{a * 2}}" are what they come to, as the editor shows them. */
export function withResults(blocks: readonly Bloque[]): readonly Bloque[] {
  const lines: Line[] = [];
  overLines(blocks, (line) => {
    lines.push(line);
    return line;
  });
  const computed = linesWithResults(lines).values();
  return overLines(blocks, (line) => computed.next().value ?? line);
}

/** The same for the lines of a text, which come in their order. Each keeps its pieces. */
export function linesWithResults(lines: readonly Line[]): readonly Line[] {
  const fieldsOf = lines.map((line) => fieldsIn(textOf(line)));
  const all = fieldsOf.flat();
  if (all.length === 0) return lines;
  const { shown } = resultsOfFields()(all);
  return lines.map((line, index) => {
    const fields = fieldsOf[index] ?? [];
    let end = 0;
    return line.map((piece) => {
      const start = end;
      end += lengthOf(piece);
      return piece.type === 'text' ? { ...piece, text: shownIn(piece.text ?? '', start) } : piece;
    });

    /** A field may go on in the next piece, which has another look. Its value stands where it begins. */
    function shownIn(text: string, start: number): string {
      const within = (place: number) => Math.min(Math.max(place - start, 0), text.length);
      let read = 0;
      let words = '';
      for (const field of fields) {
        words += text.slice(read, within(field.from));
        if (field.from >= start && field.from < start + text.length) words += shown(field);
        read = within(field.to);
      }
      return words + text.slice(read);
    }
  });
}

const lengthOf = ({ type, text }: Piece) => (type === 'text' ? (text?.length ?? 0) : 1);
const textOf = (line: Line) =>
  line.map(({ type, text }) => (type === 'text' ? text : '\0')).join('');

/** The same blocks with other lines, in the order in which they are read. */
function overLines(blocks: readonly Bloque[], change: (line: Line) => Line): Bloque[] {
  return blocks.map((block) => ({
    ...block,
    ...(block.type !== 'codeBlock' && { content: overContent(block.content, change) }),
    ...(block.children && { children: overLines(objectsIn<Bloque>(block.children), change) }),
  }));
}

function overContent(content: unknown, change: (line: Line) => Line): unknown {
  if (typeof content === 'string') return change([{ type: 'text', text: content }]);
  if (Array.isArray(content)) return change(objectsIn<Piece>(content));
  if (!isRecord(content)) return content;
  const rows = objectsIn<{ cells?: unknown }>(content.rows).map((row) => ({
    ...row,
    cells: objectsIn<{ content?: unknown }>(row.cells).map((cell) =>
      Array.isArray(cell)
        ? overContent(cell, change)
        : { ...cell, content: overContent(cell.content, change) },
    ),
  }));
  return { ...content, rows };
}
